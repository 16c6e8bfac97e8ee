/*
 * Drives the password page in a browser against a simulated school, and checks what the teacher
 * reads, what is sent and what the device stores. Before each test, school and device agree on one
 * teacher, so a later difference stems from the test itself. Lost, doubled and refused replies are
 * produced by school faults or by replacing fetch for a single request. The last tests call the
 * code check and the channel functions directly, without the page.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { ShownFailure } from '../../../base/failure'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { SERVER_ERROR } from '../../../base/text/messages'
import { selectRecords } from '../../../database/access'
import { storeValue } from '../../../device/storage/storedValues'
import { decryptSenData, encryptSenData } from '../../../plugin/encryption'
import { getAccountEvent, refreshTeacherRecord } from '../../../plugin/synchronisation'
import { changeAtSchool, setSchoolFaults, toasts } from '../../../testing/device'
import {
  alerts,
  expectOpened,
  field,
  open,
  resetDevice,
  requests as sentRequests,
  setKeys,
  startOpening,
  tap,
} from '../../../testing/screen'
import { holdRequest } from '../../../testing/stubbedReplies'
import { signInTeacher } from '../../../testing/teacher'
import { channelsOf, noChannelText } from './channels'
import { validateUserOTP } from './identity'

const question = 'In which town did you learn to ride a bicycle?'

// The reset has to come first, since it would wipe the rest. The school gets the answer in plain
// text, while the device's record and keys hold encrypted values.
beforeEach(async () => {
  await resetDevice()
  const [Password = '', SecurityAnswer = ''] = await encryptSenData(['teacher', 'Mysuru'])
  await changeAtSchool('teacher', { question, answer: 'Mysuru' })
  await signInTeacher('teacher', '501', { SecurityAnswer, SecurityQuestion: question })
  const keys = { UserID: 501, loginName: 'teacher', Password, SecurityQuestion: question }
  setKeys(keys)
})

/**
 * BackPage selects the form: Profile leads to the ordinary change, Login to the first change, the
 * security setting or the reset.
 */
const visit = (keys: { BackPage: string; allowPasswordChange?: string; isForgotPasswordClicked?: string }) =>
  open('PasswordChange', { keys })

/**
 * Compares the whole list of alerts, so an unexpected additional one fails the test too. Polling
 * is needed because alerts appear some time after the tap.
 */
const reads = (...messages: string[]) => expect.poll(alerts).toEqual(messages)
/**
 * Loading the security questions is left out, so that what remains concerns the account itself.
 */
const requests = () => sentRequests().filter(text => !text.includes('SecureQuestions'))

async function choosesPassword(password: string, confirmed = password): Promise<void> {
  await field('New Password').fill(password)
  await field('Confirm Password').fill(confirmed)
  await tap('Update')
}

/** Reads the secrets that the device has stored for its teacher. */
async function secrets() {
  // The question is returned as stored, without decoding, which is why an apostrophe appears as
  // &#39; in the expectations below.
  const [row] = await selectRecords<{ Password: string; SecurityAnswer: string; SecurityQuestion: string }>(
    sql`select Password, SecurityAnswer, SecurityQuestion from UserDetails where UserID = 501`,
  )
  // The password is kept twice, in the record and in the store. Both copies are decrypted here so
  // that tests can tell when only one was updated.
  const [password, answer, key] = await decryptSenData([row?.Password ?? '', row?.SecurityAnswer ?? '', store.get('Password')])
  return { password, answer, key, question: row?.SecurityQuestion }
}

// Some rows break several rules at once and so fix the order of the checks: "teacher" with
// "monsoon" is reported as the current password, not as a mismatch. "Monsoon" shows that letter
// case counts.
test.each([
  ['', '', 'New Password and Confirm password cannot be blank'],
  ['', 'monsoon', 'New Password cannot be blank'],
  ['rains', '', 'Password should have at least 6 characters'],
  ['monsoon', '', 'Confirm Password cannot be blank'],
  ['monsoon', 'rains', 'Password should have at least 6 characters'],
  ['teacher', 'monsoon', 'New password should not be same as Current password'],
  ['monsoon', 'Monsoon', 'The New password and Confirm password fields do not match'],
])('refuses the new password "%s", confirmed as "%s"', async (password, confirmed, message) => {
  await visit({ BackPage: 'Profile' })
  await choosesPassword(password, confirmed)
  await reads(message)
  // The checks have to stop the change before anything is sent.
  expect(requests()).toEqual([])
})

