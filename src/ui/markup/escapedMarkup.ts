import { decodeText } from '../../base/text/text'
import { withKnownElements } from './mediaElements'
import { sanitise } from './sanitiser'
import { escapeTextBrackets } from './textBrackets'

const references: Partial<Record<string, string>> = { amp: '&', lt: '<', gt: '>', quot: '"', '#39': "'" }

/**
 * Un-escapes markup that the platform has escaped once more. Where a text has tags of its own, or the un-escaped ones would
 * show nothing, as in the option "&lt;br&gt;", the escaped ones are meant to be read.
 */
export function unescapeMarkup(text: string): string {
  if (hasTags(text)) return text
  const markup = text.replace(/&(amp|lt|gt|quot|#39);/g, (reference, name: string) => references[name] ?? reference)
  return hasTags(markup) && showsSomething(markup) ? markup : text
}

/** What the platform escapes once more is the whole text of an editor, which begins and ends with one of these. */
const EDITED = /^\s*&lt;(?:p|div|span|font|[ou]l|table|math|img)\b.*&gt;\s*$/is

/** The same for a student's answer. Any other tag in it, such as "<b>Sale</b>", is the answer to a question about tags. */
export const unescapeAnswer = (text: string) =>
  hasTags(text) || EDITED.test(text) ? unescapeMarkup(text) : text.replace(/&amp;(?=#?\w+;)/g, '&')

/** The same for a lesson, whose other references may be escaped once more too. */
export function unescapeLesson(text: string): string {
  const markup = unescapeAnswer(text)
  const decoded = decodeText(markup)
  return hasTags(decoded) && !hasTags(markup) ? markup : decoded
}

/** The same for an option. One that is only a tag which shows nothing, such as "<br>", is a text about that tag. */
export function unescapeOption(text: string): string {
  const markup = unescapeMarkup(text)
  return /^\s*<[^<>]+>\s*$/.test(markup) && !showsSomething(markup) ? markup.replace('<', '&lt;') : markup
}

const hasTags = (text: string) => /<[a-z/]/i.test(escapeTextBrackets(text))

function showsSomething(markup: string): boolean {
  const content = sanitise(withKnownElements(markup, { addressOf: path => path }))
  return content.textContent.trim() !== '' || content.querySelector('img[src], svg') !== null
}
