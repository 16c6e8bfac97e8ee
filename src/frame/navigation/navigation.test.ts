/*
 * Checks where the return to a previous page, the hand-offs to the teacher web app and the link to
 * the book reader lead. Each test sets keys or settings, runs one function, and reads back what
 * was opened, shown, stored or launched. All start on `Tests`, with one subject and one topic that
 * share the plan class id 1702, so that the join in `fetchSubjectTopicCode` finds a row.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ShownFailure } from '../../base/failure'
import { store } from '../../base/store/store'
import { services } from '../../device/services'
import { fillTables, toasts } from '../../testing/device'
import { openedPages, resetDevice, setKeys, setSettings } from '../../testing/screen'
import { setCurrentAddress } from './currentPage'
import { fetchClassCode, fetchSubjectTopicCode, redirectplugin } from './handOff'
import { goToDesiredPreviousPage } from './navigation'

const isOnline = vi.spyOn(navigator, 'onLine', 'get')
const launch = vi.spyOn(services.callvenderapp, 'run')

const OFFLINE = 'No network connection please try again later'

beforeEach(async () => {
  await resetDevice()
  setCurrentAddress('Tests')
  await fillTables({
    Subject: [{ UserID: '501', ClassId: '17', planclasid: '1702', ClassCode: 'C17', SubjectCode: 'S1702' }],
    Topic: [{ TopicID: '170201', PlanClassId: 1702, TopicCode: 'T170201' }],
  })
})

// Only the assessment list goes through `requireNetwork`, so it alone is stopped offline. The
// empty name reaches `returnToDashboard` by way of `returnTo`.
test.each([
  ['AssessmentsTests', [], [OFFLINE]],
  ['LessonPlans', ['LessonPlans'], []],
  ['', ['DashboardNew'], []],
])('offline, the way back to "%s" opens %j', async (previousPageName, pages, messages) => {
  setKeys({ previousPageName })
  isOnline.mockReturnValue(false)
  await goToDesiredPreviousPage().catch(failure => expect(failure).toBeInstanceOf(ShownFailure))
  expect(openedPages()).toEqual(pages)
  expect(toasts()).toEqual(messages)
})

test('without a page to return to, the classic theme opens its own dashboard', async () => {
  setSettings({ isZORVThemeRequired: false })
  await goToDesiredPreviousPage()
  expect(openedPages()).toEqual(['Dashboard'])
})

test.each([
  ['a class', fetchClassCode, { UserID: 501, ClassId: 17 }, ['C17', '', '']],
  ['a topic', fetchSubjectTopicCode, { TopicID: 170201 }, ['C17', 'S1702', 'T170201']],
])('the teacher web app opens at %s, if it is stored', async (_, handOff, keys, codes) => {
  // No ids are stored yet, so the query finds no row and the function returns before it opens a
  // page.
  await handOff()
  expect(openedPages()).toEqual([])
  setKeys(keys)
  await handOff()
  expect(openedPages()).toEqual(['intermediate_page'])
  // `fetchClassCode` stores the class code alone, which leaves the other two empty; the topic
  // hand-off fills all three.
  expect([store.get('classCode'), store.get('subjectCode'), store.get('topicCode')]).toEqual(codes)
  expect([store.get('FromPage'), store.get('currentPage')]).toEqual(['nuxPage', 'Tests'])
})

// The rejection comes from `redirectOnline`, after the topic was found and its codes were stored.
test('the teacher web app needs a network', async () => {
  setKeys({ TopicID: 170201 })
  isOnline.mockReturnValue(false)
  await expect(fetchSubjectTopicCode()).rejects.toThrow(OFFLINE)
  expect(openedPages()).toEqual([])
})

// Values are percent-encoded: a bare `&` in `A&B` would begin a new parameter, so it becomes
// `%26`. WM1 gets an empty `bookId` although 77 is stored, and WM2 gets the service address under
// two names.
test.each([
  ['WM1', 'wendmark://?org=A%26B&user=meera%20n&bookId=&altServiceURL=demo.school'],
  ['WM2', 'wm2://?org=A%26B&userId=9501&bookId=77&authenticationToken=demo.school&altServiceURL=demo.school'],
] as const)('the book reader %s gets its link', async (bookReader, link) => {
  setSettings({ bookReader })
  setKeys({ schoolcode: 'A&B', UserName: 'meera n', WebUserID: 9501, bookid: 77, SERVICE_URL: 'demo.school' })
  launch.mockResolvedValue(true)
  await redirectplugin()
  expect(launch).toHaveBeenCalledExactlyOnceWith(['opening another application', link])
})
