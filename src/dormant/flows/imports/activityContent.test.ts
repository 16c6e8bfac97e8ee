/*
 * Tests the download of missing content from the query for ids to the stored rows, files and
 * download marks. Most tests run the whole chain for subject 1702, while storeReply hands a small
 * package straight to the storing step. The metadata rows give each schedule user a number of its
 * own, so the list of marked numbers shows which kinds arrived.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ShownFailure } from '../../../base/failure'
import { sql } from '../../../base/sql/sql'
import { IsFileExists, listReplyFolders } from '../../../plugin/files'
import { fillTables, setSchoolFaults, toasts } from '../../../testing/device'
import { failWrites, packageOf, resetForImport } from '../../../testing/imports'
import { deletedZips, requests, setKeys } from '../../../testing/screen'
import { valuesOf } from '../../../testing/storedRows'
import { CallContentWebServiceRequests, GotContentWebServiceRequest, getExistingNonDownloadedMetaDataIds } from './activityContent'

const host = { objProgressBar: { updateProgressBar: vi.fn() }, displaySubjectPageContents: vi.fn(), displayOverDueActivites: vi.fn() }
const download = async () => CallContentWebServiceRequests(await getExistingNonDownloadedMetaDataIds('1702'), host)
/**
 * The kind and ids of this request decide only which metadata rows are marked. The content rows
 * depend on the package alone, so a package of assignments can be stored under it too.
 */
const storeReply = (content: string) =>
  GotContentWebServiceRequest(packageOf(content), { kind: 'tests', assetIds: '170201701', scheduleUserIds: '2' }, host)

/**
 * Same order as the requests: lessons, tests, assignments, lab activities. The marked users are
 * therefore listed in that order, and slice(0, 2) means lessons and tests.
 */
const metadataTables = [sql`Lesson_metadata`, sql`Tests_metadata`, sql`Assignment_metadata`, sql`Activities_metadata`]
const contentTables = [sql`Chapters`, sql`Questions`, sql`QuestionChoices`, sql`AssignmentPreview`, sql`TemplateBasedActivity`]
const rowCounts = async () => (await valuesOf(sql`select ${contentTables.map(table => sql`(select count(*) from ${table})`)}`)).flat()
const sentKinds = () => requests().flatMap(envelope => /<(Packages|Tests|Assignments|LabActivities)>/.exec(envelope)?.[1] ?? [])

/** The schedule users whose content counts as downloaded. */
async function downloaded() {
  // The result is nested by table, row and column, and flat(2) leaves one list of schedule users.
  const rows = await Promise.all(metadataTables.map(table => valuesOf(sql`select ScheduledUserId from ${table} where Downloaded = 1`)))
  return rows.flat(2)
}

beforeEach(async () => {
  await resetForImport()
  setKeys({ isLabactivityRequired: true })
  const missing = { SubjectId: 1702, Downloaded: 0 }
  // Schedule users 1 to 4 should end up marked. User 20 is requested, but its asset 5 isn't in the
  // reply. Users 21 and 22 share the asset of user 2 but belong to another user or subject, so
  // they would expose a mark that matches by asset alone.
  await fillTables({
    Lesson_metadata: [{ ...missing, UserId: 501, LessonId: 170201501, ScheduledUserId: 1 }],
    Tests_metadata: [
      { ...missing, UserID: 501, TestID: 170201701, ScheduledUserId: 2 },
      // The school does not know the first of these, and the others are not asked for.
      { ...missing, UserID: 501, TestID: 5, ScheduledUserId: 20 },
      { ...missing, UserID: 502, TestID: 170201701, ScheduledUserId: 21 },
      { ...missing, UserID: 501, TestID: 170201701, ScheduledUserId: 22, SubjectId: 1701 },
    ],
    Assignment_metadata: [{ ...missing, UserId: 501, AssignmentId: 170170001, ScheduledUserId: 3 }],
    Activities_metadata: [{ ...missing, UserId: 501, ActivityId: 170270001, ScheduledUserId: 4 }],
  })
})

