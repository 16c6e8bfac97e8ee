/*
 * Exercises the ManageTest screen in a browser, from the list and its row menu to unassigning.
 * `openWith` writes rows straight into the tables, while `chooseAssetOf` first fetches schedules
 * from the test school, for cases where device and school must agree. Both rely on the keys and
 * class sections that `beforeEach` sets after the reset. The checks read the drawn rows, toasts,
 * `localStorage`, opened pages and sent requests.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import type { Row } from '../../../base/schema/schema'
import type { Settings } from '../../../base/settings/settings'
import { name, sql } from '../../../base/sql/sql'
import { DATE_TIME_FRMT_SQLITE } from '../../../base/time/dateFormats'
import { formatDate } from '../../../base/time/dates'
import { selectRecords, updateRecordToTable } from '../../../database/access'
import { services } from '../../../device/services'
import { catalogueKinds, type WorkType } from '../../../flows/catalogue/catalogueKinds'
import { fetchSchedules } from '../../../flows/reports/fetchSchedules'
import { sentElements } from '../../../testing/assigning'
import { changeAtSchool, fillTables, goOffline, setSchoolFaults, toasts } from '../../../testing/device'
import {
  button,
  expectOpened,
  headings,
  open,
  openedPages,
  pageReady,
  resetDevice,
  setKeys,
  spies,
  tap,
  tapInMenu,
} from '../../../testing/screen'
import { answerInstead } from '../../../testing/stubbedReplies'
import { textsOf } from '../../../testing/testPage'

const MATHEMATICS = '1701100'
/**
 * Counts from the present, so a negative number gives a time in the past.
 */
const inMinutes = (minutes: number) => formatDate(Date.now() + minutes * 60_000, DATE_TIME_FRMT_SQLITE)
/**
 * The tests pick cells by position: 3 is the number of students, 4 the submissions, 5 the tags and
 * 6 the menu button.
 */
const rowTexts = () => [...document.querySelectorAll('tbody tr')].map(row => [...row.children].map(cell => cell.textContent.trim()))
/**
 * Rows count in drawn order, so 0 is the schedule with the latest start.
 */
const openMenu = (row = 0) =>
  button(/^Actions for/)
    .nth(row)
    .click()

async function choose(entry: string, row = 0) {
  await openMenu(row)
  await tap(entry)
}

/** Waits for a step that ends with toasts. */
async function expectToasts(...texts: string[]) {
  // Compares the whole list of toasts, so an unexpected extra one fails as well.
  await expect.poll(toasts).toEqual(texts)
  await pageReady()
}

function openWith(type: WorkType, rows: Partial<Row<'Test'>>[], settings: Partial<Settings> = {}) {
  // The defaults place a row in the chosen section and asset. A test's own row is spread last and
  // overrides them, including the ids, which otherwise count from 1.
  const ofAsset = { UserID: '501', ClassSectionID: '17901', subjectid: MATHEMATICS, TopicId: '5', AssetId: '7' }
  const period = { StartDate: '2090/03/05 14:05:00', EndDate: '2090/03/06 09:00:00' }
  const schedules = rows.map((row, index) => ({ ...ofAsset, ...period, [`${type}Id`]: `${index + 1}`, ScheduleId: `${index + 1}`, ...row }))
  return open('ManageTest', { tables: { [type]: schedules }, keys: { ScType: type, topicid: 5, AssetId: 7 }, settings })
}

/** Stores the school's Mathematics schedules of a section, and chooses the asset of one of them. */
async function chooseAssetOf(type: WorkType, scheduleId: string, classSectionId = '17901') {
  // The fetch must come first, because the asset and chapter are looked up in the local table. If
  // the school no longer has the schedule, no row is found and both keys are set blank.
  await fetchSchedules({ classSectionId, subjectId: MATHEMATICS }, { extent: 'all', kind: catalogueKinds[type].reportKind })
  const [row] = await selectRecords<Row<WorkType>>(sql`select * from ${name(type)} where ScheduleId = ${scheduleId}`)
  setKeys({ ScType: type, topicid: row?.TopicId ?? '', AssetId: row?.AssetId ?? '' })
}

