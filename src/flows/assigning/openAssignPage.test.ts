/*
 * Checks which keys `openAssignPage` leaves in the store for the assign page, for a single item, a
 * live class resource and a whole lesson plan, and that nothing is written offline.
 */
import { beforeEach, expect, test } from 'vitest'
import { goOffline, toasts } from '../../testing/device'
import { openedPages, resetDevice, setKeys } from '../../testing/screen'
import { openAssignPage } from './openAssignPage'

beforeEach(async () => {
  await resetDevice()
  // These values show what is left alone: the way back when no `from` is given, and the lesson
  // plan's id when a whole plan is assigned.
  setKeys({ previousPageName: 'DashboardNew', lessonPlanAssetId: '70' })
})

// Each case holds a title, the arguments of the call and the keys expected afterwards. Without a
// lesson plan, the item's own id 5 also serves as `lessonPlanAssetId`, and even an assignment gets
// the type "Test".
test.each<[string, Parameters<typeof openAssignPage>, Record<string, string>]>([
  [
    'an item of a list',
    [{ kind: 'Assignment', assetId: '5', name: 'Diary' }, 'Tests'],
    { launchOrAssign: '2', inClassScType: 'Assignment', assetid: '5', lessonPlanAssetId: '5', resType: 'Test', previousPageName: 'Tests' },
  ],
  [
    'a resource of the live class, which keeps the way back',
    [{ kind: 'Learning Resource', assetId: '5', name: 'Film', lessonPlan: { id: '71', resourceType: 'Video' } }],
    { launchOrAssign: '3', resName: 'Film', lessonPlanAssetId: '71', resType: 'Video', previousPageName: 'DashboardNew' },
  ],
  [
    'a whole lesson plan',
    [
      {
        kind: 'Assets',
        name: 'Heat',
        assets: [
          { assetId: '5', type: 'Test' },
          { assetId: '6', type: 'LearningResources' },
        ],
      },
      'LessonPlans',
    ],
    { launchOrAssign: '4', inClassScType: 'Assets', assetid: '5,6', AssignmentType: 'Test,LearningResources', lessonPlanAssetId: '70' },
  ],
])('hands over %s', async (_, opening, keys) => {
  await openAssignPage(...opening)
  // Compares only the listed keys, so a case may leave out others that are written.
  expect({ ...localStorage }).toMatchObject(keys)
  expect(openedPages()).toEqual(['AssignActivity'])
})

test('writes nothing and stays when offline', async () => {
  goOffline()
  await expect(openAssignPage({ kind: 'Test', assetId: '5', name: 'Heat' }, 'Tests')).rejects.toThrow()
  // Polled, because the toast need not be there yet when the promise rejects.
  await expect.poll(toasts).toEqual(['No network connection please try again later'])
  // The keys are written in a callback handed to `redirectOnline`, so being offline leaves
  // `previousPageName` at its initial value.
  expect([localStorage.assetid, localStorage.previousPageName, openedPages()]).toEqual([undefined, 'DashboardNew', []])
})