test('downloads each kind, marks what arrived, and a second run replaces rows and files', async () => {
  await download()
  expect(sentKinds()).toEqual(['Packages', 'Tests', 'Assignments', 'LabActivities'])
  expect(deletedZips()).toHaveLength(4)
  // One step for each of the four replies and one more after the loop.
  expect(host.objProgressBar.updateProgressBar.mock.calls).toEqual(Array(5).fill([10]))
  expect(await downloaded()).toEqual([1, 2, 3, 4])
  const counts = await rowCounts()
  expect(counts).not.toContain(0)

  // Clearing the marks makes the same content count as missing, so the next run requests all of it
  // again.
  for (const table of metadataTables) await valuesOf(sql`update ${table} set Downloaded = 0`)
  await download()
  // Equal counts show that the second run replaced the rows instead of adding to them.
  expect(await rowCounts()).toEqual(counts)
  // Two runs brought eight replies, so four folders means that those of the first run are gone.
  expect(await listReplyFolders()).toHaveLength(4)
  const [film] = (await valuesOf(sql`select Href from Chapters where extension = 'mp4' and ScheduleuserID = 1`)).flat()
  expect(await IsFileExists(String(film))).toBe(true)
  expect(await valuesOf(sql`select substr(Href, 1, 6) from Chapters where Type = 'LinkedResource'`)).toEqual([['https:']])
  expect(await valuesOf(sql`select distinct ScheduleID, instr(QuestionText, 'StringBox_') from Questions`)).toEqual([[2, 0]])
  expect(await valuesOf(sql`select distinct viewtype, parentsuid from AssignmentPreview`)).toEqual([['content', 3]])
  expect(toasts()).toEqual([])
})

test('without waiting tests and with lab activities off, it asks for lessons and assignments', async () => {
  setKeys({ isLabactivityRequired: false })
  for (const table of metadataTables.slice(0, 2)) await valuesOf(sql`delete from ${table}`)
  await download()
  // The request for lessons goes out even without ids, since only an empty one for tests is
  // dropped. Lab activities still have a missing row, but the setting leaves them out.
  expect(sentKinds()).toEqual(['Packages', 'Assignments'])
  expect(await downloaded()).toEqual([3])
  expect(await listReplyFolders()).toHaveLength(1)
})

test('with nothing missing it does nothing', async () => {
  await CallContentWebServiceRequests(await getExistingNonDownloadedMetaDataIds('1901'), host)
  expect(requests()).toEqual([])
  expect(host.objProgressBar.updateProgressBar).not.toHaveBeenCalled()
})

test('a failed request ends the download', async () => {
  await setSchoolFaults([{ fault: 'brokenZip', operation: 'Tests.zip' }])
  await download()
  // The loop returns at the first reply without content, so assignments and lab activities are
  // never requested. The lessons were stored before that and keep their mark.
  expect(sentKinds()).toEqual(['Packages', 'Tests'])
  expect(await downloaded()).toEqual([1])
})

test('a failed write rejects, marks nothing of its kind and frees the page', async () => {
  // The write fails at the choices, after the lessons have been committed in a transaction of
  // their own.
  await failWrites(sql`insert on QuestionChoices`)
  await expect(download()).rejects.toThrow(ShownFailure)
  expect(await downloaded()).toEqual([1])
  // Questions and choices share one transaction, so the failure leaves no questions behind either.
  expect(await valuesOf(sql`select * from Questions`)).toEqual([])
  // The page must be usable again even though the download rejected.
  expect(document.documentElement.dataset.state).toBe('ready')
})

test.each([
  ['', host.displaySubjectPageContents],
  ['1', host.displayOverDueActivites],
])('a question without hints is shown as a parse failure (fromNotification "%s")', async (fromNotification, hook) => {
  setKeys({ fromNotification })
  await expect(storeReply('<Questions><Question Qid="1" AssetID="170201701"/></Questions>')).rejects.toThrow(ShownFailure)
  expect(toasts()).toEqual(['Failed to parse the XML.\nERROR MESSAGE: Question has no attribute Hints.'])
  expect(hook).toHaveBeenCalledOnce()
  // Reading fails before the write begins, so no download mark is set.
  expect(await downloaded()).toEqual([])
})

// A list with a separator gets the folder in front of each path and a bar after each, whether or
// not it ended with one. A value without a separator stays as it is.
test.each([
  ['a|b|', '/zip/a|/zip/b|'],
  ['a|b', '/zip/a|/zip/b|'],
  ['a', 'a'],
  ['', ''],
])('the uploaded paths "%s" are stored as "%s"', async (paths, stored) => {
  await storeReply(`<ExtractedDirectoryPath>/zip/</ExtractedDirectoryPath>
    <Assignments><assignment assignmentid="1" Uploadresourcepaths="${paths}"/></Assignments>`)
  expect(await valuesOf(sql`select UserPath from AssignmentPreview`)).toEqual([[stored]])
})