beforeEach(async () => {
  await resetDevice()
  // The chosen section is 17901. The quote and the tag in the asset name show whether it is drawn
  // as plain text.
  setKeys({ UserID: 501, ClassSectionId: 17901, ClassSectionName: 'VII-A', subjectId: MATHEMATICS, AssetName: "Anu's <b>" })
  // Both sections are current, but Algebra exists only in 17902, so a test can tell the subject of
  // a row from the chosen one.
  await fillTables({
    ClassSection: ['A', 'B'].map((letter, index) => ({
      UserID: '501',
      ClassSectionID: `1790${index + 1}`,
      ClassSectionName: `VII-${letter}`,
      isUserTaged: 1,
    })),
    Subject: [{ UserID: '501', ClassSectionID: '17902', subjectid: '9', subjectname: 'Algebra' }],
  })
})

describe('the list', () => {
  test("shows the teacher's schedules of the asset in all sections and chapters, latest start first, without a request", async () => {
    // Of the six rows three must remain: the others belong to another teacher, to a section that
    // is not current and to another asset. The blank start sorts last, since a space comes before
    // any digit and the order is descending.
    await openWith('LabActivity', [
      { AssignedOn: '2020/01/02 13:04:05', StartDate: '2020/01/03 00:00:00', TotNoStuds: '8', SubmittedNoStuds: '3' },
      { AssignedOn: ' ', ClassSectionID: '17902', TotNoStuds: '60', SubmittedNoStuds: '0' },
      { UserID: '502' },
      { ClassSectionID: 'lost' },
      { TopicId: '', StartDate: ' ', EndDate: ' ', TotNoStuds: '8', SubmittedNoStuds: '0' },
      { AssetId: '8' },
    ])
    // The row in 17902 makes every row name its section, also those in the chosen one.
    expect(rowTexts()).toEqual([
      ['--', '05/03/2090 02:05:00 PM', '06/03/2090 09:00:00 AM', '60', '0', 'VII-B', ''],
      ['02/01/2020 01:04:05 PM', '03/01/2020 12:00:00 AM', '06/03/2090 09:00:00 AM', '8', '3', 'VII-A', ''],
      ['--', '--', '--', '8', '0', 'VII-A', ''],
    ])
    await expect.element(page.getByText("Selected Lab Activity : Anu's <b>")).toBeVisible()
    expect(sentElements('LabActivityReport')).toEqual([])
    await tap('Back')
    await expectOpened('TopicCurriculumPrompt')
  })

  test.each([
    ['LabActivity', ['Manage', 'No Lab activity details found']],
    ['Lesson', ['Manage', 'No Lesson details found']],
    ['Unknown', ['Manage']],
  ])('without schedules of type %s shows %j', async (ScType, texts) => {
    // An unknown type is never looked up, so not even the notice for an empty list appears.
    await open('ManageTest', { keys: { ScType } })
    expect(headings()).toEqual(texts)
  })

  test('"Sync" also fetches the schedules of other sections', async () => {
    // The schedule lies in 17902 while 17901 stays chosen, so a sync of the chosen subject alone
    // would miss it.
    await chooseAssetOf('Assignment', '8205', '17902')
    await open('ManageTest')
    await changeAtSchool('handIn', { scheduleUserId: '820508' })
    // Read before the sync, because the hand-in has so far changed only the school's data.
    const submissions = Number(rowTexts()[0]?.[4])
    await tapInMenu('Sync')
    await expect.poll(() => Number(rowTexts()[0]?.[4])).toBe(submissions + 1)
  })

  test('"Sync" replaces the rows with those of the school, and keeps them if it fails', async () => {
    await chooseAssetOf('Lesson', '8602')
    // The school's own count is 8, so 99 marks the local rows: it must survive the failed sync and
    // vanish after the successful one.
    await updateRecordToTable('Lesson', sql`TotNoStuds = '99'`, sql`true`)
    await open('ManageTest')
    // The fault applies once, which lets the second sync through.
    await setSchoolFaults([{ fault: 'offline', operation: 'LessonReport', once: true }])
    await tapInMenu('Sync')
    await expectToasts('No network connection please try again later')
    expect(rowTexts().map(row => row[3])).toEqual(['99'])
    await tapInMenu('Sync')
    await expect.poll(() => rowTexts().map(row => row[3])).toEqual(['8'])
  })
})

