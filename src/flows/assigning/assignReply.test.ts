/*
 * Feeds small hand-built replies to `storeAssigned` and `shareDigitalAssests`, then reads the
 * tables back with SQL or checks the error. Every test starts on a reset device with teacher 501
 * signed in, because `storeAssigned` takes the user id from the store.
 */
import { beforeEach, expect, test } from 'vitest'
import { name, sql } from '../../base/sql/sql'
import { readXml } from '../../base/wire/xml'
import { ExecArrOfQrys, selectRecords } from '../../database/access'
import { fillTables } from '../../testing/device'
import { resetDevice, setKeys } from '../../testing/screen'
import { shareDigitalAssests, storeAssigned } from './assignReply'

beforeEach(async () => {
  await resetDevice()
  setKeys({ UserID: 501 })
})

/**
 * `storeAssigned` does not look at the status, so only the cases of `shareDigitalAssests` depend
 * on it.
 */
const reply = (reports: string, status = 'S001') =>
  readXml(`<AddUsers><AddUser Status="${status}">${reports}</AddUser></AddUsers>`).documentElement
/**
 * The schedule user id is the student's id with a 0 appended, so student 2 has 20. The apostrophe
 * in the name shows how text is encoded when stored.
 */
const student = (id: number) => `<UserDetails StudentID="${id}" ScheduleUserID="${id}0" UserFullName="D'Souza" MarksSecured="0"/>`
const place = { classSectionId: '17901', subjectId: '1701', topicId: '3', assignedOn: '2027/03/05 09:00:00' }

test('stores each report with its own students, and returns those that have any', async () => {
  const reports = `<TestReport TestId="1">${student(1)}</TestReport><TestReport TestId="2">${student(2)}</TestReport><TestReport TestId="3"/>`
  expect(await storeAssigned(reply(reports), place)).toEqual(['1', '2'])
  // The left join keeps schedule 3, which has no students: it is stored, with a null name here,
  // although its id is not returned.
  const rows = await selectRecords(sql`
    select cast(TestId as text) as id, Test.status, UserFullName as name from Test left join TestReportUserDetails using (TestId) order by 1`)
  expect(rows).toEqual([
    { id: '1', status: 'Pending', name: 'D&#39;Souza' },
    { id: '2', status: 'Pending', name: 'D&#39;Souza' },
    { id: '3', status: 'Pending', name: null },
  ])
})

// Undefined `kinds` selects the default four. Without "observation" among the kinds, the same
// observation report lands in the assignment table, and lessons are stored only when asked for.
test.each([
  [undefined, '<AssignmentReport AssignmentId="1" AssetTypeName="Observation">', 'OfflineActivityReportUserDetails'],
  [['assignment'], '<AssignmentReport AssignmentId="1" AssetTypeName="Observation">', 'AssignmentReportUserDetails'],
  [undefined, '<LabActivityReport LabActivityId="1">', 'LabActivityReportUserDetails'],
  [['lesson'], '<LessonReport LessonId="1">', 'LessonReportUserDetails'],
] as const)('with the kinds %o, %s fills %s', async (kinds, start, table) => {
  // The closing tag is cut from the opening one, between "<" and the first space, so each `start`
  // needs at least one attribute.
  const report = `${start}${student(1)}</${start.slice(1, start.indexOf(' '))}>`
  expect(await storeAssigned(reply(report), { ...place, kinds, assetId: '9' })).toEqual(['1'])
  expect(await selectRecords(sql`select 1 from ${name(table)}`)).toHaveLength(1)
})

test("removes only this teacher's unlisted students, and keeps waiting marks and what the reply lacks", async () => {
  await storeAssigned(
    reply(`<TestReport TestId="1" AssetSubTypeName="RevisionTest">${[1, 2, 3, 4].map(student).join('')}</TestReport>`),
    place,
  )
  // All four students get mark 7 and submission 2, then only 2 and 3 are flagged as having marks
  // that wait.
  await ExecArrOfQrys([
    sql`update TestReportUserDetails set MarksSecured = '7', submissionNumber = 2`,
    sql`update TestReportUserDetails set UploadedStatus = '0' where StudentID in (2, 3)`,
  ])
  // Another teacher's student of the same test, whom the second reply does not list either.
  await fillTables({ TestReportUserDetails: [{ UserID: '502', TestId: '1', StudentID: '9', ScheduleUserID: '90' }] })

  await storeAssigned(reply(`<TestReport TestId="1" TotNoStuds="3">${[1, 2, 5].map(student).join('')}</TestReport>`), place)
  const students = await selectRecords<{ row: string }>(sql`
    select concat_ws(' ', StudentID, MarksSecured, submissionNumber) as row from TestReportUserDetails where UserID = '501' order by 1`)
  // Student 1 takes the reply's mark 0 but keeps submission 2, which the reply lacks. Student 2
  // keeps the waiting 7, and 3 stays for the same reason though unlisted. Student 4 is unlisted
  // with nothing waiting and goes; 5 is new and starts at submission -1.
  expect(students.map(({ row }) => row)).toEqual(['1 0 2', '2 7 2', '3 7 2', '5 0 -1'])
  expect(await selectRecords(sql`select 1 from TestReportUserDetails where UserID = '502'`)).toHaveLength(1)
  // The second reply names no subtype, so the stored one survives, while the size it does give is
  // taken over.
  expect(await selectRecords(sql`select assetSubTypeName as type, cast(TotNoStuds as text) as size from Test`)).toEqual([
    { type: 'RevisionTest', size: '3' },
  ])
})

// In turn: a status other than S001, a success without a report, and a report without students.
test.each([
  [reply('', 'E001'), 'Network is weak please try again later'],
  [reply(''), 'Not able to Schedule the Digital resources'],
  [reply('<LearningResReport LearningResId="4"/>'), 'Not able to Schedule the Digital resources'],
])('a share that fails (%#) says so', (content, message) => {
  // The call is wrapped in a function because it throws at once instead of returning a rejected
  // promise.
  expect(() => shareDigitalAssests(content)).toThrow(message)
})
