/*
 * Runs the month download on a simulated device and reads the outcome from the timetable tables,
 * the recorded requests and the toasts. Each test starts from a reset device with teacher 501. The
 * simulated school answers by itself unless `answerWith` supplies the content of the next download
 * or a fault is set.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { sql } from '../../base/sql/sql'
import { selectRecords } from '../../database/access'
import { services } from '../../device/services'
import { fillTables, goOffline, setSchoolFaults, toasts } from '../../testing/device'
import { requests, resetDevice, setKeys } from '../../testing/screen'
import { periodRow } from '../../testing/timetable'
import { useDeviceTimeZone } from '../../testing/timeZone'
import { addressOf, zipOf } from '../../testing/zips'
import { downloadMissingMonth, downloadMonth, holdsMonthOf } from './monthDownload'

/**
 * Taken before the spy replaces the property, so that `answerWith` can still call the real
 * downloader.
 */
const { downloadFileWithRequestKey } = services.Downloader
const download = vi.spyOn(services.Downloader, 'downloadFileWithRequestKey')

// The device's zone differs from the school's, so a month taken from the device's clock would be
// the wrong one and fail the tests.
useDeviceTimeZone('America/New_York')

// In New York it is still January.
const FEBRUARY = Date.parse('2024-02-01T00:30+05:30')
const MARCH = Date.parse('2024-03-31T12:00+05:30')

beforeEach(async () => {
  await resetDevice()
  setKeys({ UserID: 501 })
})

/**
 * The dates are stored as year, month and day with leading zeros, so the smallest and largest
 * texts are also the first and last days.
 */
const storedDays = () =>
  selectRecords(sql`select UserID, min(StartDate) as first, max(StartDate) as last from TimeTableSchedules group by UserID`)

async function answerWith(content: string): Promise<void> {
  const address = addressOf(await zipOf({ 'ResponseData.xml': `<ResponseData>${content}</ResponseData>` }))
  // Only the address is exchanged, and only for one download. The other arguments go on to the
  // real downloader, so unpacking and reading run as usual.
  download.mockImplementationOnce(([, ...rest]) => downloadFileWithRequestKey([address, ...rest]))
}

test("stores the school's month with its last day, weekly plan and slots", async () => {
  await downloadMonth(FEBRUARY)
  // The end is asked for as day 0 of March, which is 29 February in the leap year 2024.
  expect(requests('GetTimeTables')[0]).toContain('StartDate="2/1/2024 12:00 AM" EndDate="2/29/2024 12:00 AM"')
  expect(await storedDays()).toEqual([{ UserID: '501', first: '2024/02/01', last: '2024/02/29' }])
  expect(await selectRecords(sql`select StartTime, Endtime from TimeTableSlotType where Type = 'Lunch Hour'`)).toEqual([
    { StartTime: '12:20:00', Endtime: '13:20:00' },
  ])
  expect(await selectRecords(sql`select classSectionName from TimeTableTemplate`)).toContainEqual({ classSectionName: 'VIIA' })
})

test("fetches only a month that is not held, and replaces this teacher's rows alone", async () => {
  await fillTables({ TimeTableSchedules: [periodRow('1', '09:00:00', '09:40:00', { UserID: '502' })] })
  // The second February finds its month and rows in place and sends nothing, so three calls make
  // two requests. March then replaces February, while the row of teacher 502 stays.
  for (const month of [FEBRUARY, FEBRUARY, MARCH]) await downloadMissingMonth(month)
  expect(requests('GetTimeTables')).toHaveLength(2)
  expect(await storedDays()).toEqual([
    { UserID: '501', first: '2024/03/01', last: '2024/03/31' },
    { UserID: '502', first: '2027/03/05', last: '2027/03/05' },
  ])
})

test('lets stored periods be fetched again, since the classic theme synchronises nothing else', async () => {
  const rows = ['/storage/.Q/.Resources/.Periods/1-7/', ''].map(ExtractedDirPath => ({ ExtractedDirPath, Downloaded: '1' }))
  await fillTables({ LessonResources: rows })
  await downloadMonth(FEBRUARY)
  // `group_concat` skips nulls, so a single "1" shows that only one of the two rows was marked.
  expect(await selectRecords(sql`select group_concat(isOutdated) as outdated from LessonResources`)).toEqual([{ outdated: '1' }])
})

test('an empty reply empties the timetable', async () => {
  // Fills the tables first, so that the empty reply has rows to delete.
  await downloadMonth(FEBRUARY)
  await answerWith('')
  await downloadMonth(FEBRUARY)
  expect(await storedDays()).toEqual([])
})

test('a slot without a readable time is left out of its month', async () => {
  // The end is readable in every slot, so the start alone decides. Small letters and a blank at
  // the end are accepted; "noon" and the empty text are not.
  const slots = ['9:20 AM', '10:00 am', '10:40 AM ', 'noon', ''].map(
    (from, index) => `<Slot periodid="${index}" from="${from}" to="1:00 PM"/>`,
  )
  await answerWith(`<schedules><schedule ScheduleDetailID="7"/></schedules><SlotType>${slots.join('')}</SlotType>`)
  await downloadMonth(FEBRUARY)
  expect(await selectRecords(sql`select StartTime from TimeTableSlotType order by Periodid`)).toEqual([
    { StartTime: '09:20:00' },
    { StartTime: '10:00:00' },
    { StartTime: '10:40:00' },
  ])
  // An unreadable slot costs only itself: the schedule from the same reply is still stored.
  expect(await selectRecords(sql`select ScheduleDetailId from TimeTableSchedules`)).toEqual([{ ScheduleDetailId: '7' }])
})

// The failures strike at three stages: before the request, in its reply, and while the zip is
// unpacked. An empty expected text matches any toast, so the last row checks only that exactly one
// appears.
test.each([
  ['no network', goOffline, 'No network connection please try again later'],
  ['no answer', () => setSchoolFaults([{ fault: 'offline' }]), 'No network connection please try again later'],
  ['a broken zip', () => setSchoolFaults([{ fault: 'brokenZip', operation: 'GetTimeTables.zip' }]), ''],
])('keeps the stored month after %s', async (_, fail, toast) => {
  await downloadMonth(FEBRUARY)
  await fail()
  await downloadMonth(MARCH)
  await expect.poll(toasts).toEqual([expect.stringContaining(toast)])
  expect(await storedDays()).toMatchObject([{ first: '2024/02/01' }])
  // The month's key is stored only after the tables have been replaced. After a failure it still
  // names February, so March counts as missing and can be fetched later.
  expect([holdsMonthOf(FEBRUARY), holdsMonthOf(MARCH)]).toEqual([true, false])
})