describe('the menu', () => {
  // "Add Students" belongs to tests alone, a lesson has neither "Evaluate" nor "Download", and iOS
  // lacks "Download".
  test.each([
    ['Test', 'android', 'Evaluate, Add Students, Reassign, Unassign, Download, Report'],
    ['Test', 'ios', 'Evaluate, Add Students, Reassign, Unassign, Report'],
    ['LabActivity', 'android', 'Evaluate, Reassign, Unassign, Download, Report'],
    ['Lesson', 'android', 'Reassign, Unassign, Report'],
  ] as const)('of a %s on %s offers %s', async (type, platform, entries) => {
    await openWith(type, [{}], { platform })
    await openMenu()
    expect(textsOf('.row-menu button').join(', ')).toBe(entries)
  })

  const evaluation = { testAction: 'evaluate', evaluateStartDate: '2090/03/05 14:05:00', evaluateEndDate: '2090/03/06 09:00:00' }
  // The names come from the tables filled in `beforeEach`. The keys start with VII-A and
  // Mathematics, so finding these values proves that they were replaced by those of the row.
  const ownSubject = { ClassSectionId: '17902', ClassSectionName: 'VII-B', subjectId: '9', SubjectName: 'Algebra' }
  test.each([
    ['Test', 'Evaluate', 'ManageTestScheduleUser', { TestId: '1', isEssayType: '', ...evaluation, ...ownSubject }],
    ['Assignment', 'Evaluate', 'ManageAssignScheduleUser', { AssignmentId: '1', ...evaluation, ...ownSubject }],
    ['LabActivity', 'Evaluate', 'ManageLabActScheduleUser', { LabActivityId: '1', ...evaluation, ...ownSubject }],
    ['Test', 'Report', 'TestDetailReport', { TestId: '1', testAction: 'report' }],
    ['Assignment', 'Report', 'AssignmentDetailReport', { AssignmentId: '1', testAction: 'report' }],
    ['LabActivity', 'Report', 'LabActivityDetailReport', { LabActivityId: '1', testAction: 'report' }],
    ['Lesson', 'Report', 'LessonDetailReport', { LessonId: '1', testAction: 'report' }],
    ['Lesson', 'Reassign', 'Adduser', { ClassSectionId: '17901' }],
  ] as const)('%s: "%s" opens %s', async (type, entry, opened, keys) => {
    // The row lies outside the chosen section. "Evaluate" must switch to the row's section,
    // whereas "Reassign" is expected to keep 17901.
    await openWith(type, [{ ClassSectionID: '17902', subjectid: '9' }])
    await choose(entry)
    await expectOpened(opened)
    expect({ ...localStorage }).toMatchObject({ ...keys, previousPageName: 'ManageTest' })
  })

  test('"Reassign" goes to the chosen section, also after work of another was marked', async () => {
    await openWith('Test', [{ ClassSectionID: '17902', subjectid: '9' }])
    // Evaluating leaves 17902 in the keys. Opening the page again has to restore the chosen 17901
    // before "Reassign" uses it.
    await choose('Evaluate')
    await expectOpened('ManageTestScheduleUser')
    await open('ManageTest')
    await choose('Reassign')
    await expectOpened('ManageTestScheduleUser', 'Adduser')
    expect(localStorage.ClassSectionId).toBe('17901')
  })

  test('"Add Students" follows the time of its own row, and passes on that row\'s section', async () => {
    // This row started five minutes ago with an expiry of 600, so students can still be added. The
    // other started 900 minutes ago with an expiry of 30, and being older it is row 1, whose entry
    // must be disabled.
    const running = { StartDate: inMinutes(-5), AddUserExpiryTime: '600', ClassSectionID: '17902', subjectid: '9', TestName: 'Anu&#39;s' }
    await openWith('Test', [running, { StartDate: inMinutes(-900), AddUserExpiryTime: '30' }])
    await openMenu(1)
    await expect.element(button('Add Students')).toBeDisabled()
    // `choose` opens a menu itself, so the one still open is closed first.
    document.querySelector<HTMLDialogElement>('.row-menu')?.close()
    await choose('Add Students')
    await expectOpened('ManageAddUser')
    expect({ ...localStorage }).toMatchObject({
      ...ownSubject,
      scheduleId: '1',
      conditionToAddUsers: '1',
      addUserHeadingName: 'Anu&#39;s',
      TestStartDate: running.StartDate,
      AddUserExpiryTime: '600',
    })
  })

  test.each([
    ['Add Students', 'No network connection please try again later'],
    ['Reassign', 'Network is not available please try again later'],
    ['Unassign', 'Network is not available please try again later'],
  ])('"%s" without a network stays in its section', async (entry, message) => {
    // The page is opened while still online. The row lies in 17902, so a section key that changed
    // too early would show up.
    await openWith('Test', [{ ClassSectionID: '17902' }])
    goOffline()
    await choose(entry)
    await expectToasts(message)
    // Nothing was opened, the chosen section stayed and the row is still listed.
    expect([openedPages(), localStorage.ClassSectionId, rowTexts().length]).toEqual([[], '17901', 1])
  })

  test('"Download" asks under the section of its row, and marks the row until another student hands in', async () => {
    await chooseAssetOf('Assignment', '8205', '17902')
    // Prepares the stored hand-ins before the page is opened, so that "Download" finds the state
    // this test needs.
    await updateRecordToTable('AssignmentReportUserDetails', sql`status = 4`, sql`ScheduleUserID > 820502`)
    await open('ManageTest')
    await choose('Download')
    await expect.element(page.getByText('Downloaded', { exact: true })).toBeVisible()
    // Changing a single student's status is enough to drop the "Downloaded" tag, which leaves only
    // the section name.
    await updateRecordToTable('AssignmentReportUserDetails', sql`status = 2`, sql`ScheduleUserID = 820503`)
    await open('ManageTest')
    expect(textsOf('tbody .tags')).toEqual(['VII-B'])
    // Both requests carry the section of the row, though 17901 is the chosen one.
    expect(sentElements('TeacherReviewAssignment').map(({ ClassSectionId }) => ClassSectionId)).toEqual(['17902', '17902'])
  })

  test('"Download" of a lab activity asks for its submissions', async () => {
    await chooseAssetOf('LabActivity', '8401')
    // Here the chosen section is the other one: the schedule lies in 17901, and the requests must
    // name that.
    await open('ManageTest', { keys: { ClassSectionId: 17902 } })
    await choose('Download')
    await expect.element(page.getByText('Downloaded', { exact: true })).toBeVisible()
    // A set ignores how many requests were sent and checks only that they all name the same
    // section.
    expect(new Set(sentElements('TeacherReviewLabActivity').map(({ ClassSectionId }) => ClassSectionId))).toEqual(new Set(['17901']))
  })
})

