/*
 * Tests the sign-in from the typed name and password to the page that opens, along with the later
 * refreshes of the teacher's record. The real code runs against a simulated device and school, and
 * only page opening and alerts are silenced. Failures are provoked through school faults, prepared
 * replies or a database trigger, and the tests then look at the messages, the store and the
 * `UserDetails` table. Every test starts from an emptied device with the configuration stored
 * anew.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ShownFailure } from '../../base/failure'
import type { Row } from '../../base/schema/schema'
import { storeConfiguration } from '../../base/settings/configuration'
import { sql } from '../../base/sql/sql'
import { type StoredKey, store } from '../../base/store/store'
import { selectRecords } from '../../database/access'
import { services } from '../../device/services'
import { storedValue } from '../../device/storage/storedValues'
import { decryptSenData, encryptSenData } from '../../plugin/encryption'
import { IsFileExists } from '../../plugin/files'
import { sync } from '../../plugin/synchronisation'
import { advanceSchoolClock, changeAtSchool, emptyDevice, fillTables, setSchoolFaults, toasts } from '../../testing/device'
import { partnerHandOver } from '../../testing/partner'
import { signInTeacherOfPartner, teacherOfPartner } from './partnerToken'
import { CallingLoginWebService } from './reLogin'
import { signIn } from './signIn'

const openPage = vi.spyOn(services.App, 'open')
const alert = vi.spyOn(services.Dialogs, 'alert')

beforeEach(async () => {
  await cookieStore.delete('school-visitor')
  await Promise.all([setSchoolFaults([]), emptyDevice()])
  // Runs after the device is emptied, because `signIn` needs a valid `ServerURL` in the store
  // before it does anything else.
  storeConfiguration()
  for (const call of [openPage, alert]) call.mockReset().mockResolvedValue()
})

afterEach(async () => {
  // One of the failure cases creates this trigger. Left in place, it would make the inserts of
  // later sign-ins fail too.
  await selectRecords(sql`drop trigger if exists full`)
  await setSchoolFaults([])
})

const users = () => selectRecords<Row<'UserDetails'>>(sql`select * from UserDetails`)
/**
 * Failures are reported as a toast or as an alert, depending on the step, so both are gathered.
 */
const messages = () => [...toasts(), ...alert.mock.calls.map(([[message]]) => message)]

/** The platform's next answer to a sign-in. */
async function answerWith(...elements: string[]): Promise<void> {
  // With a settings row present, `requireApplicationSettings` sends no request, and the sign-in
  // goes straight on to the prepared reply.
  await fillTables({ ApplicationSettings: [{ isMobileAppUpdateMandatory: 0 }] })
  vi.spyOn(services.WS1, 'WS1').mockResolvedValueOnce({ responseCode: 200, response: `<Result>${elements.join('')}</Result>` })
}

test('knows the teacher from then on, and keeps no secret readable', async () => {
  await signIn('colleague', 'colleague')
  const [user] = await users()
  expect(user).toMatchObject({ UserID: '502', firstName: 'आरव', SchoolName: 'Banyan Tree School' })
  // Decrypting gives back the typed password and the answer, which shows that both are stored
  // encrypted and still readable by the app.
  expect(await decryptSenData([store.get('Password'), user?.SecurityAnswer ?? ''])).toEqual(['colleague', 'होली'])
  expect(user?.Password).toBe(store.get('Password'))
  // Searches the whole user row and the whole local storage, so a readable copy of the answer
  // under any key would be found.
  expect(JSON.stringify([user, localStorage])).not.toContain('होली')
  expect(await IsFileExists(store.get('userImagePath'))).toBe(true)
  expect(openPage).toHaveBeenCalledExactlyOnceWith(['DownloadPreloadedContents'])
})

test('configures the file server, and goes on if that fails', async () => {
  // Only the first call fails; the second sign-in reaches the real service, which stores the
  // values checked below. The same teacher may sign in twice.
  const configure = vi.spyOn(services.UploadFTPPlugin, 'ConfigFTP').mockRejectedValueOnce(new Error('No storage'))
  await signIn('teacher', 'teacher')
  await signIn('teacher', 'teacher')
  expect(configure).toHaveBeenCalledTimes(2)
  expect(storedValue('fileServer')).toEqual({ host: 'demo.school', userName: '', folder: 'Quiln/ContentPackaging/UploadRepository/' })
})

test('writes the time of the reply to the timing log', async () => {
  const append = vi.spyOn(services.Files, 'appendLogLine')
  await signIn('teacher', 'teacher')
  expect(append).toHaveBeenCalledExactlyOnceWith([expect.stringMatching(/^login-wsresp -- Execution time: \d+$/)])
})

