/*
 * Drives the assigning page through its fields, boxes and button, then checks what the school
 * receives, what the tables hold, which toasts appear and which page follows. Each test starts
 * from a reset device with the keys that the page expects to find in the store. Failures are
 * mostly set up after the page has opened, so that the list of students still loads and only the
 * assigning fails. The case of an assessment calls storeSchedule directly, without a page.
 */
import { beforeEach, expect, test } from 'vitest'
import { name, sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { instantOf } from '../../../base/time/fieldTimes'
import { readXml } from '../../../base/wire/xml'
import { modifyTable, selectRecords } from '../../../database/access'
import { sentElements } from '../../../testing/assigning'
import { goOffline, setSchoolFaults, toasts } from '../../../testing/device'
import { checkBox, expectOpened, field, open, openedPages, pageReady, resetDevice, setKeys, tap } from '../../../testing/screen'
import { answerInstead } from '../../../testing/stubbedReplies'
import { useDeviceTimeZone } from '../../../testing/timeZone'
import { storeSchedule } from './Adduser.data'

// Typed, sent and stored times must stay the same wall-clock times whatever the zone of the
// device: 09:05 is sent as 9:5:0 AM and stored as 09:05:00.
useDeviceTimeZone('America/New_York')

/**
 * Far enough ahead never to count as past. Start and end are equal on purpose, since only an end
 * before the start is refused.
 */
const PERIOD = { 'Start Date': '2090-03-05', 'Start Time': '09:05', 'End Date': '2090-03-05', 'End Time': '09:05' }

/**
 * A missing field reads like an empty one, so the label must match exactly for the check to mean
 * anything.
 */
const valueIn = (label: string) => document.querySelector<HTMLInputElement>(`[aria-label="${label}"]`)?.value ?? ''

/**
 * Fills the whole period, with the given fields replacing those of PERIOD. A click toggles a box,
 * so an empty list of students leaves earlier ticks as they are.
 */
async function assignToTwo(period: Partial<typeof PERIOD> = {}, students = ['Zoya Ansari', "Rohan D'Souza"]) {
  for (const [label, value] of Object.entries({ ...PERIOD, ...period })) await field(label).fill(value)
  for (const student of students) await checkBox(student).click()
  await tap('Assign')
  await pageReady()
}

beforeEach(async () => {
  await resetDevice()
  setKeys({ UserID: 501, ClassSectionId: 17901, subjectId: 1701100, topicid: 170102, ScType: 'Test', AssetId: 1701029171 })
})

test("suggests a start ten minutes ahead in the school's time, until the end of that day", async () => {
  const before = Date.now()
  await open('Adduser')
  const start = instantOf({ date: valueIn('Start Date'), time: valueIn('Start Time') })
  // The lead is ten minutes, but the fields hold whole minutes, so the start can lie up to a
  // minute below it. The bounds of 8 and 11 minutes leave room for that and for the opening of the
  // page.
  expect(start).toBeGreaterThan(before + 8 * 60_000)
  expect(start).toBeLessThan(Date.now() + 11 * 60_000)
  expect([valueIn('End Date'), valueIn('End Time')]).toEqual([valueIn('Start Date'), '23:59'])
})

test.each([
  ['Test', '1701029171'],
  ['Lesson', '1701029151'],
] as const)('assigns a %s and stores its schedule with the students', async (ScType, AssetId) => {
  await open('Adduser', { keys: { ScType, AssetId } })
  await assignToTwo()
  await expectOpened('ManageTest')
  expect(toasts()).toEqual(['2 Student(s) have been assigned '])
  const time = '3/5/2090 9:5:0 AM'
  // The ids do not follow the order of the clicks: Zoya Ansari is ticked first, but her 1790107
  // comes last.
  expect(sentElements('Assign')).toEqual([
    {
      Type: ScType,
      UserId: '501',
      ClassSectionId: '17901',
      SubjectId: '1701100',
      TopicId: '170102',
      AssignId: AssetId,
      StudentIds: '1790102,1790107',
      StartDate: time,
      EndDate: time,
    },
  ])
  expect(await selectRecords(sql`select AssetId, TopicId, subjectid, StartDate from ${name(ScType)}`)).toEqual([
    { AssetId, TopicId: '170102', subjectid: '1701100', StartDate: '2090/03/05 09:05:00' },
  ])
  // Only for a lesson must the students' rows be marked as gradable. For a test the condition is
  // always true, so the rows are merely counted.
  const isGradable = ScType === 'Lesson' ? sql`isGradable = 1` : sql`true`
  expect(await selectRecords(sql`select 1 from ${name(`${ScType}ReportUserDetails`)} where ${isGradable}`)).toHaveLength(2)
})

// The rows follow the order of the checks. No student is ticked in any of them, so a message about
// the period also proves that the period is checked first. The last row has a valid period and
// therefore gets as far as the students.
test.each([
  [{ 'Start Date': '' }, 'Please select start date'],
  [{ 'Start Time': '' }, 'Please select start Time'],
  [{ 'Start Date': '2020-03-05' }, 'Start date/time cannot be less than current date/time'],
  [{ 'End Date': '' }, 'Please select End Date'],
  [{ 'End Time': '' }, 'Please select End Time'],
  [{ 'End Time': '09:04' }, 'End date/time cannot be before Start date/time'],
  [{}, 'Please select at least one user '],
])('with %j and no student it says "%s"', async (period, message) => {
  await open('Adduser')
  await assignToTwo(period, [])
  expect([toasts(), sentElements('Assign')]).toEqual([[message], []])
})

// In the first case the school answers with a refusal, in the second no answer comes. The page
// must stay open with its ticks in both, so that the teacher can try again.
test.each([
  ['Test is not scheduled please try later', async () => answerInstead('<Assign ', 'E001')],
  ['Network is not available please try again later', () => setSchoolFaults([{ fault: 'offline', operation: 'Assign' }])],
])('"%s" leaves the choice standing', async (message, fail) => {
  await open('Adduser')
  await fail()
  await assignToTwo()
  expect([toasts(), openedPages()]).toEqual([[message], []])
  await expect.element(checkBox('Zoya Ansari')).toBeChecked()
})

test('on iOS starts with empty fields, and stores the zipped reply', async () => {
  await open('Adduser', { settings: { platform: 'ios' } })
  // No period is suggested on this platform, so the teacher has to fill in all four fields.
  expect(Object.keys(PERIOD).map(valueIn)).toEqual(['', '', '', ''])
  await assignToTwo()
  await expectOpened('ManageTest')
  // The apostrophe is stored as a character reference, so a reader of this column has to decode
  // it.
  expect(await selectRecords(sql`select UserFullName from TestReportUserDetails order by StudentID`)).toEqual([
    { UserFullName: 'Rohan D&#39;Souza' },
    { UserFullName: 'Zoya Ansari' },
  ])
})

test('reports a reply whose zip is broken, and stores nothing', async () => {
  await open('Adduser')
  await setSchoolFaults([{ fault: 'brokenZip' }])
  await assignToTwo()
  // Only the beginning of the message is fixed, as the rest depends on how the unpacking fails.
  expect([toasts(), openedPages()]).toEqual([[expect.stringMatching(/^Error: /)], []])
  expect(await selectRecords(sql`select 1 from Test`)).toEqual([])
})

test('says so when the students have the work already', async () => {
  await open('Adduser')
  await assignToTwo()
  // The ticks of the first round still stand. Passing the students again would clear them, and the
  // message would be about choosing a user.
  await assignToTwo({}, [])
  expect(toasts().at(-1)).toBe('Test already assigned')
})

test('goes on if only the storing fails, since the schedule exists', async () => {
  await open('Adduser')
  // Lets the school accept the work and then makes the first insert into Test fail, so that only
  // the storing on the device goes wrong.
  await modifyTable(sql`create temp trigger refuse before insert on Test begin select raise(abort, 'full'); end`)
  // The trigger is dropped even if a step before it fails, or it would block the inserts of later
  // tests.
  await assignToTwo().finally(() => modifyTable(sql`drop trigger refuse`))
  await expectOpened('ManageTest')
  expect(toasts().at(-1)).toBe('The work is assigned, but could not be saved on this device. Please sync.')
})

test('an assessment stores no schedule and asks the next page to refresh', async () => {
  setKeys({ ScType: 'Assessment' })
  // A bare reply is enough, because the branch for assessments does not read it.
  expect(await storeSchedule(readXml('<AddUser Status="S001"/>').documentElement, Date.now())).toBe(true)
  expect([store.get('ReportSelectionVal'), store.get('RefreshRequired'), store.get('typeOfAction')]).toEqual([
    'AssessmentReportTab',
    '1',
    'Manage',
  ])
})

test.each([
  ['offline', goOffline, []],
  ['refused', () => answerInstead('GetUsersForAssigns', 'E001'), ['Data not available please try later']],
])('returns to the catalogue if the students are %s', async (_, fail, messages) => {
  fail()
  // The previous page is a different one, which shows that the catalogue is chosen by the page
  // itself and is not simply the way back.
  await open('Adduser', { keys: { previousPageName: 'ManageTest' } })
  await expectOpened('TopicCurriculumPrompt')
  // Offline, the students are not even requested, so there is no failure to report; a refusal does
  // show a message.
  expect(toasts()).toEqual(messages)
})
