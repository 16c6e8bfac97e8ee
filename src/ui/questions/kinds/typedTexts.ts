// How the typed texts of several blanks are read from one field. Nothing escapes the separator in a text, so the slash of "1/2"
// looks like the end of a blank.
import { textFromBase64 } from '../../../base/text/base64'
import { SEPARATOR } from '../kind'

/** The texts that each blank accepts. */
type Keys = readonly (readonly string[])[]

/** Reads what the player has recorded. */
export const recordedTexts = (responseText: string, keys: Keys) =>
  divided(textFromBase64(responseText)?.split(SEPARATOR) ?? [], keys, SEPARATOR)

/** Reads a student's answer. With several blanks, each slash of the platform's text was doubled when it was stored. */
export const submittedTexts = (responseText: string, keys: Keys) =>
  keys.length === 1 ? [responseText] : divided(responseText.split(SEPARATOR), keys, '/')

/** The best way to divide the parts from one position on among the blanks that are left. */
interface Division {
  agreement: number
  end: number
  rest?: Division
}

/** The time to find the best division grows with the square of this. */
const MOST_SURPLUS_PARTS = 200

/**
 * Joins surplus parts, so that as many blanks as possible are right, and then as many as possible have the separators of their key.
 * What neither decides stays with the last blank.
 */
function divided(allParts: readonly string[], keys: Keys, separator: string): string[] {
  const parts = limited(allParts, keys.length + MOST_SURPLUS_PARTS, separator)
  const surplus = parts.length - keys.length
  if (surplus <= 0 || !keys.length) return [...parts]
  const accepted = keys.map(texts => texts.map(text => comparable(text).split(separator)))

  function agreementOf(blank: number, start: number, end: number): number {
    const alike = accepted[blank]?.filter(({ length }) => length === end - start) ?? []
    if (!alike.length) return 0
    const text = comparable(parts.slice(start, end).join(separator))
    return alike.some(each => each.join(separator) === text) ? keys.length + 1 : 1
  }

  let divisions = new Map<number, Division>([[parts.length, { agreement: 0, end: parts.length }]])
  for (let blank = keys.length - 1; blank >= 0; blank--) {
    const next = new Map<number, Division>()
    for (let start = blank; start <= blank + surplus; start++) {
      for (let end = start + 1; end <= blank + surplus + 1; end++) {
        const rest = divisions.get(end)
        if (!rest) continue
        const agreement = rest.agreement + agreementOf(blank, start, end)
        if (agreement > (next.get(start)?.agreement ?? -1)) next.set(start, { agreement, end, rest })
      }
    }
    divisions = next
  }

  const texts: string[] = []
  let start = 0
  for (let division = divisions.get(0); division?.rest; division = division.rest) {
    texts.push(parts.slice(start, division.end).join(separator))
    start = division.end
  }
  return texts
}

/** The last part holds all that exceeds the limit. */
const limited = (parts: readonly string[], limit: number, separator: string) =>
  parts.length > limit ? [...parts.slice(0, limit - 1), parts.slice(limit - 1).join(separator)] : parts

const comparable = (text: string) => text.trim().toLowerCase()
