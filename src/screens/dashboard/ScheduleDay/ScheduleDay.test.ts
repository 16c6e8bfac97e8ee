/*
 * Runs the timetable page in a browser against a prepared device, a stopped clock and stubbed
 * replies. The tests tap what a teacher would tap, then check the drawn periods, the stored keys,
 * the opened pages and the requests.
 */
import axe from 'axe-core'
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { RESOURCES_FOLDER } from '../../../base/files/paths'
import { store } from '../../../base/store/store'
import { periodFolder } from '../../../device/files/storagePaths'
import { fillTables, goOffline, toasts } from '../../../testing/device'
import {
  expectOpened,
  headings,
  open,
  openedPages,
  pageReady,
  requests,
  resetDevice,
  setKeys,
  startOpening,
  tap,
} from '../../../testing/screen'
import { holdRequest } from '../../../testing/stubbedReplies'
import { elements, textsOf } from '../../../testing/testPage'
import { periodRow, periodStates, selectedPeriods, stopClockAt, storedMarch } from '../../../testing/timetable'

beforeEach(async () => {
  await resetDevice()
  // This is the exact end of the second period, which still counts as running at that second.
  stopClockAt('2027/03/05 10:00:00')
})

/**
 * One period has ended unmarked, one is running and one is still to come. Only the first belongs
 * to VII-B, so its class name is enough to find it.
 */
const march = storedMarch(
  periodRow('1', '08:00:00', '08:40:00', { ClassSecName: 'VII-B' }),
  periodRow('2', '09:20:00', '10:00:00'),
  periodRow('3', '11:00:00', '11:40:00', { IsMarked: 'True' }),
)

async function step(name: string | RegExp) {
  await tap(name)
  await pageReady()
}

test('lists today, where only an ended, unmarked period can be selected', async () => {
  await open('ScheduleDay', march)
  expect(periodStates()).toEqual(['Not completed, Preview', 'Ongoing, Take Class', 'Yet to start, Preview'])
  // No slot times are given here, and the line equals what the page's default slots produce.
  expect(textsOf('hgroup p')).toEqual(['9:20AM - 6:20PM · Lunch 12:20PM - 1:20PM'])
  expect(elements('[aria-pressed]')).toHaveLength(1)
  await tap('VII-B | Science')
  expect(selectedPeriods()).toEqual(['schedule1'])
  await tap('VII-B | Science')
  expect(selectedPeriods()).toEqual([])
})

test.each([
  [/^Take Class/, 'Launch', '2'],
  [/^Preview: VII-A/, 'Preview', '3'],
])('%s opens its period', async (name, ResSharMode, scheduleDetailId) => {
  await open('ScheduleDay', march)
  await tap(name)
  await expectOpened('TeachingConectResoursceSharing')
  expect({ ...localStorage }).toMatchObject({ ResSharMode, scheduleDetailId, BackPage: 'ScheduleDay', classSubName: 'VII-A | Science' })
})

test('Take Class does nothing once the period has ended', async () => {
  await open('ScheduleDay', march)
  // One second later the period is over, but the page is not redrawn, so the button still reads
  // Take Class.
  stopClockAt('2027/03/05 10:00:01')
  await step(/^Take Class/)
  // The mode is stored before the refusal, so the key alone does not show that a page has opened.
  expect([store.get('ResSharMode'), openedPages()]).toEqual(['Launch', []])
})

test('without a network only a period that was opened before opens, as a preview', async () => {
  const ExtractedDirPath = periodFolder(RESOURCES_FOLDER, '2')
  await fillTables({ LessonResources: [{ ScheduleDetailId: '2', LessonPlanAssetId: '170201501', ExtractedDirPath, Downloaded: '1' }] })
  goOffline()
  await open('ScheduleDay', march)
  await step(/^Preview: VII-B/)
  // This period has its resources on the device, so after the Launch refusal it opens as a
  // preview. The VII-B period has none and stays closed.
  await tap(/^Take Class/)
  await expectOpened('TeachingConectResoursceSharing')
  expect([store.get('ResSharMode'), store.get('scheduleDetailId')]).toEqual(['Preview', '2'])
  const refusals = ['Preview', 'Launch'].map(mode => `Network is not available, please try to ${mode} the Class after some time`)
  expect(toasts()).toEqual(refusals)
})

test('a return from the class reopens the shown day, once', async () => {
  await open('ScheduleDay', march)
  await step('Next day')
  // Stands for the return from a class. The page resets this key while loading, which is why the
  // second opening shows today again.
  setKeys({ forTimeTable: 'FromLiveClass' })
  await open('ScheduleDay')
  expect(headings()).toEqual(['Timetable', 'Sat, 6 Mar 2027', 'No Schedule'])
  await open('ScheduleDay')
  expect(headings()).toContain('Fri, 5 Mar 2027')
})

test('can be left while its month is downloaded', async () => {
  const release = holdRequest('GetTimeTables')
  // Only starts the opening, because the page cannot become ready while the reply is held.
  await startOpening('ScheduleDay')
  await tap('Back')
  await expectOpened('Dashboard')
  release()
})

test('entering a month downloads it, and a day of the grid lists its periods', async () => {
  await open('ScheduleDay', march)
  await page.getByRole('tab', { name: 'Month' }).click()
  await step('Next month')
  // April has 30 days, and each has a button.
  expect(elements('.month-grid button')).toHaveLength(30)
  expect((await axe.run('.month-grid')).violations).toEqual([])
  await step('Friday, April 30, 4 periods')
  expect(periodStates()).toHaveLength(4)
  expect(textsOf('hgroup p')).toEqual(['9:00AM - 2:40PM · Lunch 12:20PM - 1:20PM'])
  await step('Today')
  // April is requested on entering it and March again on going back, because the device then holds
  // April. Choosing a day within April needs no request.
  expect([requests('GetTimeTables').length, store.get('timetableMonth')]).toEqual([2, '501 2027/03'])
})
