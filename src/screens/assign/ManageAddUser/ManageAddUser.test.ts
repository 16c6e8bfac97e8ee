/*
 * Drives the page for changing a schedule's students against a simulated school, then checks the
 * toasts, the request sent, the page opened and the rows stored on the device. The keys set before
 * a test decide what the page offers when it opens, and changes at the school or faults come after
 * opening, so that they strike between the first list and the tap on "Assign". The table at the
 * end tests the selection rules alone, without a page.
 */
import { beforeEach, expect, test } from 'vitest'
import { sql } from '../../../base/sql/sql'
import { DATE_TIME_FRMT_SQLITE } from '../../../base/time/dateFormats'
import { formatDate } from '../../../base/time/dates'
import { selectRecords, updateRecordToTable } from '../../../database/access'
import { fetchSchedules } from '../../../flows/reports/fetchSchedules'
import { sentElements } from '../../../testing/assigning'
import { changeAtSchool, setSchoolFaults, toasts } from '../../../testing/device'
import { checkBox, expectOpened, open, openedPages, pageReady, resetDevice, setKeys, tap } from '../../../testing/screen'
import { answerInstead } from '../../../testing/stubbedReplies'
import { initialPicks, type StudentPicks, toggleAllPicks, togglePick } from './studentPicks'

/**
 * A negative number gives a time in the past.
 */
const inMinutes = (minutes: number) => formatDate(Date.now() + minutes * 60_000, DATE_TIME_FRMT_SQLITE)

async function assign() {
  await tap('Assign')
  await pageReady()
}

// Schedule 8104 starts in two days, and all eight students of VII-A have it.
beforeEach(async () => {
  // The reset comes first, as the keys below must be set on the fresh device.
  await resetDevice()
  setKeys({
    UserID: 501,
    ClassSectionId: 17901,
    subjectId: 1701100,
    scheduleId: 8104,
    AssetId: 77,
    topicid: 170103,
    AssignedOn: '2020/01/02 03:04:05',
  })
  // The page judges what is allowed by these keys: the start is an hour away and the expiry is 30,
  // so students may be both added and removed. Tests that need a running schedule override the
  // start.
  setKeys({ TestStartDate: inMinutes(60), TestEndDate: inMinutes(600), AddUserExpiryTime: 30, conditionToAddUsers: 0 })
})

test('removes students, and keeps a mark that waits and the columns that the reply lacks', async () => {
  // Stores the schedule and its students on the device first. Without this the two updates below
  // would find no rows to change.
  await fetchSchedules({ classSectionId: '17901', subjectId: '1701100' }, { extent: 'one', kind: 'test', scheduleId: '8104' })
  // Both students get a mark that waits for upload, but only 1790101 is removed below. The other
  // shows that a mark also survives for a student who stays.
  await updateRecordToTable(
    'TestReportUserDetails',
    sql`Remarks = 'Well done', UploadedStatus = '0'`,
    sql`StudentID in ('1790101', '1790102')`,
  )
  await updateRecordToTable('Test', sql`assetSubTypeName = 'RevisionTest'`, sql`true`)
  await open('ManageAddUser')
  for (const name of ['Ananya Iyer', 'Zoya Ansari']) await checkBox(name).click()
  await assign()
  await expectOpened('ManageTest')
  expect(toasts()).toEqual(['6 Student(s) have been assigned '])
  // Six of the eight ids go out, without 1790101 and 1790107: the request carries the complete new
  // set, not the removals.
  expect(sentElements('AddUser')[0]?.UserIds).toBe('1790104,1790106,1790105,1790102,1790108,1790103')
  const students = await selectRecords<{ StudentID: string; Remarks: string }>(sql`select * from TestReportUserDetails order by StudentID`)
  // The last digits show seven rows for six assigned students. 1790107 is gone, while 1790101
  // keeps its row because its mark still waits.
  expect(students.map(({ StudentID }) => StudentID.at(-1)).join('')).toBe('1234568')
  expect(students.slice(0, 2).map(({ Remarks }) => Remarks)).toEqual(['Well done', 'Well done'])
  // The total counts the six assigned students, not the seven rows. The date is the one from the
  // key AssignedOn, so changing the students does not make the schedule look newly assigned.
  expect(await selectRecords(sql`select cast(TotNoStuds as text) as total, AssignedOn, assetSubTypeName from Test`)).toEqual([
    { total: '6', AssignedOn: '2020/01/02 03:04:05', assetSubTypeName: 'RevisionTest' },
  ])
})

