/*
 * Runs fetchSchedules against the simulated school and checks what ends up in the schedule tables,
 * the timing log and the toasts. Most tests fetch for one class section and compare the stored ids
 * as one string. The later ones fetch again after something has changed, such as the school's
 * clock, a mark or a fault, to see which stored data survives.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { Wanted } from '../../base/marks/reportRequests'
import type { TableName } from '../../base/schema/schema'
import { name, sql } from '../../base/sql/sql'
import { parseStoredDate } from '../../base/time/dates'
import { daysToMillis } from '../../base/time/times'
import { ExecArrOfQrys, selectRecords } from '../../database/access'
import { services } from '../../device/services'
import { advanceSchoolClock, setSchoolFaults, toasts } from '../../testing/device'
import { resetDevice, setKeys, spies } from '../../testing/screen'
import { IS_PENDING } from '../assignedWork/workTypes'
import { fetchSchedules } from './fetchSchedules'

const MATHEMATICS = { classSectionId: '17901', subjectId: '1701100' }
const ASSIGNMENTS: Wanted = { extent: 'all', kind: 'assignment' }

beforeEach(async () => {
  await resetDevice()
  setKeys({ UserID: 501 })
})

/**
 * The order matters: it sets the order of the ids in storedIds, and one test takes the first four
 * tables as those that it checks with IS_PENDING.
 */
const TABLES: TableName[] = ['Test', 'Assignment', 'OfflineActivity', 'LabActivity', 'Lesson', 'LessonResourceAssigned']

/**
 * Promise.all keeps the order of the tables and each query sorts its own ids, so the result is the
 * same on every run, whichever query ends first.
 */
async function storedIds(tables = TABLES, condition = sql`true`): Promise<string> {
  const rows = await Promise.all(
    tables.map(table => selectRecords(sql`select ScheduleId from ${name(table)} where ${condition} order by 1`)),
  )
  return rows
    .flat()
    .map(row => row.ScheduleId)
    .join(' ')
}

test.each<[Wanted, string]>([
  [{ extent: 'all', kind: 'test' }, '8101 8102 8103 8104 8105 8106'],
  [ASSIGNMENTS, '8201 8202 8203 8204 8301'],
  [{ extent: 'all', kind: 'labActivity' }, '8401'],
  [{ extent: 'all', kind: 'lesson' }, '8601 8602 8603'],
  [{ extent: 'one', kind: 'test', scheduleId: '8102' }, '8102'],
  [{ extent: 'pending' }, '8102 8103 8104 8105 8106 8202 8203 8204 8301 8401'],
  [{ extent: 'pending', withResources: true }, '8102 8103 8104 8105 8106 8202 8203 8204 8301 8401 8702 8703'],
])('fetches %j', async (wanted, ids) => {
  expect(await fetchSchedules(MATHEMATICS, wanted)).toBe(true)
  expect(await storedIds()).toBe(ids)
})

test('the stages of a whole report go to the timing log', async () => {
  const append = vi.spyOn(services.Files, 'appendLogLine')
  await fetchSchedules(MATHEMATICS, { extent: 'pending' })
  await fetchSchedules(MATHEMATICS, ASSIGNMENTS)
  // Takes the first word of the first line of each call, which leaves out the measured times. Two
  // fetches give just three labels, because the pending one logs no stages.
  const labels = append.mock.calls.map(([[line]]) => line.split(' ')[0])
  expect(labels).toEqual(['AssignmentReport-wsresp', 'AssignmentReport-downld', 'AssignmentReport-dbins'])
})

test("the school's times arrive as the instants that it means", async () => {
  await fetchSchedules(MATHEMATICS, ASSIGNMENTS)
  const [running] = await selectRecords<Record<string, string>>(
    sql`select StartDate, AssignedOn from Assignment where AssignmentId = '8203'`,
  )
  // Relies on the column order of the select: StartDate, then AssignedOn. If the row were missing,
  // start would be 0 and the next check would fail.
  const [start = 0, assignedOn] = Object.values(running ?? {}).map(parseStoredDate)
  // A precision of 1 accepts a difference below 0.05 days, or 72 minutes, so the time that the
  // test itself takes does not matter.
  expect((Date.now() - start) / daysToMillis(1)).toBeCloseTo(1, 1)
  expect(assignedOn).toBe(start - daysToMillis(1))
})

