// The stored forms of questions' and answers' markup. `ASCIIToString` would also resolve the references of the markup itself,
// and so turn what was written about a tag, as in "&lt;br&gt;", into the tag.
import { htmlEncode, restoreApostrophes, StringToASCII } from '../../base/text/text'
import { unescapeAnswer } from '../../ui/markup/escapedMarkup'

/** Questions and choices are stored with their tags escaped. */
export const escapedForm = (markup: string) => StringToASCII(htmlEncode(markup))

const characters: Partial<Record<string, string>> = { '&lt;': '<', '&gt;': '>', '&amp;': '&' }

/** Undoes `escapedForm`, except that a no-break space stays a reference. */
export const restoreEscaped = (stored: string | null) =>
  restoreApostrophes(stored).replace(/&(?:lt|gt|amp);/g, reference => characters[reference] ?? reference)

/** The markup of a student's written answer. */
export const restoreAnswer = (stored: string | null) => unescapeAnswer(restoreApostrophes(stored))
