import { rowsInsertion } from '../../../base/sql/insertion'
import { name, sql } from '../../../base/sql/sql'
import { elementsOf } from '../../../base/wire/xml'
import { selectRecords } from '../../../database/access'
import { choiceColumns, packageFolder, questionColumns } from '../../../flows/tests/packageReader'
import { fetchTestPackage } from '../../../flows/tests/testPackage'
import { deleteFilesOf, writeRowsAndDeleteFiles } from '../../../webservice/replyFiles'

/** The view type of the questions and choices that the player stores. */
export const PREVIEW = 'Preview'

/** Whether the test's package is on the device. Only a row of the test can say so, and its questions may have been deleted since. */
export async function isPackageStored(testId: string): Promise<boolean> {
  const rows = await selectRecords<{ Downloaded: number | string | null }>(sql`
    select Downloaded from Tests_metadata
    where TestID = ${testId} and exists (select 1 from Questions where AssetID = ${testId} and ViewType = ${PREVIEW})`)
  return rows.length > 0 && rows.every(({ Downloaded }) => Downloaded !== 0 && Downloaded !== '')
}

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

/** Fetches the test's package and replaces its stored questions, in one transaction. Recorded answers go too: they name the old rows. */
export async function downloadPreview(testId: string): Promise<void> {
  const content = await fetchTestPackage({ testId }, 'Questions')
  const folder = packageFolder(content)
  const common = { ScheduleID: 0, ViewType: PREVIEW }
  const questions = elementsOf(content, 'Question').map(each => ({ ...questionColumns(each, folder), ...common, AssetID: testId }))
  const choices = elementsOf(content, 'QuestionChoice').map(each => ({ ...choiceColumns(each, folder), ...common, assestId: testId }))
  const holdsTest = elementsOf(content, 'testMeta').length > 0
  try {
    await writeRowsAndDeleteFiles([
      sql`delete from Questions where AssetID = ${testId} and ViewType = ${PREVIEW}`,
      sql`delete from QuestionChoices where assestId = ${testId} and ViewType = ${PREVIEW}`,
      sql`delete from AssessmentTrack where ScheduleUserID = ${testId}`,
      ...rowsInsertion('Questions', questions),
      ...rowsInsertion('QuestionChoices', choices),
      ...(holdsTest ? [sql`update Tests_metadata set Downloaded = 1 where TestID = ${testId}`] : []),
    ])
  } finally {
    // The folder stays if the new rows name a file in it.
    void deleteFilesOf(content)
  }
}