test('work that is over and marked leaves the pending lists but not the device, and another section keeps its own', async () => {
  await fetchSchedules({ ...MATHEMATICS, classSectionId: '17902' }, { extent: 'pending' })
  await fetchSchedules(MATHEMATICS, { extent: 'pending' })
  // Three and a half days, given as 5040 minutes.
  await advanceSchoolClock(3.5 * 24 * 60)
  await fetchSchedules(MATHEMATICS, { extent: 'pending' })
  // 8103, 8106 and 8301 are no longer pending, yet the next line finds them still stored. 8107 and
  // 8205 came with section 17902 and stay pending, although the last fetch was for 17901 only.
  expect(await storedIds(TABLES.slice(0, 4), IS_PENDING)).toBe('8102 8104 8105 8107 8202 8203 8204 8205 8401')
  expect(await storedIds()).toBe('8102 8103 8104 8105 8106 8107 8202 8203 8204 8205 8301 8401')
})

test('marks that are uploaded while the reply is on its way are not replaced by its older ones', async () => {
  const student = sql`where ScheduleUserID = 820203`
  await fetchSchedules(MATHEMATICS, ASSIGNMENTS)
  // Status '0' makes the mark one that still waits for its upload when the fetch begins.
  await ExecArrOfQrys([sql`update AssignmentReportUserDetails set MarksSecured = '17.00', UploadedStatus = '0' ${student}`])
  // Replaces only the next send. The mark turns into an uploaded one after the fetch has started
  // but before its reply arrives, so a look at UploadedStatus at storing time alone would no
  // longer show that the mark was waiting.
  spies.send.mockImplementationOnce(async (...request) => {
    await ExecArrOfQrys([sql`update AssignmentReportUserDetails set UploadedStatus = '1' ${student}`])
    return services.WS1.WS1(...request)
  })
  expect(await fetchSchedules(MATHEMATICS, ASSIGNMENTS)).toBe(true)
  expect(await selectRecords(sql`select MarksSecured, UploadedStatus from AssignmentReportUserDetails ${student}`)).toEqual([
    { MarksSecured: '17.00', UploadedStatus: '1' },
  ])
})

// The two faults strike at different stages: the request itself, and the zip file that is
// downloaded after it.
test.each([
  ['offline', 'AssignmentReports', 'No network connection please try again later'],
  ['brokenZip', 'AssignmentReports.zip', expect.stringMatching(/^Error: /)],
])('the fault %s is reported and leaves the tables', async (fault, operation, toast) => {
  // Fills the tables first, so that the last check can tell untouched tables from emptied ones.
  await fetchSchedules(MATHEMATICS, ASSIGNMENTS)
  await setSchoolFaults([{ fault, operation }])
  expect(await fetchSchedules(MATHEMATICS, ASSIGNMENTS)).toBe(false)
  expect(toasts()).toEqual([toast])
  expect(await storedIds()).toBe('8201 8202 8203 8204 8301')
})

test.each([[undefined], ['Not now']])('a refusal shows the message %s', async refusalMessage => {
  // The refusal is in the body's StatusCode, while the response code is 200 as for a success.
  // fetchSchedules gives false either way, but shows a toast only if the caller passed a message.
  spies.send.mockResolvedValueOnce({ responseCode: 200, response: '<Result><StatusCode>E001</StatusCode></Result>', ServerDateTime: 1 })
  expect(await fetchSchedules(MATHEMATICS, ASSIGNMENTS, { refusalMessage })).toBe(false)
  expect(toasts()).toEqual(refusalMessage ? [refusalMessage] : [])
})
