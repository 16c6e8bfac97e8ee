/*
 * Follows a sign-in that starts in a partner app. `teacherOfPartner` exchanges the token for a
 * user id, and `signInTeacherOfPartner` then fetches that teacher's record without a password and
 * opens the next page. The tests keep this order, except for one that passes an id alone and
 * expects a refusal. Alerts, page changes and closing the app are spies, while the replies come
 * from the simulated school.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ShownFailure } from '../../base/failure'
import type { Row } from '../../base/schema/schema'
import { storeConfiguration } from '../../base/settings/configuration'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { selectRecords } from '../../database/access'
import { services } from '../../device/services'
import { emptyDevice, fillTables, setSchoolFaults } from '../../testing/device'
import { partnerHandOver } from '../../testing/partner'
import { signInTeacherOfPartner, teacherOfPartner } from './partnerToken'
import { signIn } from './signIn'

const openPage = vi.spyOn(services.App, 'open')
const closeApp = vi.spyOn(services.App, 'exit')
const alert = vi.spyOn(services.Dialogs, 'alert')
const getTokenID = vi.spyOn(services.Downloader, 'getTokenID')

beforeEach(async () => {
  await emptyDevice()
  storeConfiguration()
  // With this row on the device, the sign-in need not fetch the settings. One test below deletes
  // it to cover the fetch.
  await fillTables({ ApplicationSettings: [{ isMobileAppUpdateMandatory: 0 }] })
  for (const call of [openPage, closeApp, alert]) call.mockReset().mockResolvedValue()
  getTokenID.mockReset()
})

afterEach(() => setSchoolFaults([]))

/**
 * An alert call has a single argument, a list that begins with the message, hence the nested
 * pattern.
 */
const messages = () => alert.mock.calls.map(([[message]]) => message)

test('an ordinary start asks nothing of the school', async () => {
  // The rejection counts as "no token", and the function returns before it checks the network or
  // sends a request.
  getTokenID.mockRejectedValue(new Error('No other app opened this one.'))
  const send = vi.spyOn(services.WS1, 'WS1')
  expect(await teacherOfPartner()).toBeUndefined()
  expect(send).not.toHaveBeenCalled()
})

const REFUSED = 'Invalid request. Please re-launch the application.'

// A hand-over is the token and the organisation, joined by a tilde. Only the reply code E001 leads
// to the request to register; other failures of the exchange show the general refusal. In the last
// case the school accepts the token, but the id differs from the stored 502.
test.each<[string, string, () => unknown, string]>([
  ['the partner vouches for nobody', 'token-of-nobody~DEMO', () => {}, 'Please register to Brisel Velmonta Platform.'],
  ['the organisation is another one', 'token-of-teacher~OTHER', () => {}, REFUSED],
  [
    'there is no network',
    partnerHandOver(),
    () => vi.spyOn(Navigator.prototype, 'onLine', 'get').mockReturnValueOnce(false),
    'No network connection please try again later',
  ],
  ['the school does not answer', partnerHandOver(), () => setSchoolFaults([{ fault: 'serverError' }]), REFUSED],
  ['the device serves another teacher', partnerHandOver(), () => store.set('UserID', 502), 'Multiple User login not supported.'],
])('closes when %s', async (_, handOver, prepare, message) => {
  getTokenID.mockResolvedValue(handOver)
  await prepare()
  // The alert and the closing are awaited before the error is thrown, so both spies can be checked
  // as soon as the rejection arrives.
  await expect(teacherOfPartner()).rejects.toBeInstanceOf(ShownFailure)
  expect(messages()).toEqual([message])
  expect(closeApp).toHaveBeenCalledOnce()
})

test.each([
  ['teacher', '501', 'DownloadPreloadedContents'],
  ['newcomer', '503', 'TermsCondition'],
])('signs in %s without a password, and never asks for a new one', async (name, id, page) => {
  // Both requirements are switched on, so the password change would open here if a partner sign-in
  // did not skip it.
  for (const key of ['isTermsAndConditionsAcceptRequired', 'isFirstTimePasswordChangeRequired'] as const) store.set(key, 1)
  getTokenID.mockResolvedValue(partnerHandOver(name))
  const partnerUserId = await teacherOfPartner()
  expect(partnerUserId).toBe(id)
  await signInTeacherOfPartner(id)
  expect(openPage).toHaveBeenCalledExactlyOnceWith([page])
  expect(await users()).toMatchObject([{ UserID: id, IsERPLogin: 1 }])
})

test('without settings on the device, the sign-in fetches them, and closes when they do not come', async () => {
  await selectRecords(sql`delete from ApplicationSettings`)
  getTokenID.mockResolvedValue(partnerHandOver('newcomer'))
  await teacherOfPartner()
  // The fault hits one fetch of the settings only. The second sign-in below therefore succeeds,
  // without a new exchange of the token.
  await setSchoolFaults([{ fault: 'serverError', operation: 'getApplicationSettings', once: true }])
  await expect(signInTeacherOfPartner('503')).rejects.toThrow('Failed to fetch data - E004')
  expect(closeApp).toHaveBeenCalledOnce()
  // The settings come before the teacher's record is requested, so a failure there leaves no user
  // behind.
  expect(await users()).toEqual([])
  await signInTeacherOfPartner('503')
  expect(openPage).toHaveBeenCalledExactlyOnceWith(['TermsCondition'])
})

test('nobody gets in by an id alone', async () => {
  // No token was exchanged before this call. Whatever goes wrong while the record is fetched or
  // read is shown as the general refusal.
  await expect(signInTeacherOfPartner('502')).rejects.toBeInstanceOf(ShownFailure)
  expect(messages()).toEqual([REFUSED])
  expect(closeApp).toHaveBeenCalledOnce()
  expect(await users()).toEqual([])
})

test('closes when the school does not say whether the terms are accepted', async () => {
  store.set('isTermsAndConditionsAcceptRequired', 1)
  getTokenID.mockResolvedValue(partnerHandOver())
  await teacherOfPartner()
  await setSchoolFaults([{ fault: 'serverError', operation: 'termsAndConditions' }])
  await expect(signInTeacherOfPartner('501')).rejects.toBeInstanceOf(ShownFailure)
  // The failure arises after the record was read. It is passed on as it is once the app has
  // closed, so the general refusal does not follow as a second alert.
  expect(messages()).toEqual(['Failed to fetch data - E005'])
  expect(closeApp).toHaveBeenCalledOnce()
  expect(openPage).not.toHaveBeenCalled()
})

test('a teacher who later signs in with a password no longer needs the partner app', async () => {
  getTokenID.mockResolvedValue(partnerHandOver())
  await teacherOfPartner()
  await signInTeacherOfPartner('501')
  await signIn('teacher', 'teacher')
  // The list must hold exactly one row: the password sign-in changes the teacher's existing record
  // and takes the partner mark off it.
  expect(await users()).toMatchObject([{ IsERPLogin: 0 }])
})

const users = () => selectRecords<Row<'UserDetails'>>(sql`select * from UserDetails`)
