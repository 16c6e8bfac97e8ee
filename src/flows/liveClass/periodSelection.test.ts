/*
 * Checks how choosing one period out of a slot of three fills the store and then opens the period.
 * A factory builds the slot, `openPeriod` is a mock whose calls are counted, and a spy on the
 * device service can make the writing of the keys fail. Each test first calls `selectScheduleId`,
 * since `step` has no position to move from until a period is selected.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { store } from '../../base/store/store'
import { services } from '../../device/services'
import { alerts, pageReady, resetDevice, setKeys } from '../../testing/screen'
import { periodSelection, type SlotPeriod } from './periodSelection'

/**
 * The ids derive from one number, so '03' gives plan '703' and section id '17903', and a key left
 * over from another period stands out.
 */
const period = (id: string, section: string): SlotPeriod => ({
  scheduleDetailId: id,
  lessonPlanAssetId: `7${id}`,
  classSectionName: section,
  ClassSectionId: `179${id}`,
  classSubName: `${section} |Science`,
  startEndTime: '10:00 AM - 10:40 AM',
  chapterId: '170201',
  chapterName: 'Heat',
  LessonPlanAssetName: 'Hot and cold',
  startDate: '2026/03/05',
  startTime: '10:00:00',
  endDate: '2026/03/05',
  endTime: '10:40:00',
  subjectId: '1702100',
  SubjectName: 'Science',
  planClassId: '1702',
  ScheduleUserID: `9${id}`,
  IsMarked: 'False',
})

const openPeriod = vi.fn()
const writeIdentity = vi.spyOn(services.GetSharedPrefValues, 'Set_Teacher_Business_Id')
const slot = () => periodSelection([period('01', 'VII-A'), period('02', 'VII-B'), period('03', 'VII-C')], openPeriod)
const periodKeys = () =>
  (['index', 'scheduleDetailId', 'lessonPlanAssetId', 'businessIdentifier', 'ClassSectionId'] as const).map(key => store.get(key))

beforeEach(resetDevice)
afterEach(pageReady)

// No period has the id '99', so the search yields -1, which is raised to index 0.
test.each([
  ['03', ['2', '03', '703', 'VII-C', '17903'], { hasPrevious: true, hasNext: false }],
  ['99', ['0', '01', '701', 'VII-A', '17901'], { hasPrevious: false, hasNext: true }],
])('opens at the stored period %s, or else at the first', async (scheduleDetailId, keys, arrows) => {
  setKeys({ scheduleDetailId })
  const selection = slot()
  await selection.selectScheduleId()
  expect(periodKeys()).toEqual(keys)
  expect(selection.shown()).toMatchObject(arrows)
})

test('the arrows stop at the end, and wait until a period is shown', async () => {
  const selection = slot()
  await selection.selectScheduleId()
  // Index -1 holds no period, so the selection stays at the first, but the stage is reset all the
  // same.
  await selection.step(-1)
  expect(store.get('activeStageId')).toBe('null')
  // The first step sets its guard before it awaits anything, so the second is ignored and the
  // index becomes 1, not 2.
  await Promise.all([selection.step(1), selection.step(1)])
  expect(periodKeys()).toEqual(['1', '02', '702', 'VII-B', '17902'])
  expect(openPeriod).toHaveBeenCalledTimes(2)
})

test('page and arrows are free again after a failure of the device', async () => {
  writeIdentity.mockRejectedValueOnce(new Error('No storage'))
  const selection = slot()
  await expect(selection.selectScheduleId()).rejects.toThrow()
  expect(alerts()).toEqual(['failure'])
  await pageReady()
  // The failed period stayed selected and the guard was released, so this moves on to the second
  // period, the only one that gets opened.
  await selection.step(1)
  expect(openPeriod).toHaveBeenCalledOnce()
})
