import { groupBy } from '../../../base/collections/groupBy'
import type { Row } from '../../../base/schema/schema'
import { isZORVThemeRequired } from '../../../base/settings/configuration'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { MinutesToSeconds, timeToSeconds } from '../../../base/time/times'
import { ExecArrOfQrys, selectRecords } from '../../../database/access'
import { restoreEscaped } from '../../../flows/tests/storedMarkup'
import { questionFromRows } from '../../../flows/tests/storedQuestions'
import { playable } from '../../../ui/questions/playable'
import type { AnswerRow, PlayableQuestion } from '../../../ui/questions/question'
import { PREVIEW } from './previewPackage'

export interface LoadedTest {
  id: string
  settings: TestSettings
  /** In stored order. */
  questions: readonly TestQuestion[]
}

interface TestSettings {
  allowsSkipping: boolean
  allowsHints: boolean
  needsAllAnswers: boolean
  /** In seconds; missing for a test without a time limit. */
  timing?: { spent: number; duration: number }
}

export interface TestQuestion extends PlayableQuestion {
  id: number
  hints: readonly string[]
  /** The answer that was recorded when the test was read. */
  answerRows: readonly AnswerRow[]
}

/** The view type of the test's settings, answers and summaries. Its questions always carry "Preview". */
export const playerViewType = () => (isZORVThemeRequired ? '' : PREVIEW)

/** The condition for the answers and summaries of a test. A preview has no schedule, so the test's id stands in. */
export const ofAttempt = (testId: string) => sql`ScheduleUserID = ${testId} and ViewType = ${playerViewType()}`

/** Reads everything that the player needs, so that no move waits for the database. */
export async function loadTest(id: string): Promise<LoadedTest> {
  const [[settings], questions, choices, answers] = await Promise.all([
    selectRecords<Row<'Tests_metadata'>>(
      sql`select * from Tests_metadata where TestID = ${id} and ViewType = ${playerViewType()} order by Id`,
    ),
    selectRecords<Row<'Questions'>>(sql`select * from Questions where AssetID = ${id} and ViewType = ${PREVIEW} order by Id`),
    selectRecords<Row<'QuestionChoices'>>(sql`select * from QuestionChoices where assestId = ${id} and ViewType = ${PREVIEW} order by Id`),
    selectRecords<Row<'AssessmentTrack'>>(sql`select * from AssessmentTrack where ${ofAttempt(id)} order by Id`),
  ])
  // An assessment does not give its model answers away.
  const shownChoices = store.get('previousPageName') === 'AssessmentsTests' ? choices.map(row => ({ ...row, Feedback: '' })) : choices
  const choicesOf = groupBy(shownChoices, row => row.QuestionID)
  const answersOf = groupBy(answers, row => row.QuestionID)
  const readQuestion = (row: Row<'Questions'>): TestQuestion => ({
    ...playable(questionFromRows(row, choicesOf.get(row.QId) ?? [])),
    id: Number(row.QId),
    hints: restoreEscaped(row.Hints).split(HINT_SEPARATOR),
    answerRows: answersOf.get(Number(row.QId))?.map(readAnswerRow) ?? [],
  })
  return { id, settings: readSettings(settings), questions: questions.map(readQuestion) }
}

/** "//", except in a web address or in the value of an attribute. */
const HINT_SEPARATOR = /(?<!https?:|<[a-z][^<>]*=["'][^"'<>]*)\/\//

/** Any test with a settings row may be skipped through, whatever the row says. */
const readSettings = (row: Row<'Tests_metadata'> | undefined): TestSettings => ({
  allowsSkipping: row !== undefined,
  allowsHints: row?.AllowHints === '1',
  needsAllAnswers: row?.AnsAllQuests === '1',
  timing:
    row?.EnforceTimingTestlevel === '1' ? { spent: timeToSeconds(row.SpentTime), duration: MinutesToSeconds(row.Duration) } : undefined,
})

const readAnswerRow = (row: Row<'AssessmentTrack'>): AnswerRow => ({
  choiceId: row.ChoiceID,
  choiceIdent: row.ChoiceIdent ?? '',
  responseText: row.ResponseText,
  marks: row.Marks ?? '',
})

/** Replaces the recorded answer to a question, in one transaction. */
export const recordAnswer = (testId: string, questionId: number, rows: readonly AnswerRow[]) =>
  ExecArrOfQrys([
    sql`delete from AssessmentTrack where ScheduleUserID = ${testId} and QuestionID = ${questionId}`,
    ...rows.map(
      ({ marks, choiceId, responseText, choiceIdent }) => sql`
        insert into AssessmentTrack (QuestionID, ScheduleUserID, AttemptedDate, Marks, ChoiceID, ResponseText, ChoiceIdent, ViewType)
        values (${questionId}, ${testId}, date('now'), ${marks}, ${choiceId}, ${responseText}, ${choiceIdent}, ${playerViewType()})`,
    ),
  ])
