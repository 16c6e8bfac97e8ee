/*
 * Checks which page `connectToSocketServer` opens, depending on the downloaded subjects, the
 * network, a scanned code and the live class. Each test prepares the tables or the store, makes
 * the call and reads the result from spies that stand in for opening pages, closing the app,
 * alerts and the classroom connection.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { store } from '../../base/store/store'
import { services } from '../../device/services'
import { emptyDevice, fillTables, goOffline } from '../../testing/device'
import { connectToSocketServer } from './landing'

const openPage = vi.spyOn(services.App, 'open')
const closeApp = vi.spyOn(services.App, 'exit')
const alert = vi.spyOn(services.Dialogs, 'alert')
const connect = vi.spyOn(services.dynamicSocketConnection, 'dynamicSocketConnection')
const UserID = '501'

beforeEach(async () => {
  await emptyDevice()
  store.set('UserID', UserID)
  store.set('isFromScanned', false)
  for (const call of [openPage, closeApp, alert, connect]) call.mockReset().mockResolvedValue()
})

/**
 * An entry becomes two `Subject` rows, for sections A and B, and one `LicenseTracking` row that
 * matches them by plan. `isTaught` is 1 if left out; 0 marks a subject of earlier days in both
 * tables.
 */
type Subject = [classId: string, plan: string, isDownloaded: number, isTaught?: number]

// One plan that is both taught and downloaded is enough for the dashboard. In the third case, plan
// 71 is downloaded but not taught, and 81 is taught but not downloaded, so neither counts.
test.each<[page: string, situation: string, subjects: Subject[]]>([
  ['DownloadSubjectData', 'nothing is taught', []],
  [
    'DashboardNew',
    'a class has come only in part',
    [
      ['7', '71', 1],
      ['7', '72', 0],
    ],
  ],
  [
    'DownloadSubjectData',
    'only a class of earlier days is there',
    [
      ['7', '71', 1, 0],
      ['8', '81', 0],
    ],
  ],
  [
    'DashboardNew',
    'one class of two is there',
    [
      ['7', '71', 0],
      ['8', '81', 1],
    ],
  ],
  [
    'DashboardNew',
    'only a subject of earlier days is missing',
    [
      ['7', '71', 1],
      ['7', '72', 0, 0],
    ],
  ],
])('opens %s when %s', async (page, _, subjects) => {
  await fillTables({
    // Two sections share a plan.
    Subject: ['A', 'B'].flatMap(section =>
      subjects.map(([ClassId, planclasid, , isUserTaged = 1]) => ({
        UserID,
        ClassId,
        ClassSectionID: ClassId + section,
        subjectid: planclasid,
        planclasid,
        isUserTaged,
      })),
    ),
    LicenseTracking: subjects.map(([ClassId, SubjectID, Downloaded, isUserTaged = 1]) => ({
      UserID,
      ClassId,
      SubjectID,
      Downloaded,
      isUserTaged,
    })),
  })
  await connectToSocketServer()
  expect(openPage).toHaveBeenCalledExactlyOnceWith([page])
})

test('without a network there is no resource to open the app for', async () => {
  goOffline()
  store.set('uniqueCode', 'R-17')
  await connectToSocketServer()
  expect(alert).toHaveBeenCalledWith(['No network connection please try again later', 'Alert', 'OK'])
  expect(closeApp).toHaveBeenCalledOnce()
  expect(openPage).not.toHaveBeenCalled()
  // Nothing here brings the network back. In `landing.ts` only the path for a scanned code checks
  // it, so the home page can open offline once no scan is pending.
  await connectToSocketServer()
  expect(openPage).toHaveBeenCalledOnce()
})

// The live class leads to the dashboard although the tables are empty, because that branch returns
// before it looks at them. It does not wait for the connection either, so a rejected one changes
// nothing. The expected value means one call with one argument, a list holding the address.
test.each([
  [true, () => connect.mockRejectedValueOnce(new Error('The live classroom cannot be reached.')), 'DashboardNew', [[['demo.school']]]],
  [false, () => {}, 'DownloadSubjectData', []],
])('with the live class %s', async (isLive, prepare, page, connections) => {
  store.set('isLiveClassRequired', isLive)
  store.set('socket_server_ip', 'demo.school')
  prepare()
  await connectToSocketServer()
  expect(openPage).toHaveBeenCalledExactlyOnceWith([page])
  expect(connect.mock.calls).toEqual(connections)
})
