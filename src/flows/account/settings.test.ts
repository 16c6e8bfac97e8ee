/*
 * Tests how the application settings, the terms and the security questions get from the school's
 * replies into the store and the database. Some tests replace a single `fetch` with a prepared
 * reply, while others let the simulated school answer and switch its faults on. Each test begins
 * with an emptied device and teacher 501, and the faults are cleared after each.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { selectRecords } from '../../database/access'
import { services } from '../../device/services'
import { emptyDevice, fillTables, setSchoolFaults } from '../../testing/device'
import { waitUntil } from '../../testing/waits'
import {
  checkAndGetTermsAndConditions,
  checkIsAppSettings,
  fetchSecurityQuestions,
  getApplicationSettings,
  requireApplicationSettings,
} from './settings'

const send = vi.spyOn(services.WS1, 'WS1')
const alert = vi.spyOn(services.Dialogs, 'alert')

beforeEach(async () => {
  await emptyDevice()
  store.set('UserID', 501)
  send.mockClear()
  alert.mockReset().mockResolvedValue()
})

afterEach(() => setSchoolFaults([]))

const replyWith = (settings: string) => new Response(`<R><StatusCode>S001</StatusCode><ResponseData>${settings}</ResponseData></R>`)
const answerWith = (settings: string) => vi.spyOn(window, 'fetch').mockResolvedValueOnce(replyWith(settings))

const setting = (attributes = '') => `<ApplicationSettings><ApplicationSetting ${attributes}/></ApplicationSettings>`

/**
 * What the store holds after a reply whose setting has no attributes. Each case below lists only
 * its differences from this.
 */
const absent = {
  isTermsAndConditionsAcceptRequired: '0',
  avialableMobileAppVersionCode: '1',
  isMobileAppUpdateMandatory: '1',
  isFirstTimePasswordChangeRequired: '0',
  isPreLoadedAssetsRequired: '0',
  isApplicationUsageTrackingRequired: '0',
}

// In the version case, parsing the XML turns `&amp;quot;` into `&quot;`, and a second decoding
// gives the plain quotation mark. The usage flag becomes '1' for "True" but stays '0' for "true".
test.each([
  ['nothing is said', '', {}],
  ['the terms are to be accepted', 'isTermsAndConditionsFeatureRequired="1"', { isTermsAndConditionsAcceptRequired: '1' }],
  [
    'the version is escaped twice',
    'mobileAppVersionCode="{&amp;quot;android&amp;quot;:&amp;quot;64&amp;quot;}"',
    { avialableMobileAppVersionCode: '{"android":"64"}' },
  ],
  ['the use is counted', 'isApplicationUsageTrackingRequired="True"', { isApplicationUsageTrackingRequired: '1' }],
  ['the use is counted in small letters', 'isApplicationUsageTrackingRequired="true"', {}],
])('the settings when %s', async (_, attributes, stored) => {
  answerWith(setting(attributes))
  await getApplicationSettings(true)
  expect(localStorage).toMatchObject({ ...absent, ...stored })
  expect(await checkIsAppSettings()).toBe(true)
})

test('a sign-in that has no settings waits for the request of the start, and makes no second one', async () => {
  let answer = (_: Response) => {}
  const late = new Promise<Response>(resolve => {
    answer = resolve
  })
  // The spy on `fetch` is shared with earlier tests, so its calls are cleared before this test
  // counts them.
  const request = vi.spyOn(window, 'fetch').mockClear().mockReturnValueOnce(late)
  const refresh = vi.spyOn(services.ApplicationSettings, 'refresh').mockClear()
  void getApplicationSettings(false)
  const signIn = requireApplicationSettings()
  // Both callers must have reached the refresh before the reply arrives. Otherwise the sign-in
  // might start after the settings were stored, and the test would not show that they share one
  // request.
  await waitUntil(() => refresh.mock.calls.length === 2)
  answer(replyWith(setting('isTermsAndConditionsFeatureRequired="1"')))
  await signIn
  expect(store.get('isTermsAndConditionsAcceptRequired')).toBe('1')
  expect(request).toHaveBeenCalledOnce()
})

test('an answer without settings, or none, keeps the previous settings', async () => {
  answerWith(setting('isPreLoadedAssetsRequired="1"'))
  await getApplicationSettings(false)
  answerWith('<ApplicationSettings/>')
  await getApplicationSettings(false)
  // The third attempt gets no reply at all. As none of the three is mandatory, no alert may
  // appear.
  await setSchoolFaults([{ fault: 'offline' }])
  await getApplicationSettings(false)
  expect(store.get('isPreLoadedAssetsRequired')).toBe('1')
  expect(await selectRecords(sql`select isPreLoadedAssetsRequired from ApplicationSettings`)).toEqual([{ isPreLoadedAssetsRequired: 1 }])
  expect(alert).not.toHaveBeenCalled()
})

test('learns from the school whether the terms are accepted, and where they are', async () => {
  // The row starts with 0, so the 1 expected below can only come from the school's reply.
  await fillTables({ UserDetails: [{ UserID: '502', IsTermsAndConditionsAccepted: 0 }] })
  store.set('UserID', 502)
  await checkAndGetTermsAndConditions()
  expect(store.get('termsAndConditionsText')).toBe('https://demo.school/terms.html')
  expect(await selectRecords(sql`select IsTermsAndConditionsAccepted as accepted from UserDetails`)).toEqual([{ accepted: 1 }])
  await setSchoolFaults([{ fault: 'offline' }])
  await expect(checkAndGetTermsAndConditions()).rejects.toThrow('Failed to fetch data - E005')
})

test('fetches the security questions until they are there', async () => {
  await setSchoolFaults([{ fault: 'offline', once: true }])
  // Three passes: the first fails offline, the second fetches and stores the questions, and the
  // third finds them and sends nothing. That makes two requests.
  for (const _ of 'abc') await fetchSecurityQuestions()
  expect(send).toHaveBeenCalledTimes(2)
  const questions = await selectRecords<{ text: string }>(sql`select SecurityQuestion as text from SecurityQuestions`)
  expect(questions.map(({ text }) => text)).toContain('What was your first teacher&#39;s name?')
})
