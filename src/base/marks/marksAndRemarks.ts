/** One check of a marks text. `maximum` is NaN while it is unknown, so that no value exceeds it. */
export interface MarksCheck {
  fails(marks: string, maximum: number): boolean
  message: string
  /** The text that replaces a refused one. Without this the text stays. */
  correct?(marks: string, previous: string): string
}

/** How one kind of screen checks marks. In each list the first check that fails decides. */
export interface MarksRule {
  whileTyping: readonly MarksCheck[]
  /** The text that the field gets when it loses the focus, and the message where the entry was refused. */
  onBlur?(entry: MarksEntry): CheckedText
  onSave: readonly MarksCheck[]
  maxLength?: number
}

/** How one kind of screen checks remarks. */
export interface RemarksRule {
  /** Matches every character that may not be typed; needs the global flag. Stored remarks may hold such characters. */
  forbidden?: { characters: RegExp; message: string; staysInField?: boolean }
  /** The field takes no more than the maximum length. Otherwise longer remarks stay and are refused on saving. */
  stopsAtMaximum?: boolean
  /** Set where remarks are required. */
  emptyMessage?: string
}

/** The highest marks allowed, as a number or as the tables keep it. */
export type MaximumMarks = number | string | null

interface MarksEntry {
  marks: string
  /** The text before this change. */
  previous: string
  maximum: MaximumMarks
}

/** The text that a field shows after a change, and the message for the teacher, if any. */
export interface CheckedText {
  text: string
  problem?: string
}

export const MAXIMUM_REMARKS_LENGTH = 250

const REMARKS_TOO_LONG = 'Remarks should be less than 250 characters'

/** Runs the checks in order and applies the correction of the first that fails. */
export function applyChecks(checks: readonly MarksCheck[], { marks, previous, maximum }: MarksEntry): CheckedText {
  const failed = checks.find(check => check.fails(marks, Number.parseFloat(String(maximum))))
  return { text: failed?.correct?.(marks, previous) ?? marks, problem: failed?.message }
}

/** Why these marks cannot be saved; undefined when they can. */
export const marksProblem = (rule: MarksRule, marks: string, maximum: MaximumMarks) =>
  applyChecks(rule.onSave, { marks, previous: marks, maximum }).problem

/** Remarks as a text area holds and counts them: with "\n" for every line break. */
export const withPlainLineBreaks = (remarks: string) => remarks.replace(/\r\n?/g, '\n')

/**
 * Why these remarks cannot be saved; undefined when they can. Pages call it only for changed ones, since stored remarks may be longer
 * and must not keep the teacher from marking.
 */
export function remarksProblem({ forbidden, emptyMessage }: RemarksRule, remarks: string): string | undefined {
  if (forbidden?.staysInField && remarks.match(forbidden.characters)) return forbidden.message
  if (withPlainLineBreaks(remarks).length > MAXIMUM_REMARKS_LENGTH) return REMARKS_TOO_LONG
  if (remarks === '') return emptyMessage
}

/** Checks a change of the remarks. Only the inserted text is filtered, so that a key press cannot erase stored Hindi or line breaks. */
export function checkTypedRemarks({ forbidden }: RemarksRule, remarks: string, previous: string): CheckedText {
  const { before, inserted, after } = splitAtChange(previous, remarks)
  if (forbidden && inserted.match(forbidden.characters)) {
    const kept = forbidden.staysInField ? inserted : inserted.replace(forbidden.characters, '')
    return { text: before + kept + after, problem: forbidden.message }
  }
  return { text: remarks, problem: remarks.length > MAXIMUM_REMARKS_LENGTH ? REMARKS_TOO_LONG : undefined }
}

/** Splits `text` into the start and end that it shares with `previous`, and what lies between. Never splits a surrogate pair. */
function splitAtChange(previous: string, text: string) {
  const [old, now] = [[...previous], [...text]]
  const shortest = Math.min(old.length, now.length)
  let start = 0
  while (start < shortest && old[start] === now[start]) start++
  let sharedEnd = 0
  while (start + sharedEnd < shortest && old.at(-1 - sharedEnd) === now.at(-1 - sharedEnd)) sharedEnd++
  const end = now.length - sharedEnd
  return { before: now.slice(0, start).join(''), inserted: now.slice(start, end).join(''), after: now.slice(end).join('') }
}