test('a refused change leaves the old password in force, an accepted one replaces it everywhere', async () => {
  await visit({ BackPage: 'Profile' })
  // The current password is filled in from the device, so there must be no button that reveals it
  // to whoever holds the device.
  expect(page.getByRole('button', { name: 'Show current password' }).elements()).toEqual([])
  await setSchoolFaults([{ fault: 'passwordChanged' }])
  // Quotes, angle brackets and an ampersand would break the request's XML if they were not
  // escaped.
  await choosesPassword(`<"rain" & 'sun'>`)
  await reads('Password not changed,please try again later')
  expect(await secrets()).toMatchObject({ password: 'teacher', key: 'teacher' })

  await setSchoolFaults([])
  // Stands for a silent synchronisation that met the new password too early. The successful change
  // has to clear this event.
  storeValue('accountEvent', 'syncLoginPasswordChanged')
  // The new password is still in its fields. The current one is blank after the refusal, so the
  // page falls back on the stored "teacher".
  await tap('Update')
  await expectOpened('Profile')
  expect(await getAccountEvent()).toBeUndefined()
  expect(await secrets()).toEqual({ password: `<"rain" & 'sun'>`, key: `<"rain" & 'sun'>`, answer: 'Mysuru', question })
  // The new password must not lie in localStorage as plain text.
  expect(JSON.stringify(localStorage)).not.toContain('rain')
})

test('a change of the password keeps a security question that was changed elsewhere', async () => {
  await visit({ BackPage: 'Profile' })
  // Happens after the page has read the device's record, so only a fresh look at the school's
  // record can find the newer question.
  await changeAtSchool('teacher', { question: "What was your first teacher's name?", answer: "Ms. D'Costa" })
  await choosesPassword('monsoon')
  await expectOpened('Profile')
  const newer = { password: 'monsoon', answer: 'Ms. D&#39;Costa', question: 'What was your first teacher&#39;s name?' }
  expect(await secrets()).toMatchObject(newer)
  // A further refresh must leave the same text, so the apostrophes may not be encoded a second
  // time.
  expect(await refreshTeacherRecord()).toBe('S001')
  expect(await secrets()).toMatchObject(newer)
})

test('after a lost reply, the teacher is asked for the current password', async () => {
  await visit({ BackPage: 'Profile' })
  await setSchoolFaults([{ fault: 'passwordChanged' }])
  await choosesPassword('monsoon')
  await reads('Password not changed,please try again later')
  // Under this fault the school accepts "changed" as the present password. What is typed here
  // takes precedence over the outdated password on the device.
  await field('Current Password').fill('changed')
  await tap('Update')
  await expectOpened('Profile')
  expect(await secrets()).toMatchObject({ password: 'monsoon', key: 'monsoon' })
})

test('a change that the school made without an answer succeeds at the second try', async () => {
  await visit({ BackPage: 'Profile' })
  const { fetch } = window
  // The real fetch finishes first, so the school has made the change before the error is thrown.
  // Restoring the spy lets all later requests through, including those of the second try.
  const line = vi.spyOn(window, 'fetch').mockImplementation(async (...request) => {
    const answer = await fetch(...request)
    if (!String(request[1]?.body).includes('changePassword')) return answer
    line.mockRestore()
    throw new TypeError('The line broke')
  })
  await choosesPassword('monsoon')
  await reads('No network connection please try again later')
  await tap('Update')
  await expectOpened('Profile')
  // The first alert is the network failure, already checked above. Just one success message may
  // follow it.
  expect(alerts().slice(1)).toEqual(['Password changed successfully'])
  expect(await secrets()).toEqual({ password: 'monsoon', key: 'monsoon', answer: 'Mysuru', question })
})

test('a change that the school made at an earlier visit to the page, without an answer, succeeds too', async () => {
  await visit({ BackPage: 'Profile' })
  // Makes the device's password outdated while the one about to be typed is already in force, as
  // after a change whose answer was lost.
  await setSchoolFaults([{ fault: 'passwordChanged' }])
  await choosesPassword('changed')
  await reads('Password changed successfully')
  expect(await secrets()).toEqual({ password: 'changed', key: 'changed', answer: 'Mysuru', question })
})