describe('unassigning', () => {
  test.each([
    ['Test', '8104'],
    ['Assignment', '8204'],
    ['Lesson', '8603'],
  ] as const)('withdraws a %s for good, under the section of its row', async (type, scheduleId) => {
    await chooseAssetOf(type, scheduleId)
    // Choosing a different section shows that the request takes its section from the schedule.
    await open('ManageTest', { keys: { ClassSectionId: 17902 } })
    await choose('Unassign')
    await expectToasts('Unassigned Successfully')
    expect(headings()).toEqual(['Manage', `No ${type} details found`])
    expect(sentElements('DeleteAsset')).toEqual([
      { Type: type, UserId: '501', ClassSectionId: '17901', SubjectId: MATHEMATICS, ScheduleId: scheduleId },
    ])
    // Fetches from the school again. A withdrawn schedule does not come back, so the lookup finds
    // no row and the asset key ends up blank.
    await chooseAssetOf(type, scheduleId)
    expect(localStorage.AssetId).toBe('')
  })

  test('a second try succeeds after the reply to the first was lost', async () => {
    await chooseAssetOf('Test', '8104')
    await open('ManageTest')
    // Only the reply file is blocked, so the school may already have deleted the schedule when the
    // first try fails. The fault lasts until it is cleared below.
    await setSchoolFaults([{ fault: 'offline', operation: 'DeleteAssets.zip' }])
    await choose('Unassign')
    await expect.poll(toasts).toEqual([expect.stringMatching(/^Error: /)])
    await setSchoolFaults([])
    await choose('Unassign')
    await expect.poll(rowTexts).toEqual([])
  })

  test('"No" sends nothing', async () => {
    // The value 1 answers "No" to the first question only. The second try is confirmed, hence two
    // questions but a single request.
    spies.confirm.mockResolvedValueOnce(1)
    await chooseAssetOf('Test', '8104')
    await open('ManageTest')
    await choose('Unassign')
    await choose('Unassign')
    await expectToasts('Unassigned Successfully')
    expect([spies.confirm.mock.calls.length, sentElements('DeleteAsset').length]).toEqual([2, 1])
  })

  const SUBMITTED = 'Selected Schedule not deleted as it is already submitted'
  // Returns a function, so that the change runs in the test after the schedule has been fetched.
  // The condition `true` changes all stored tests.
  const change = (columns: ReturnType<typeof sql>) => () => updateRecordToTable('Test', columns, sql`true`)
  const withWaitingMarks = async () => {
    // With the submission count at zero, only the waiting marks can be what keeps the schedule.
    await change(sql`SubmittedNoStuds = '0'`)()
    await updateRecordToTable('TestReportUserDetails', sql`UploadedStatus = '0'`, sql`ScheduleUserID = 810301`)
  }
  // Students have handed in 8103, so the school refuses whatever the device lets through.
  test.each([
    ['submissions', async () => {}, SUBMITTED, 0],
    ['marks that wait', withWaitingMarks, SUBMITTED, 0],
    ['submissions that the device has not counted', change(sql`SubmittedNoStuds = ''`), 'Not able to delete', 1],
    ['a start that is stored as ahead', change(sql`StartDate = '2090/01/01 00:00:00'`), 'Not able to delete', 1],
  ])('keeps a schedule with %s', async (_, prepare, message, requestCount) => {
    await chooseAssetOf('Test', '8103')
    await prepare()
    await open('ManageTest')
    await choose('Unassign')
    await expectToasts(message)
    // The row stays in each case. A count of 0 means that the device refused by itself, and 1 that
    // the school was asked and refused.
    expect([rowTexts().length, sentElements('DeleteAsset').length]).toEqual([1, requestCount])
  })

  test.each([
    ['no verdict', '<ResponseData><ClassSection><Subject/></ClassSection></ResponseData>', 'Cudnt unassign coz no data'],
    ['no XML', 'Deleted', 'Schedule was not deleted'],
  ])('keeps the schedule if the zip holds %s', async (_, content, message) => {
    await chooseAssetOf('Test', '8104')
    await open('ManageTest')
    // Replaces the content of the next download only, whatever the school has answered.
    vi.spyOn(services.Downloader, 'downloadFileWithRequestKey').mockResolvedValueOnce(content)
    await choose('Unassign')
    await expectToasts(message)
    // Checks the table as well, since a lost row could still be visible on a page that was not
    // redrawn.
    expect(await selectRecords(sql`select 1 from Test where ScheduleId = '8104'`)).toHaveLength(1)
  })

  test('says so when the server refuses the request', async () => {
    await openWith('Test', [{}])
    // The request is answered with an error code, so the schedule from `openWith` need not exist
    // at the school.
    answerInstead('<DeleteAsset ', 'E001')
    await choose('Unassign')
    await expectToasts('Server error, please try again later.')
    expect(rowTexts()).toHaveLength(1)
  })
})
