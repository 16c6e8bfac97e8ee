/*
 * Runs scanned codes through the launch, from the lookup on a simulated server to the page, alert
 * or closing that ends it. Each test starts as a cold start with three classes in the tables and
 * adds a sign-in, a stored resource or a fault as needed. The checks centre on two outcomes: a
 * launch that has ended leaves no code behind, while one that waits for a sign-in, a set-up or a
 * network keeps it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { store } from '../../base/store/store'
import { services } from '../../device/services'
import { fillTables, goOffline, setSchoolFaults, toasts } from '../../testing/device'
import { alerts, openedPages, requests, resetDevice, setKeys, spies } from '../../testing/screen'
import { connectToSocketServer } from '../account/landing'
import { checkQRCodeScannedBeforeLogin } from './scanEntries'
import { launchQRCodeContent } from './scannedLaunch'

const UserID = '501'
const PICTURE = 'R17020102'
const NOT_TAGGED = 'Resource not tagged/available for this user.'

const viewer = vi.spyOn(services.openHtmlIFile, 'openHtmlIFile')

beforeEach(async () => {
  await resetDevice()
  // The viewer fails by default, so tests that reach it also show that a launch ends properly when
  // opening fails.
  viewer.mockRejectedValue(new Error('The viewer does not open.'))
  setKeys({ UserID, isFromScanned: false, redirectTo: 'splash' })
  // Class 17 is complete on the device, 19 has a subject still to download, and 21 has none, so it
  // cannot be set up.
  await fillTables({
    ClassSection: ['17', '19', '21'].map(ClassId => ({ UserID, ClassId, ClassSectionID: `${ClassId}901` })),
    LicenseTracking: [
      { UserID, ClassId: '17', SubjectID: '1702', Downloaded: 1, isUserTaged: 1 },
      { UserID, ClassId: '19', SubjectID: '1901', Downloaded: 0, isUserTaged: 1 },
    ],
  })
})

const signIn = () => fillTables({ UserDetails: [{ UserID, isUserActive: '1' }] })

const storeResource = (assetId: string, more = {}) =>
  fillTables({
    LessonResources: [{ UserId: UserID, assetId, respath: 'ClassVII/a/b/c/picture.png', IsPreLoadedAsset: 1, Downloaded: '0', ...more }],
  })

const expectEnded = () => expect({ ...localStorage }).toMatchObject({ uniqueCode: '', isFromScanned: 'false' })

// An unknown asset of class 17 is "not found" because that class is complete; classes 20 and 21
// fail canSetUpClass instead. The last column is 1 only for splash, since an alert closes the app
// only at a cold start.
test.each([
  ['an unknown code', 'R\'"<&', 'splash', NOT_TAGGED, 1],
  ["another teacher's class", 'R20010101', 'DashboardNew', NOT_TAGGED, 0],
  ['a class without subjects to set up', 'R21010101', 'Login', NOT_TAGGED, 0],
  ['an unknown asset', 'R17020199', 'splash', 'Resource not found!.', 1],
  ['an unknown asset', 'R17020199', 'DashboardNew', 'Resource not found!.', 0],
])('%s (%s) on %s ends with an alert', async (_, code, redirectTo, message, closings) => {
  await signIn()
  setKeys({ redirectTo })
  await launchQRCodeContent(code)
  expect(alerts()).toEqual([message])
  expect(spies.exit).toHaveBeenCalledTimes(closings)
  expect(openedPages()).toEqual([])
  expectEnded()
})

test('without a signed-in teacher the code waits for the sign-in', async () => {
  await launchQRCodeContent(PICTURE)
  expect(openedPages()).toEqual(['Login'])
  expect(store.get('uniqueCode')).toBe(PICTURE)
})

// Class 19 is named because its lowest Downloaded is 0 and it has a tagged subject.
test.each([
  ['splash', '19'],
  // The page of the first synchronisation could not go on after a failed launch.
  ['PasswordChange', ''],
  ['Login', ''],
])('a landing from %s leaves the code pending and asks for the set-up of class "%s"', async (redirectTo, classId) => {
  await signIn()
  setKeys({ redirectTo, uniqueCode: 'R19010102' })
  await connectToSocketServer()
  expect(openedPages()).toEqual(['DownloadSubjectData'])
  expect([store.get('uniqueCode'), store.get('ClassIdToDownload')]).toEqual(['R19010102', classId])
})

test('a resource whose subject has not come yet waits for the rest of its class', async () => {
  await signIn()
  await fillTables({
    Subject: [{ UserID, ClassId: '17', ClassSectionID: '17901', planclasid: '1701' }],
    LicenseTracking: [{ UserID, ClassId: '17', SubjectID: '1701', Downloaded: 0, isUserTaged: 1 }],
  })
  await launchQRCodeContent('R17010102')
  expect(openedPages()).toEqual(['DownloadSubjectData'])
  expect(store.get('ClassIdToDownload')).toBe('17')
})

test('a failed request closes the app from any page', async () => {
  await signIn()
  setKeys({ redirectTo: 'DashboardNew' })
  await setSchoolFaults([{ fault: 'serverError', operation: 'GetClassDetailsForAsset' }])
  await launchQRCodeContent(PICTURE)
  expect(toasts()).toContain('Server error, please try again later.')
  expectEnded()
  // The closing hangs on a timer that is still running when the launch resolves, hence the
  // polling.
  await expect.poll(() => spies.exit.mock.calls).toHaveLength(1)
})

test('the code stays pending while a class downloads, and on a dashboard without a network', async () => {
  setKeys({ uniqueCode: PICTURE, isClassDownloading: true })
  await checkQRCodeScannedBeforeLogin()
  expect(alerts()).toEqual(['Class is downloading please try again later'])
  goOffline()
  // The entry checks the network before it calls the launch, which would itself drop the code and
  // close the app when offline.
  await checkQRCodeScannedBeforeLogin()
  expect(toasts()).toEqual(['No network connection please try again later to launch QR code scanned content'])
  expect({ ...localStorage }).toMatchObject({ uniqueCode: PICTURE, isClassDownloading: 'false' })
})

// The last column counts download requests. A link needs none, whatever its row says. A row with
// Downloaded 1 but a blank size is set back to not downloaded, so it is requested again.
test.each([
  ['a link', PICTURE, { respath: 'https://demo.school/a.html', IsPreLoadedAsset: 0, Downloaded: '1', fileSizeInMb: '' }, 0],
  ['a package that the school has lost', 'R17020305', {}, 1],
  ['a download that left no size', 'R17020305', { IsPreLoadedAsset: 0, Downloaded: '1', fileSizeInMb: ' ' }, 1],
  ['a download that was left half done', 'R17020305', { Downloaded: '2' }, 1],
])('after %s a cold start ends on the dashboard', async (_, code, row, downloads) => {
  await signIn()
  // The simulated server answers with the code's digits plus a 1: R17020305 stands for asset
  // 170203051.
  await storeResource(`${code.slice(1)}1`, row)
  await launchQRCodeContent(code)
  expect(requests('<LearningResources>')).toHaveLength(downloads)
  expect(openedPages()).toEqual(['DashboardNew'])
  expectEnded()
})

test('a file that lies in the repository already is opened without a download', async () => {
  await signIn()
  await storeResource('170201021')
  vi.spyOn(services.Downloader, 'CheckFileOrFolderExistance').mockResolvedValue('Exist')
  // A row without IsEncrypted counts as encrypted, so the file passes through decryption, which
  // here returns the path unchanged.
  vi.spyOn(services.Decryption, 'Decryption').mockImplementation(async ([path]) => path)
  await launchQRCodeContent(PICTURE)
  expect(requests('<LearningResources>')).toEqual([])
  expect(viewer).toHaveBeenCalledOnce()
  expectEnded()
})