/**
 * Answers in the school's place without passing the request on, so the old password stays in
 * force.
 */
const refusal = async () => new Response('<Envelope><StatusCode>E005</StatusCode></Envelope>')

/** What browsers do if the connection closes before the answer. */
async function sendTwice(...request: Parameters<typeof fetch>): Promise<Response> {
  // This request makes the change. The second then carries an old password that no longer applies,
  // and its refusal is what the page gets to see.
  await fetch(...request)
  return fetch(...request)
}

// The old password is tried first in both rows. Sent twice, "teacher" fails and "rainbow" works,
// so the change is reported as made. Refused, "teacher" still works, so "rainbow" is not tried at
// all.
test.each([
  ['sent twice', sendTwice, 'Password changed successfully', ['teacher', 'rainbow']],
  ['refused', refusal, 'Password not changed,please try again later', ['teacher']],
])('a change that is %s is reported as it is, without a sign-in that has to fail', async (_, send, message, triedPasswords) => {
  await visit({ BackPage: 'Profile' })
  const { fetch } = window
  const line = vi.spyOn(window, 'fetch').mockImplementation((...request) => {
    if (!String(request[1]?.body).includes('changePassword')) return fetch(...request)
    line.mockRestore()
    return send(...request)
  })
  await choosesPassword('rainbow')
  await reads(message)
  // The pattern is case-sensitive, so it skips the Password and OldPassword attributes of the
  // change request and collects only the sign-in attempts.
  expect(requests().flatMap(text => / password="(.*?)"/.exec(text)?.[1] ?? [])).toEqual(triedPasswords)
})

// Letter case is ignored but blanks are not: "FALSE" hides the password fields, while "false "
// with its trailing blank still shows them.
test.each([
  ['FALSE', 'Security setting', []],
  ['false ', 'Change Password', ['New Password']],
  ['', 'Change Password', ['New Password']],
])('before the work begins, with allowPasswordChange "%s"', async (allowPasswordChange, title, passwords) => {
  await visit({ BackPage: 'Login', allowPasswordChange })
  await expect.element(page.getByRole('heading', { name: title })).toBeVisible()
  expect(field('New Password').elements()).toHaveLength(passwords.length)
  // Three characters are one too few. The new password is blank as well, yet the answer is
  // reported, because the security checks come first.
  await field('Security answer').fill('Goa')
  await tap('Update')
  await reads('Security answer should have at least 4 characters')
  await tap('Cancel')
  await expectOpened('Login')
  // Opening the page set this key to true, and cancelling has to take that back. The store returns
  // it as text.
  expect(store.get('isFirstTimeLogIn')).toBe('false')
})

// The form has to be drawn before the questions arrive, or there would be no Cancel to tap. Their
// late answer is released after the page was left.
test('the first change can be cancelled while the security questions hang', async () => {
  const release = holdRequest('SecureQuestions')
  await startOpening('PasswordChange', { keys: { BackPage: 'Login' } })
  await tap('Cancel')
  await expectOpened('Login')
  release()
})

test('the security setting keeps the password', async () => {
  await visit({ BackPage: 'Login', allowPasswordChange: 'false' })
  // The apostrophe is removed while typing, with a message, so "Goa 1" is what gets stored.
  await field('Security answer').fill("Go'a 1")
  await reads('Special characters other than . , - _ are not allowed in Security answer')
  await tap('Update')
  await expectOpened('DownloadPreloadedContents')
  expect(await secrets()).toEqual({ password: 'teacher', key: 'teacher', answer: 'Goa 1', question })
})

