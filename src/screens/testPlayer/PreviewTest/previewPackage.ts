import { EXTRACTED } from '../../../base/files/paths'
import { rowsInsertion } from '../../../base/sql/insertion'
import { name, type SqlValue, sql } from '../../../base/sql/sql'
import { elementsOf } from '../../../base/wire/xml'
import { selectRecords } from '../../../database/access'
import { choiceColumns, packageFolder, questionColumns } from '../../../flows/tests/packageReader'
import { fetchTestPackage } from '../../../flows/tests/testPackage'
import { deleteFilesOf, writeRowsAndDeleteFiles } from '../../../webservice/replyFiles'

/** The view type of the questions and choices that the player stores. */
export const PREVIEW = 'Preview'

const tablesWithPreviewRows = [
  'Tests_metadata',
  'Questions',
  'QuestionChoices',
  'AssessmentTrack',
  'AssessmentTrackSubmitted',
  'AssessmentReport',
] as const

/** Deletes what earlier previews of any test have left. */
export const deletePreviewRows = () =>
  writeRowsAndDeleteFiles(tablesWithPreviewRows.map(table => sql`delete from ${name(table)} where ViewType = ${PREVIEW}`))

/**
 * Fetches the test's package and replaces its stored questions, in one transaction. Recorded answers name the rows of their choices.
 * They go if the test has changed; otherwise the new rows take over the ids of the old ones.
 */
export async function downloadPreview(testId: string): Promise<void> {
  const content = await fetchTestPackage({ testId }, 'Questions')
  const folder = packageFolder(content)
  const common = { ScheduleID: 0, ViewType: PREVIEW }
  const ofTest = {
    questions: sql`AssetID = ${testId} and ViewType = ${PREVIEW}`,
    choices: sql`assestId = ${testId} and ViewType = ${PREVIEW}`,
  }
  const questions = elementsOf(content, 'Question').map(each => ({ ...questionColumns(each, folder), ...common, AssetID: testId }))
  const choices = elementsOf(content, 'QuestionChoice').map(each => ({ ...choiceColumns(each, folder), ...common, assestId: testId }))
  const [oldQuestions, oldChoices] = await Promise.all([
    selectRecords<Stored>(sql`select * from Questions where ${ofTest.questions} order by Id`),
    selectRecords<Stored>(sql`select * from QuestionChoices where ${ofTest.choices} order by Id`),
  ])
  const isUnchanged = areSame(oldQuestions, questions) && areSame(oldChoices, choices)
  const holdsTest = elementsOf(content, 'testMeta').length > 0
  try {
    await writeRowsAndDeleteFiles([
      sql`delete from Questions where ${ofTest.questions}`,
      sql`delete from QuestionChoices where ${ofTest.choices}`,
      ...(isUnchanged ? [] : [sql`delete from AssessmentTrack where ScheduleUserID = ${testId}`]),
      ...rowsInsertion('Questions', questions),
      ...rowsInsertion(
        'QuestionChoices',
        choices.map((choice, index) => ({ ...choice, Id: isUnchanged ? oldChoices[index]?.Id : null })),
      ),
      ...(holdsTest ? [sql`update Tests_metadata set Downloaded = 1 where TestID = ${testId}`] : []),
    ])
  } finally {
    // The folder stays if the new rows name a file in it.
    void deleteFilesOf(content)
  }
}

type Stored = Record<string, SqlValue>

/** Whether the stored rows say the same as those of a package, whose files have a folder of their own each time. */
const areSame = (stored: readonly Stored[], sent: readonly Stored[]) =>
  stored.length === sent.length &&
  sent.every((row, index) => Object.entries(row).every(([column, value]) => isSame(stored[index]?.[column] ?? '', value ?? '')))

/** SQLite has turned texts into numbers where it could. */
const isSame = (stored: SqlValue, sent: SqlValue) => withoutFolder(stored) === withoutFolder(sent) || Number(stored) === Number(sent)

const withoutFolder = (value: SqlValue) => String(value).replace(FOLDER_NAME, '')

const FOLDER_NAME = new RegExp(`(?<=${EXTRACTED}/)[^/]*`, 'g')
