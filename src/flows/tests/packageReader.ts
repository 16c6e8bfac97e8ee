import * as types from '../../base/codes/questionTypes'
import { pathToStore } from '../../base/files/devicePath'
import { StringToASCII } from '../../base/text/text'
import { attributeOf, markupAttributeOf, textOf } from '../../base/wire/xml'
import { unescapeMarkup, unescapeOption } from '../../ui/markup/escapedMarkup'
import { prependExtractedDirectoryPathEdited, withHtmlNames } from '../../ui/markup/mediaPaths'
import { escapedForm } from './storedMarkup'

// Turns the elements of a package into the columns that all tables of questions and choices share.

const PICTURE_TYPES: readonly number[] = [types.DROP_DOWN_QUESTION, types.DRAG_AND_DROP_QUESTION]

/** Follows the text of a written question, and is followed by its word limit. */
const WORD_LIMIT_MARKER = /StringBox_(.*)/s

/** The folder of a package's files, as stored paths begin. */
export const packageFolder = (content: Element) => pathToStore(textOf(content, 'ExtractedDirectoryPath'))

/** The attributes of a `Question` element that every package stores as they are. */
export const questionFields = (question: Element) => ({
  QId: attributeOf(question, 'Qid'),
  QuestionGUID: attributeOf(question, 'QuestionGUID'),
  MaxChoiceAllowed: attributeOf(question, 'MaxChoiceAllowed'),
  QuestionType: attributeOf(question, 'QuestionType'),
  QuestionOrder: attributeOf(question, 'QuestionOrder'),
  AssessmentID: attributeOf(question, 'AssessmentID'),
})

/** The same for a `QuestionChoice` element. */
export const choiceFields = (choice: Element) => ({
  QuestionID: attributeOf(choice, 'QuestionId'),
  ChoiceOrder: attributeOf(choice, 'ChoiceOrder'),
  Marks: attributeOf(choice, 'Marks'),
  NegativeMarks: attributeOf(choice, 'NegativeMarks'),
  isCaseSensitive: attributeOf(choice, 'isCaseSensitive'),
})

/** Splits a question's content into its text and, for a written answer, the word limit. */
export function textAndWordLimit(question: Element): { text: string; wordLimit: string | null } {
  const isWritten = types.isMarkedByTeacher(Number(attributeOf(question, 'QuestionType')))
  const [text = '', wordLimit = null] = isWritten ? question.textContent.split(WORD_LIMIT_MARKER) : [question.textContent]
  return { text, wordLimit }
}

/** Reads a `Question` element. */
export function questionColumns(question: Element, folder: string) {
  const read = (name: string) => markupAttributeOf(question, name)
  const type = Number(read('QuestionType'))
  const { text, wordLimit } = textAndWordLimit(question)
  return {
    ...questionFields(question),
    QuestionText: escapedForm(localMarkup(text, folder)),
    EssayWord: wordLimit,
    EssayMark: types.isMarkedByTeacher(type) ? read('MaximumMarks') : null,
    Hints: escapedForm(localMarkup(read('Hints'), folder)),
    ProcessingLevel: read('ProcessingLevel'),
    dragDropOptionText: PICTURE_TYPES.includes(type) ? withLocalPicture(read('dragDropOptionText'), folder) : '',
  }
}

/** Reads a `QuestionChoice` element. */
export function choiceColumns(choice: Element, folder: string) {
  const read = (name: string) => markupAttributeOf(choice, name)
  return {
    ...choiceFields(choice),
    ChoiceText: escapedForm(choiceMarkup(choice.textContent, folder)),
    ChoiceIdent: read('choiceIdent'),
    answerOrder: read('answerOrder'),
    correctChoiceIdent: read('correctChoiceIdent'),
    QuestionMarks: read('QuestionMarks'),
    ResponseLidIdent: read('responseLidIdent'),
    Feedback: StringToASCII(localMarkup(read('feedback'), folder)),
  }
}

/** The options of a list on a picture stay as they are: they are JSON, which another quotation mark would break. */
const choiceMarkup = (text: string, folder: string) => (/^\s*\[\s*\{\s*"/.test(text) ? text : localMarkup(text, folder, unescapeOption))

/** Returns HTML whose relative paths lead into the folder. */
function localMarkup(text: string, folder: string, readTags = unescapeMarkup): string {
  const markup = readTags(text.replace('<![CDATA[', '').replace(']]>', '')).replaceAll('&nbsp;', ' ')
  return withHtmlNames(prependExtractedDirectoryPathEdited(markup, folder))
}

/** Puts the folder before the picture's path, unless that is a web address. */
const withLocalPicture = (json: string, folder: string) =>
  json.replace(/https?:[^"]*|MediaResources/, found => (found === 'MediaResources' ? folder + found : found))
