import * as types from '../../base/codes/questionTypes'
import { pathToStore } from '../../base/files/devicePath'
import { htmlEncode, StringToASCII } from '../../base/text/text'
import { attributeOf, textOf } from '../../base/wire/xml'
import { prependExtractedDirectoryPathEdited, withHtmlNames } from '../../ui/markup/mediaPaths'

// Turns the elements of a package into the columns that all tables of questions and choices share. Texts get their stored
// form, which `ASCIIToString` restores.

const PICTURE_TYPES: readonly number[] = [types.DROP_DOWN_QUESTION, types.DRAG_AND_DROP_QUESTION]

/** Follows the text of a written question, and is followed by its word limit. */
const WORD_LIMIT_MARKER = /StringBox_(.*)/s

/** The folder of a package's files, as stored paths begin. */
export const packageFolder = (content: Element) => pathToStore(textOf(content, 'ExtractedDirectoryPath'))

/** Reads a `Question` element. */
export function questionColumns(question: Element, folder: string) {
  const read = (name: string) => attributeOf(question, name)
  const type = Number(read('QuestionType'))
  const isWritten = types.isMarkedByTeacher(type)
  const [text = '', wordLimit = null] = isWritten ? question.textContent.split(WORD_LIMIT_MARKER) : [question.textContent]
  return {
    QId: read('Qid'),
    QuestionGUID: read('QuestionGUID'),
    MaxChoiceAllowed: read('MaxChoiceAllowed'),
    QuestionType: read('QuestionType'),
    QuestionOrder: read('QuestionOrder'),
    AssessmentID: read('AssessmentID'),
    QuestionText: storedText(localMarkup(text, folder)),
    EssayWord: wordLimit,
    EssayMark: isWritten ? read('MaximumMarks') : null,
    Hints: storedText(localMarkup(read('Hints'), folder)),
    ProcessingLevel: read('ProcessingLevel'),
    dragDropOptionText: PICTURE_TYPES.includes(type) ? withLocalPicture(read('dragDropOptionText'), folder) : '',
  }
}

/** Reads a `QuestionChoice` element. */
export function choiceColumns(choice: Element, folder: string) {
  const read = (name: string) => attributeOf(choice, name)
  return {
    QuestionID: read('QuestionId'),
    ChoiceText: storedText(localMarkup(choice.textContent, folder)),
    ChoiceOrder: read('ChoiceOrder'),
    Marks: read('Marks'),
    NegativeMarks: read('NegativeMarks'),
    ChoiceIdent: read('choiceIdent'),
    answerOrder: read('answerOrder'),
    correctChoiceIdent: read('correctChoiceIdent'),
    QuestionMarks: read('QuestionMarks'),
    isCaseSensitive: read('isCaseSensitive'),
    ResponseLidIdent: read('responseLidIdent'),
    // Only a pair of apostrophes needs doubling to come back as a pair.
    Feedback: StringToASCII(localMarkup(read('feedback'), folder).replaceAll("''", "''''")),
  }
}

/** Returns HTML whose relative paths lead into the folder. Brackets come first, since some tags arrive escaped. */
function localMarkup(text: string, folder: string): string {
  const markup = text.replace('<![CDATA[', '').replace(']]>', '').replaceAll('&gt;', '>').replaceAll('&lt;', '<').replaceAll('&nbsp;', ' ')
  return withHtmlNames(prependExtractedDirectoryPathEdited(markup, folder))
}

/** Apostrophes are doubled because `ASCIIToString` halves them. */
const storedText = (markup: string) => htmlEncode(markup).replaceAll("'", "''")

/** Puts the folder before the picture's path, unless that is a web address. */
const withLocalPicture = (json: string, folder: string) =>
  json.replace(/https?:[^"]*|MediaResources/, found => (found === 'MediaResources' ? folder + found : found))
