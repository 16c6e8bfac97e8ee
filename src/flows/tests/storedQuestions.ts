import { fileAddress, fullPath } from '../../base/files/devicePath'
import type { Row } from '../../base/schema/schema'
import { restoreApostrophes } from '../../base/text/text'
import type { Media } from '../../ui/markup/mediaPaths'
import { readPicture } from '../../ui/pictures/zonedPicture'
import type { Choice, Question } from '../../ui/questions/question'
import { OpenDocument } from '../resources/launchDocument'
import { restoreEscaped } from './storedMarkup'

type QuestionRow = Pick<
  Row<'Questions'>,
  'QId' | 'QuestionType' | 'QuestionText' | 'MaxChoiceAllowed' | 'dragDropOptionText' | 'EssayMark' | 'EssayWord'
>

/** The two marks columns are INTEGER, but the key of several blanks holds "1//2" in them. */
export type ChoiceRow = Record<'Marks' | 'NegativeMarks', string | number | null> &
  Pick<Row<'QuestionChoices'>, 'Id' | 'ChoiceOrder' | 'ChoiceText' | 'QuestionMarks' | 'answerOrder' | 'correctChoiceIdent'> &
  Pick<Row<'QuestionChoices'>, 'Feedback' | 'ChoiceIdent' | 'isCaseSensitive'>

/** Makes a question of its row and the rows of its choices, from any of the tables that hold questions. */
export const questionFromRows = (row: QuestionRow, choices: readonly ChoiceRow[]): Question => ({
  id: Number(row.QId),
  type: Number(row.QuestionType),
  text: restoreEscaped(row.QuestionText),
  maxChoices: Number(row.MaxChoiceAllowed),
  picture: row.dragDropOptionText ? readPicture(row.dragDropOptionText) : undefined,
  essayMark: asText(row.EssayMark),
  wordLimit: row.EssayWord ?? undefined,
  choices: choices.map(choiceFromRow),
})

const choiceFromRow = (row: ChoiceRow): Choice => ({
  id: row.Id,
  key: asText(row.ChoiceOrder),
  text: restoreEscaped(row.ChoiceText),
  marks: asText(row.Marks),
  negativeMarks: asText(row.NegativeMarks),
  questionMarks: asText(row.QuestionMarks),
  answerOrder: asText(row.answerOrder),
  correctChoiceIdent: asText(row.correctChoiceIdent),
  feedback: restoreApostrophes(row.Feedback),
  ident: row.ChoiceIdent || undefined,
  caseFlags: row.isCaseSensitive || undefined,
})

const asText = (value: string | number | null) => String(value ?? '')

/** Shows and opens the files that stored questions name. */
export const storedMedia: Media = {
  addressOf: path => fileAddress(fullPath(path)),
  open: path => OpenDocument(path),
}