// The second password holds quotes and markup. It has to reach the school as plain text and be
// refused as a wrong password, not change the structure of the request.
test.each([
  ['nobody', 'teacher', { focus: 'loginName', clearsPassword: true }],
  ['teacher', `"/><user password='&amp;`, { focus: 'password', clearsPassword: true }],
])('the school refuses %s with the password %s', async (loginName, password, correction) => {
  await expect(signIn(loginName, password)).rejects.toMatchObject({ name: 'SignInRefused', ...correction })
  expect(toasts()).toEqual(['Sign In credentials failed'])
  // Nothing is stored before the school accepts the sign-in, so a refusal leaves all three empty.
  expect([store.get('loginName'), store.get('Password'), store.get('UserID')]).toEqual(['', '', ''])
})

// The first three codes have their own entries in `refusals`, none of which points to a field.
// E099 has no entry and gets the fallback, which points to the login name and clears the password.
test.each([
  ['E001', 'Sign In credentials failed', { focus: undefined, clearsPassword: false }],
  ['E004', 'Invalid School Code', { focus: undefined, clearsPassword: false }],
  ['E005', 'Sign In credentials failed', { focus: undefined, clearsPassword: false }],
  ['E099', 'Sign In credentials failed', { focus: 'loginName', clearsPassword: true }],
])('status %s', async (code, message, correction) => {
  await answerWith(`<StatusCode>${code}</StatusCode>`)
  await expect(signIn('teacher', 'teacher')).rejects.toMatchObject(correction)
  expect(toasts()).toEqual([message])
})

// The offline fault is limited to the sign-in request, so the settings still arrive and the
// failure comes from the later step. The incomplete answer reports success and names a package but
// has no status message, which `signIn` treats like a lost connection.
test.each<[string, () => unknown, string]>([
  [
    'there is no connection',
    () => setSchoolFaults([{ fault: 'offline', operation: 'users' }]),
    'No network connection please try again later',
  ],
  ['the settings do not come', () => setSchoolFaults([{ fault: 'serverError' }]), 'Failed to fetch data - E004'],
  ['the package arrives damaged', () => setSchoolFaults([{ fault: 'brokenZip' }]), 'Error: The download arrived damaged.'],
  [
    'the answer is not whole',
    () => answerWith('<StatusCode>S001</StatusCode>', '<ZipFile>demo\\a.zip</ZipFile>'),
    'No network connection please try again later',
  ],
  [
    'the password cannot be encrypted',
    () => vi.spyOn(services.Downloader, 'GetEncryptedLocalValues').mockRejectedValueOnce(new Error('no key')),
    'Your password could not be protected on this device. Please try again.',
  ],
  [
    'a row cannot be written',
    () => selectRecords(sql`create temp trigger full before insert on OganizationDetails begin select raise(abort, 'no space'); end`),
    expect.stringContaining('no space'),
  ],
  ['the host of the school is misspelt', () => store.set('ServerURL', 'demo school'), 'Please enter a valid Server Name or Host Name'],
])('tells the teacher and keeps nothing when %s', async (_, prepare, message) => {
  // The fault has to be in place before the sign-in starts, since each case breaks a different
  // step of it.
  await prepare()
  await expect(signIn('teacher', 'teacher')).rejects.toBeInstanceOf(ShownFailure)
  expect(messages()).toContainEqual(message)
  // This also covers the case where writing another table fails: no user row may be left behind
  // from a sign-in that did not finish.
  expect(await users()).toEqual([])
  expect(store.get('UserID')).toBe('')
  expect(openPage).not.toHaveBeenCalled()
})

test('one device serves one teacher', async () => {
  // The clock and the save number are blanked because they can change without the sign-in storing
  // anything.
  const keys = () => ({ ...localStorage, 'device.clock': '', 'device.saveNumber': '' })
  await signIn('teacher', 'teacher')
  const before = keys()
  await expect(signIn('colleague', 'colleague')).rejects.toThrow('Multiple User login not supported.')
  expect(keys()).toEqual(before)
  // Without the stored `UserID`, only the row in the database still tells whose device this is,
  // and the second teacher must be refused all the same.
  store.remove('UserID')
  await expect(signIn('colleague', 'colleague')).rejects.toThrow('Multiple User login not supported.')
  expect(await users()).toMatchObject([{ UserID: '501' }])
})

// The colleague has already accepted the terms at the school, and the newcomer has not. The same
// setting therefore leads the two to different pages.
test.each([
  ['newcomer', { isTermsAndConditionsAcceptRequired: 1 }, 'TermsCondition'],
  ['colleague', { isTermsAndConditionsAcceptRequired: 1 }, 'DownloadPreloadedContents'],
  ['colleague', { isFirstTimePasswordChangeRequired: 1 }, 'DownloadPreloadedContents'],
  ['newcomer', { isFirstTimePasswordChangeRequired: 1 }, 'PasswordChange'],
] as const)('%s, where the school has set %j, goes on to %s', async (name, settings, page) => {
  // The table row keeps the settings from being fetched and overwritten, and the store is where
  // the sign-in reads the flags. Both are needed.
  await fillTables({ ApplicationSettings: [settings] })
  for (const [key, value] of Object.entries(settings)) store.set(key as StoredKey, value)
  await signIn(name, name)
  expect(openPage).toHaveBeenCalledExactlyOnceWith([page])
})

