/*
 * Runs the whole start of the app on a prepared device and checks how it ends: which pages open,
 * which alerts appear and whether the app closes. A test first stores a state or makes one service
 * answer differently, then launches, then reads the spies. Where a test ends a session or launches
 * twice, the recorded pages add up in order, so the expected lists also contain the pages of the
 * earlier steps.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { appVersionCode } from '../../../base/settings/identity'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { selectRecords, updateRecordToTable } from '../../../database/access'
import { storeFile } from '../../../device/files/fileJobs'
import { services } from '../../../device/services'
import { storeValue } from '../../../device/storage/storedValues'
import { deleteUserRecordAndLogout } from '../../../flows/account/session'
import { encryptSenData } from '../../../plugin/encryption'
import { IsFileExists } from '../../../plugin/files'
import { fillTables, goOffline } from '../../../testing/device'
import { partnerHandOver } from '../../../testing/partner'
import { alerts, open, resetDevice, spies } from '../../../testing/screen'
import { waitFor } from '../../../testing/waits'

beforeEach(resetDevice)

const launch = () => open('splash')

/** Stores a signed-in teacher with just enough data for the start to see downloaded classes. */
async function signInTeacher(): Promise<void> {
  // The start joins these two rows by user. Without LastSyncTime it would head for the first
  // synchronisation instead of the dashboard.
  await fillTables({
    UserDetails: [{ UserID: '501', isUserActive: '1', IsTermsAndConditionsAccepted: 1 }],
    UserActivity: [{ UserID: 501, LastActivityTime: '1709610000000', LastSyncTime: '1709610000000' }],
  })
  store.set('UserID', 501)
  // The same version as the running one, so that the launch does not count as the first after an
  // update.
  store.set('localAppVersionCode', appVersionCode)
}

test('a first launch leads to the sign-in, with the settings of the school and the version for later upgrades', async () => {
  await launch()
  expect(spies.openPage).toHaveBeenCalledExactlyOnceWith(['Login'])
  expect(store.get('isMobileAppUpdateMandatory')).toBe('0')
  expect(store.get('localAppVersionCode')).toBe(String(appVersionCode))
})

test('a teacher goes on without signing in, until the end of the session', async () => {
  await signInTeacher()
  await launch()
  // The start ends at 'home' here, which is a result and not a page: connectToSocketServer decides
  // what opens, in this case DownloadSubjectData.
  expect(spies.openPage).toHaveBeenLastCalledWith(['DownloadSubjectData'])
  await deleteUserRecordAndLogout()
  await launch()
  // Skips the page checked above. Of the two that remain, the first comes from ending the session
  // and the second from the new launch.
  expect(spies.openPage.mock.calls.slice(1)).toEqual([[['Login']], [['Login']]])
})

test('after the end of the session, the device knows neither password nor security answer', async () => {
  await signInTeacher()
  const [secret = ''] = await encryptSenData(['secret'])
  // Both columns and the stored key get a value first, so that the checks below prove a deletion
  // and not just that nothing was there.
  await updateRecordToTable('UserDetails', sql`Password = ${secret}, SecurityAnswer = ${secret}`, sql`UserID = 501`)
  store.set('Password', secret)
  await deleteUserRecordAndLogout()
  // The row itself must survive with its UserID; only the secrets go.
  expect(await selectRecords(sql`select UserID, Password, SecurityAnswer from UserDetails`)).toEqual([
    { UserID: '501', Password: '', SecurityAnswer: '' },
  ])
  expect(store.get('Password')).toBe('')
})

test('a start reports what a silent synchronisation learnt about the account', async () => {
  await signInTeacher()
  // The start has to report this event before it opens a page of its own. Reporting ends the
  // start, which is why Login is opened exactly once.
  storeValue('accountEvent', 'syncLoginPasswordChanged')
  vi.spyOn(services.Downloader, 'refreshTeacherRecord').mockResolvedValueOnce('E003')
  await launch()
  expect(alerts()).toEqual(['Your password has been changed. Please login with new password.'])
  expect(spies.openPage).toHaveBeenCalledExactlyOnceWith(['Login'])
})

test('a start deletes the files of a reply whose rows were never stored', async () => {
  const leftover = '/storage/.QuilnRepository/.Extracted/crashed/photo.png'
  await storeFile(leftover, new Blob(['photo']))
  await launch()
  expect(await IsFileExists(leftover)).toBe(false)
})

test('a teacher who has left comes back through a partner app, without a password', async () => {
  await signInTeacher()
  await deleteUserRecordAndLogout()
  // Answers once, so only this launch finds a partner's token.
  vi.spyOn(services.Downloader, 'getTokenID').mockResolvedValueOnce(partnerHandOver())
  await launch()
  // The first Login belongs to the end of the session. At the launch, endOfLaunch says 'Login'
  // again for the inactive teacher, but the partner's user id turns that into a sign-in without a
  // page.
  expect(spies.openPage.mock.calls).toEqual([[['Login']], [['DownloadPreloadedContents']]])
})

test('after an update, a teacher synchronises before going on', async () => {
  await signInTeacher()
  store.set('localAppVersionCode', 62)
  await launch()
  // LastSyncTime is set and would lead to the dashboard, so it is the older version number that
  // brings the synchronisation about.
  expect(spies.openPage).toHaveBeenCalledExactlyOnceWith(['DownloadPreloadedContents'])
})

test('the app closes for a teacher who does not want to sign in again after an update', async () => {
  await signInTeacher()
  store.set('localAppVersionCode', 13)
  // Here 1 is the answer that declines, upon which the start closes the app instead of opening a
  // page.
  vi.spyOn(services.Dialogs, 'confirm').mockResolvedValueOnce(1)
  await launch()
  expect(spies.exit).toHaveBeenCalledOnce()
  expect(spies.openPage).not.toHaveBeenCalled()
})

test('without a network there is no first synchronisation', async () => {
  await signInTeacher()
  // This row has no LastSyncTime, so the start heads for the first synchronisation, before which
  // it checks the network.
  await fillTables({ UserActivity: [{ UserID: 501, LastActivityTime: '1709610000000' }] })
  const network = goOffline()
  await launch()
  // Comes before the expectations, so that a failing one does not leave the following tests
  // offline.
  network.mockRestore()
  expect(spies.alert).toHaveBeenCalledWith(['No network connection please try again later', 'Alert', 'OK'])
  expect(spies.exit).toHaveBeenCalledOnce()
  expect(spies.openPage).not.toHaveBeenCalled()
})

test('a start that fails can be tried again', async () => {
  // The select in storedTeacher names this column, so the start throws there at the latest.
  await selectRecords(sql`alter table UserDetails rename column IsERPLogin to lost`)
  await launch()
  // Put back before the first expectation, because both the second try and the following tests
  // need the column.
  await selectRecords(sql`alter table UserDetails rename column lost to IsERPLogin`)
  expect(spies.openPage).not.toHaveBeenCalled()
  await page.getByRole('button', { name: 'Try again' }).click()
  // The click does not wait for the new start to finish, so the expectation is repeated until it
  // holds.
  await waitFor(() => expect(spies.openPage).toHaveBeenCalledExactlyOnceWith(['Login']))
})
