import { month_names, month_names_short, weekday } from './calendar'
import { schoolClock, schoolInstant, type WallClock } from './schoolTime'

/**
 * A compiled pattern such as "dd/MM/yyyy hh:mm a". A run of one letter listed in `fields` is a field; anything else is
 * literal. A single letter writes no padding and reads one or two digits; a double letter always means two digits.
 */
interface DatePattern {
  format(clock: WallClock): string
  /** The instant of a text in school time. Nothing when the text does not fit from its first to its last character. */
  parse(text: string): number | undefined
}

/** `half` is 0 for AM and 12 for PM. */
type Part = 'year' | 'month' | 'day' | 'hour' | 'minute' | 'second' | 'half'

interface Field {
  write(clock: WallClock): string
  /** Regular expression for the field, with one capture group if the field is parsed. */
  shape: string
  /** Converts the captured text; `value` returns undefined if it is out of range. */
  read?: { part: Part; value(found: string): number | undefined }
}

const TWO_DIGITS = '(\\d\\d)'
// A single digit matches only if no digit follows, so "dM" does not split "12".
const ONE_OR_TWO_DIGITS = '(\\d\\d|\\d(?!\\d))'
const TWO_TO_FOUR_DIGITS = '(\\d{4}|\\d{3}(?!\\d)|\\d\\d(?!\\d))'

const padded = (value: number, length: number) => String(value).padStart(length, '0')

function numbers(letter: string, part: Part, [from, to]: [number, number], shown: (clock: WallClock) => number, shift = 0) {
  const inRange = (found: string) => (Number(found) >= from && Number(found) <= to ? Number(found) - shift : undefined)
  const read = { part, value: inRange }
  return {
    [letter]: { write: clock => String(shown(clock)), shape: ONE_OR_TWO_DIGITS, read },
    [letter + letter]: { write: clock => padded(shown(clock), 2), shape: TWO_DIGITS, read },
  } satisfies Record<string, Field>
}

const century = (twoDigits: string) => (Number(twoDigits) > 70 ? 1900 : 2000)
const asYear: Field['read'] = { part: 'year', value: found => Number(found) + (found.length === 2 ? century(found) : 0) }

const inAnyCase = (name: string) => name.replace(/[a-z]/gi, letter => `[${letter.toLowerCase()}${letter.toUpperCase()}]`)
const oneOf = (names: readonly string[]) => names.map(inAnyCase).join('|')

const monthKeys = month_names_short.map(name => name.toLowerCase())
const asMonth: Field['read'] = { part: 'month', value: found => monthKeys.indexOf(found.slice(0, 3).toLowerCase()) + 1 }

const weekday_short = weekday.map(name => name.slice(0, 3))
const anyWeekday = `(?:${oneOf([...weekday, ...weekday_short])})`

const fields: Record<string, Field> = {
  yyyy: { write: clock => padded(clock.year, 4), shape: '(\\d{4})', read: asYear },
  yy: { write: clock => padded(clock.year % 100, 2), shape: TWO_DIGITS, read: asYear },
  y: { write: clock => padded(clock.year, 4), shape: TWO_TO_FOUR_DIGITS, read: asYear },
  MMM: { write: clock => month_names[clock.month - 1] ?? '', shape: `(${oneOf([...month_names, ...month_names_short])})`, read: asMonth },
  NNN: { write: clock => month_names_short[clock.month - 1] ?? '', shape: `(${oneOf(month_names_short)})`, read: asMonth },
  ...numbers('M', 'month', [1, 12], clock => clock.month),
  ...numbers('d', 'day', [1, 31], clock => clock.day),
  EE: { write: clock => weekday[clock.weekday] ?? '', shape: anyWeekday },
  E: { write: clock => weekday_short[clock.weekday] ?? '', shape: anyWeekday },
  ...numbers('H', 'hour', [0, 23], clock => clock.hour),
  ...numbers('h', 'hour', [1, 12], clock => clock.hour % 12 || 12),
  ...numbers('K', 'hour', [0, 11], clock => clock.hour % 12),
  ...numbers('k', 'hour', [1, 24], clock => clock.hour + 1, 1),
  ...numbers('m', 'minute', [0, 59], clock => clock.minute),
  ...numbers('s', 'second', [0, 59], clock => clock.second),
  a: {
    write: clock => (clock.hour < 12 ? 'AM' : 'PM'),
    shape: '([AaPp][Mm])',
    read: { part: 'half', value: found => (found.toLowerCase() === 'am' ? 0 : 12) },
  },
}

const literal = (text: string): Field => ({ write: () => text, shape: text.replace(/[^\w\s]/g, '\\$&') })

const compiled = new Map<string, DatePattern>()

/** Returns the compiled pattern. Cached, because a synchronisation parses thousands of dates. */
export function datePattern(pattern: string): DatePattern {
  const known = compiled.get(pattern) ?? compile(pattern)
  compiled.set(pattern, known)
  return known
}

function compile(pattern: string): DatePattern {
  const sequence = (pattern.match(/(.)\1*/gs) ?? []).map(run => fields[run] ?? literal(run))
  const shape = new RegExp(`^${sequence.map(field => field.shape).join('')}$`)
  const readers = sequence.flatMap(field => field.read ?? [])
  return {
    format: clock => sequence.map(field => field.write(clock)).join(''),
    parse(text) {
      const found = shape.exec(text)
      if (!found) return undefined
      const parts: Partial<Record<Part, number>> = {}
      for (const [index, { part, value }] of readers.entries()) {
        parts[part] = value(found[index + 1] ?? '')
        if (parts[part] === undefined) return undefined
      }
      return instantOf(parts)
    },
  }
}

/** Fields that the pattern does not name are taken from the present moment, except the day, which is the first. */
function instantOf(parts: Partial<Record<Part, number>>): number | undefined {
  const now = () => schoolClock(Date.now())
  const { year = now().year, month = now().month, day = 1, hour = now().hour, minute = now().minute, second = now().second, half } = parts
  if (day > 28 && day > daysIn(year, month)) return undefined
  return schoolInstant({ year, month, day, hour: half === undefined ? hour : (hour % 12) + half, minute, second })
}

const daysIn = (year: number, month: number) => new Date(Date.UTC(year, month, 0)).getUTCDate()