test('refreshing the record sends the name as the teacher typed it, and keeps her signed in', async () => {
  await signIn('teacher', 'teacher')
  // The row gets a user name that differs from the typed one. The refresh succeeds only if it
  // sends the typed name, and it must replace `firstName` while leaving `isUserActive` at '1'.
  const [nameAtSchool = ''] = await encryptSenData(['T-501'])
  await selectRecords(sql`update UserDetails set isUserActive = '1', firstName = 'Mira', UserName = ${nameAtSchool}`)
  await CallingLoginWebService()
  expect(await users()).toMatchObject([{ isUserActive: '1', firstName: 'Meera', Password: store.get('Password') }])
})

test.each([
  ['a password', () => signIn('teacher', 'teacher')],
  ["a partner's app", () => teacherOfPartner().then(id => signInTeacherOfPartner(id ?? ''))],
])('a silent synchronisation brings what has changed since the sign-in by %s', async (_, enter) => {
  vi.spyOn(services.Downloader, 'getTokenID').mockResolvedValueOnce(partnerHandOver())
  await enter()
  const earlierEnd = new Date(store.get('academicEndDate'))
  // A choice made on the device, which the refresh must not overwrite with the school's value.
  store.set('ClassId', 'chosen here')
  await changeAtSchool('teacher', { mobile: '98765 00000', question: 'A new one?', answer: 'Yes' })
  // 366 days in minutes, 527040, which is more than a year even in a leap year. The academic year
  // therefore ends one year later in the next reply.
  await advanceSchoolClock(366 * 24 * 60)
  await sync(['All'], 0)
  // Polls because the user record may be updated only after `sync` has resolved.
  await expect.poll(users).toMatchObject([{ MobileNo: '98765 00000', SecurityQuestion: 'A new one?', isUserActive: '1' }])
  const [user] = await users()
  expect(await decryptSenData([user?.SecurityAnswer ?? ''])).toEqual(['Yes'])
  await expect.poll(() => new Date(store.get('academicEndDate')).getFullYear()).toBe(earlierEnd.getFullYear() + 1)
  expect(store.get('ClassId')).toBe('chosen here')
})

test('photo and logo stay on the device until a later reply replaces them', async () => {
  await signIn('teacher', 'teacher')
  // Reads the paths from the store at each call, so after the refresh it checks the new files and
  // not the first ones.
  const pictures = () => Promise.all([store.get('userImagePath'), store.get('organizationLogoPath')].map(IsFileExists))
  const firstPhoto = store.get('userImagePath')
  expect(await pictures()).toEqual([true, true])
  await CallingLoginWebService()
  expect(await pictures()).toEqual([true, true])
  // The refresh saves the photo under a new path and removes the file it replaces.
  expect(await IsFileExists(firstPhoto)).toBe(false)
})

test("a partner app's teacher, who has no password, is not sent to the login page", async () => {
  store.set('UserID', 501)
  await fillTables({ UserDetails: [{ UserID: '501', IsERPLogin: 1 }] })
  await CallingLoginWebService()
  expect(messages()).toEqual([])
  expect(openPage).not.toHaveBeenCalled()
})

test('without a readable password it opens the sign-in page', async () => {
  // This text was not encrypted on the device, so it cannot be decrypted to sign in again
  // silently.
  store.set('Password', 'from another device')
  await expect(CallingLoginWebService()).rejects.toBeInstanceOf(ShownFailure)
  expect(messages()).toEqual(['Failed to fetch data. Please relogin...'])
  expect(openPage).toHaveBeenCalledExactlyOnceWith(['Login'])
})

test.each([
  ['accountDeactivated', 'Your account has been deactivated. Please contact your school administrator.'],
  ['passwordChanged', 'Your password has been changed. Please login with new password.'],
])('with %s it opens the sign-in page', async (fault, message) => {
  await signIn('teacher', 'teacher')
  await setSchoolFaults([{ fault }])
  await expect(CallingLoginWebService()).rejects.toBeInstanceOf(ShownFailure)
  expect(messages()).toEqual([message])
  // Logging out clears the name and password but keeps `UserID`, so that the device stays bound to
  // this teacher.
  expect([store.get('loginName'), store.get('Password'), store.get('UserID')]).toEqual(['', '', '501'])
  // The sign-in at the start has already opened a page, so only the last call counts.
  expect(openPage).toHaveBeenLastCalledWith(['Login'])
})