test('a student whom a colleague has removed meanwhile stays out', async () => {
  await open('ManageAddUser')
  await checkBox('Ananya Iyer').click()
  // The school drops five students after the page has listed eight. Their boxes are still ticked,
  // but the user did not change them, so they are no additions.
  await changeAtSchool('scheduleStudents', { scheduleId: 8104, studentIds: ['1790101', '1790102', '1790103'] })
  await assign()
  await expectOpened('ManageTest')
  // Of the three whom the school lists as assigned by now, the page's one change takes out
  // 1790101.
  expect(sentElements('AddUser')[0]?.UserIds).toBe('1790102,1790103')
})

test('after the start the assigned students are fixed, and are sent', async () => {
  // The condition 1 means that students can be added but not removed. As the page then never
  // offered removal, the start five minutes ago is no reason to refuse.
  await open('ManageAddUser', { keys: { TestStartDate: inMinutes(-5), conditionToAddUsers: 1 } })
  await expect.element(checkBox('Ananya Iyer')).toBeDisabled()
  await assign()
  expect(toasts()).toEqual(['8 Student(s) have been assigned '])
})

test('"Sync" drops the picks, and an empty choice is not sent', async () => {
  // No student has this other schedule yet, so the choice is empty once the pick is dropped.
  await open('ManageAddUser', { keys: { subjectId: 1702100, scheduleId: 8109 } })
  await checkBox('Zoya Ansari').click()
  await tap('Menu')
  await tap('Sync')
  // The new list replaces the picks as a whole, including those not yet sent.
  await expect.element(checkBox('Zoya Ansari')).not.toBeChecked()
  await assign()
  expect([toasts(), sentElements('AddUser')]).toEqual([['Please select at least one user'], []])
})

// With an expiry of 30 minutes, 5 minutes after the start only removal is forbidden, and after 35
// minutes adding is too. The page was opened with removal on offer, so both cases end in a
// refusal.
test.each([
  [-5, 'Student can be removed before scheduled start time'],
  [-35, 'Student can be added/removed before half an hour of scheduled start time'],
])('sends nothing if the start is %i minutes away by now', async (minutes, message) => {
  await open('ManageAddUser', { keys: { TestStartDate: inMinutes(minutes) } })
  await assign()
  await expectOpened('ManageTest')
  expect([toasts(), sentElements('AddUser')]).toEqual([[message], []])
})

// The first case points the page to another schedule, whose change the school refuses. The second
// gets an error status, and the third loses the network for this one operation, which adds a toast
// of its own before the page's.
test.each([
  [['Users cudnt be added'], async () => setKeys({ scheduleId: 8103 })],
  [['No data please try again later'], async () => answerInstead('<AddUser ', 'E001')],
  [
    ['Network is not available please try again later', 'No data please try again later'],
    () => setSchoolFaults([{ fault: 'offline', operation: 'AddUsers' }]),
  ],
])('stays with its picks after %j', async (messages, fail) => {
  await open('ManageAddUser')
  await checkBox('Zoya Ansari').click()
  // The failure is set up only now, since the page needs its first list to show the boxes.
  await fail()
  await assign()
  // No success toast, no page change and no stored schedule: these steps wait for the school's
  // confirmation.
  expect([toasts(), openedPages(), await selectRecords(sql`select 1 from Test`)]).toEqual([messages, [], []])
  await expect.element(checkBox('Zoya Ansari')).not.toBeChecked()
})

test('returns to the list of schedules if the school no longer has this one', async () => {
  // The page leaves by itself while loading, without a tap.
  await open('ManageAddUser', { keys: { scheduleId: 1 } })
  await expectOpened('ManageTest')
  expect(toasts()).toEqual(['Data not available please try later'])
})

// Of the students a, b and c, only a was assigned before. "*" is a tap on "Select All".
test.each([
  [true, '*', 'abc', true],
  [true, '**', '', false],
  [true, 'bc*', 'a', false],
  [true, 'bca', 'bc', false],
  [false, 'a', 'a', false],
  [false, '**', 'a', false],
])('with removal allowed: %s, the taps %s select "%s"', (canRemove, taps, selected, isAllOn) => {
  const start = initialPicks(
    [...'abc'].map(id => ({ id, name: id, isAssigned: id === 'a' })),
    { canRemove },
  )
  // With "bc*" the last tap clears only b and c, which were picked here, and a stays. With "**"
  // the first tap marks a as picked here too, so the second clears it as well, unless a is fixed.
  const picks = [...taps].reduce<StudentPicks>((before, id) => (id === '*' ? toggleAllPicks(before) : togglePick(before, id)), start)
  const ids = picks.students.filter(({ isSelected }) => isSelected).map(({ id }) => id)
  expect([ids.join(''), picks.isAllOn]).toEqual([selected, isAllOn])
})
