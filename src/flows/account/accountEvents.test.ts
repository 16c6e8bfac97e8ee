/*
 * Drives `reportAccountEvent` with a stored account event and a simulated school that can refuse
 * the account. The event comes either from a silent `sync` or straight from `storeValue`. The
 * tests then look at the returned boolean, the page that was opened and whether the event is still
 * stored. Opening a page and showing an alert are spies that resolve at once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { selectRecords } from '../../database/access'
import { services } from '../../device/services'
import { storeValue } from '../../device/storage/storedValues'
import { setCurrentAddress } from '../../frame/navigation/currentPage'
import { getAccountEvent, sync } from '../../plugin/synchronisation'
import { emptyDevice, fillTables, goOffline, setSchoolFaults } from '../../testing/device'
import { listeningPage, signInTeacher } from '../../testing/teacher'
import { waitUntil } from '../../testing/waits'
import { reportAccountEvent } from './accountEvents'

const openPage = vi.spyOn(services.App, 'open')
const alert = vi.spyOn(services.Dialogs, 'alert')

beforeEach(async () => {
  await emptyDevice()
  store.set('UserID', 501)
  await signInTeacher()
  // `mockReset` drops earlier stubs along with the recorded calls, so the resolved value has to be
  // set again.
  for (const call of [openPage, alert]) call.mockReset().mockResolvedValue()
})

afterEach(() => setSchoolFaults([]))

test.each([
  ['accountDeactivated', 'Your account has been deactivated. Please contact your school administrator.'],
  ['passwordChanged', 'Your password has been changed. Please login with new password.'],
])('%s in a silent synchronisation disturbs no page, is reported once, and keeps unsent work', async (fault, message) => {
  await fillTables({ AssignmentPreview: [{ Aid: 1, UserResponse: 'Well done' }] })
  const reports = listeningPage()
  await setSchoolFaults([{ fault }])
  await sync(['All'], 0)
  await waitUntil(getAccountEvent)
  expect(reports).toEqual([])

  // The array's elements are awaited in order. The second call starts after the first has cleared
  // the event, so it finds nothing to report.
  expect([await reportAccountEvent(), await reportAccountEvent()]).toEqual([true, false])
  expect(alert).toHaveBeenCalledExactlyOnceWith([message, 'Alert', 'OK'])
  expect(openPage).toHaveBeenCalledExactlyOnceWith(['Login'])
  expect(await selectRecords(sql`select UserResponse from AssignmentPreview`)).toEqual([{ UserResponse: 'Well done' }])
})

test.each([
  ['promoted', 'syncUserPromoted', 'DownloadPreloadedContents'],
  ['passwordChanged', 'syncLoginPasswordChanged', 'Login'],
  ['accountDeactivated', 'syncLoginAuthFailed', 'Login'],
] as const)('%s waits for a network', async (fault, event, page) => {
  // `syncUserPromoted` is reported without asking the school. The other two events need the fault
  // in place, because the teacher is signed in again before they are reported.
  await setSchoolFaults([{ fault }])
  storeValue('accountEvent', event)
  const network = goOffline()
  // Offline, the function returns before it clears the event, so the same event can still be
  // reported below.
  expect(await reportAccountEvent()).toBe(false)
  network.mockRestore()
  expect([await reportAccountEvent(), await reportAccountEvent()]).toEqual([true, false])
  expect(openPage).toHaveBeenCalledExactlyOnceWith([page])
})

test('an account that works again is not reported', async () => {
  storeValue('accountEvent', 'syncLoginAuthFailed')
  const reports = listeningPage()
  await sync(['DISCLAIMER'])
  await waitUntil(() => reports.some(([name]) => name === 'syncCompleted'))
  expect(await reportAccountEvent()).toBe(false)
})

test.each(['syncLoginPasswordChanged', 'syncLoginAuthFailed'] as const)(
  '%s signs out only if the school still refuses the account',
  async event => {
    storeValue('accountEvent', event)
    // A server error is no refusal: the result is false and the event stays for the next attempt.
    // When the sign-in works again, the result is also false, but the event is gone.
    await setSchoolFaults([{ fault: 'serverError', status: 401 }])
    expect([await reportAccountEvent(), await getAccountEvent()]).toEqual([false, event])
    await setSchoolFaults([])
    expect([await reportAccountEvent(), await getAccountEvent()]).toEqual([false, undefined])
    expect(openPage).not.toHaveBeenCalled()
  },
)

test('a refusal for which the dashboard has not waited signs the teacher out when it comes', async () => {
  // On any page but `splash`, an answer that comes after the time limit is still acted on.
  setCurrentAddress('DashboardNew')
  storeValue('accountEvent', 'syncLoginAuthFailed')
  let refuse = (_: string) => {}
  const answer = new Promise<string>(resolve => {
    refuse = resolve
  })
  const signIn = vi.spyOn(services.Downloader, 'refreshTeacherRecord').mockReturnValueOnce(answer)
  // The timer is faked before the call, or the limit of 5000 ms would run in real time.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  const isReported = reportAccountEvent()
  // Once the sign-in has been called, the time limit is running too, and `runAllTimers` can end it
  // while the answer is still open.
  await waitUntil(() => signIn.mock.calls.length)
  vi.runAllTimers()
  vi.useRealTimers()
  expect(await isReported).toBe(false)
  expect(openPage).not.toHaveBeenCalled()

  // The late report is not awaited by anyone, so the test has to poll for the opened page.
  refuse('E002')
  await waitUntil(() => openPage.mock.calls.length)
  expect(openPage).toHaveBeenCalledExactlyOnceWith(['Login'])
})