test("resetting a colleague's password leaves the teacher of this device unchanged", async () => {
  const identity = async () => ({
    rows: await selectRecords(sql`select * from UserDetails`),
    keys: (['UserID', 'loginName', 'Password', 'SecurityQuestion'] as const).map(store.get),
  })
  // Taken before the reset, to prove that neither the record nor the keys of the device's own
  // teacher change.
  const before = await identity()
  await visit({ BackPage: 'Login', isForgotPasswordClicked: 'true' })
  // Without a user name the choice is rejected: the focus moves to the empty field and the radio
  // button is unchecked again.
  await page.getByLabelText('Reset password using security question').click()
  await expect.element(field('User name')).toHaveFocus()
  await expect.element(page.getByLabelText('Reset password using security question')).not.toBeChecked()

  // The blanks and the capital letter check that the name is trimmed and lower-cased before it is
  // sent.
  await field('User name').fill(' Colleague ')
  await page.getByLabelText('Reset password using security question').click()
  // Question and answer in Devanagari have to reach the school in a form that it can match,
  // although the texts are converted to ASCII on the way.
  await page.getByRole('combobox').selectOptions('आपका पसंदीदा त्योहार कौन सा है?')
  await field('Security answer').fill('होली')
  await tap('Continue')
  await choosesPassword('monsoon')
  await expectOpened('Login')
  expect(alerts()).toEqual(['Password changed successfully. Please re-login with updated password'])
  expect(await identity()).toEqual(before)
})

/**
 * Gives each import its own address, so the module is evaluated anew and no state of an earlier
 * reset remains.
 */
let visits = 0

const UNKNOWN_USER = 'Please enter valid User name or Contact school admin to retrieve your User name'

// An unknown name and a deactivated account get the same message. Without a chosen way, the
// teacher is asked for one first.
test.each([
  ['teacher', '', [], 'Select any option'],
  ['nobody', 'Reset password using OTP', [], UNKNOWN_USER],
  ['teacher', 'Reset password using OTP', [{ fault: 'accountDeactivated' }], UNKNOWN_USER],
])('sends no code to "%s" by "%s" with %o', async (loginName, way, faults, message) => {
  document.body.innerHTML = '<main id="mainpage"></main>'
  const { showForgotten } = await import(/* @vite-ignore */ `./forgotten.ts?visit=${visits++}`)
  showForgotten()
  await setSchoolFaults(faults)
  await field('User name').fill(loginName)
  if (way) await page.getByLabelText(way).click()
  await tap('Continue')
  await reads(message)
  await expect.element(field('User name')).toBeVisible()
})

// Status S001 alone is not enough, since the data inside has its own status code. Bad data leads
// to an alert, a failed request to a toast.
test.each([
  ['S001', '{"statusCode":"O002"}', ['Invalid OTP'], []],
  ['S001', 'no JSON', [SERVER_ERROR], []],
  ['E001', '', [], [SERVER_ERROR]],
])('a code is not accepted with status %s and the data %j', async (status, data, expectedAlerts, expectedToasts) => {
  const response = `<R><StatusCode>${status}</StatusCode><ResponseData>${data}</ResponseData></R>`
  vi.spyOn(window, 'fetch').mockResolvedValueOnce(new Response(response))
  // A ShownFailure tells callers that the teacher has already seen a message.
  await expect(validateUserOTP('teacher', '501', '123456')).rejects.toBeInstanceOf(ShownFailure)
  expect([alerts(), toasts()]).toEqual([expectedAlerts, expectedToasts])
})

test.each([
  ['both', { email: 'meera@demo.school', phoneNumber: '9800000501', isSMSEnabled: 'TRUE' }, ['m***a@demo.school', '98*****501']],
  ['no text messages', { email: 'm@x@demo.school', phoneNumber: '9800000501', isSMSEnabled: 'false' }, ['m*x@demo.school']],
  ['short ones', { email: 'al@demo.school', phoneNumber: '98000', isSMSEnabled: true }, ['al@demo.school', '98***']],
  ['no phone number', { email: 'al@demo.school', phoneNumber: null, isSMSEnabled: 'true' }, ['al@demo.school']],
  ['no e-mail address', { email: null, phoneNumber: '98000', isSMSEnabled: 'true' }, ['98***']],
  ['blank ones', { email: ' ', phoneNumber: '', isSMSEnabled: 'true' }, []],
])('the school can send a code to hidden addresses: %s', (_, status, shown) => {
  expect(channelsOf({ userId: 1, ...status }).map(channel => channel.shown)).toEqual(shown)
})

// A missing flag counts as no text messages, and the message then mentions e-mail only.
test.each([
  ['true', 'No Email ID/Mobile number registered for the user'],
  [undefined, 'No Email id registered for this user'],
])('tells that the school can send no code, text messages: %s', (isSMSEnabled, message) => {
  expect(noChannelText({ userId: 1, isSMSEnabled })).toBe(message)
})
