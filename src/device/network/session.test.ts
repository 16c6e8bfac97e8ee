/*
 * Checks how requests get over an ended session, by setting faults at a simulated school and
 * counting the sign-ins among the spied requests. The session module and the transport keep their
 * state between tests, so the clock is moved on before each one.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { sql } from '../../base/sql/sql'
import { xml } from '../../base/wire/xml'
import { encryptSenData } from '../../plugin/encryption'
import { changeAtSchool, emptyDevice, setSchoolFaults } from '../../testing/device'
import { signInTeacher } from '../../testing/teacher'
import { waitUntil } from '../../testing/waits'
import { transaction } from '../database/client'
import { storedValue } from '../storage/storedValues'
import { allowNewSignIn } from './session'
import { callPlatformMethod, cancelRequests, sendOperation } from './transport'

/**
 * Taken before the spy is set, so that a mock can pass a request on without calling the spy again.
 */
const { fetch } = window
const fetchSpy = vi.spyOn(window, 'fetch')

const realNow = Date.now
let minutesLater = 0
vi.spyOn(Date, 'now').mockImplementation(() => realNow() + minutesLater * 60_000)

beforeEach(async () => {
  // Ends the pause of a service that has refused a new session in the test before.
  minutesLater++
  await emptyDevice()
  await signInTeacher()
  // Sign-ins made during the setup must not count.
  fetchSpy.mockClear()
})

afterEach(() => setSchoolFaults([]))

/**
 * Gives an empty text on success, else the error with the status.
 */
const ask = async () => (await sendOperation(xml`<SecureQuestions><SecureQuestion userid="501"/></SecureQuestions>`)).exception
const signIns = () => fetchSpy.mock.calls.filter(([, init]) => String(init?.body).includes('password='))

/**
 * Concerns this operation alone, so the sign-in itself still gets through.
 */
const SESSION_ENDED = { fault: 'serverError', status: 401, operation: 'SecureQuestions' }

test('a session that has ended is renewed once, and the requests go through', async () => {
  await setSchoolFaults([{ ...SESSION_ENDED, once: true }])
  expect(await ask()).toBe('')
  expect(signIns()).toHaveLength(1)
})

test('a session that ends soon after its beginning is renewed too, once for all that was sent in it', async () => {
  for (const count of [1, 2]) {
    await changeAtSchool('sessionEnd')
    // Another request renews the session before this one gets its answer.
    fetchSpy.mockImplementationOnce(async (...request) => {
      // The outer request already holds its 401 when the inner one renews the session. It then
      // sees a new session number and repeats without a sign-in, which makes one per round.
      const reply = await fetch(...request)
      expect(await ask()).toBe('')
      return reply
    })
    expect(await ask()).toBe('')
    expect(signIns()).toHaveLength(count)
  }
})

test('a service that refuses a new session too costs a sign-in now and then, not at each request', async () => {
  await setSchoolFaults([SESSION_ENDED])
  // The first request signs in, is refused again and starts the pause of 30 seconds; the second
  // falls within it. Both therefore report 403 instead of 401.
  expect([await ask(), await ask()]).toEqual(Array(2).fill('The server answered with status 403'))
  expect(signIns()).toHaveLength(1)
  minutesLater++
  await ask()
  expect(signIns()).toHaveLength(2)
  // The pause is kept per service, so another method can still renew the session.
  await changeAtSchool('sessionEnd')
  expect(await callPlatformMethod('GetServerDateTime')).toMatchObject({ responseCode: 200 })
})

test("a service that answers again is no longer left alone, as when two devices have ended each other's sessions", async () => {
  await setSchoolFaults([SESSION_ENDED])
  await ask()
  await setSchoolFaults([])
  // This answer ends the pause. Otherwise the session end that follows, well within 30 seconds,
  // would give a 403.
  expect(await ask()).toBe('')
  await changeAtSchool('sessionEnd')
  expect(await ask()).toBe('')
})

/** Lets the next request find the session ended, and holds the sign-in back that follows. */
function holdSignIn(): () => void {
  let signIn = () => {}
  const held = new Promise<void>(resolve => {
    signIn = resolve
  })
  // Releases the sign-in even if the test fails, since a pending renewal would hold up the tests
  // after it.
  onTestFinished(signIn)
  // The order counts: the first call is the request, the second its sign-in.
  fetchSpy.mockImplementationOnce(async () => new Response('', { status: 401 }))
  fetchSpy.mockImplementationOnce((...request) => held.then(() => fetch(...request)))
  return signIn
}

test('an older sign-in that hangs holds up nothing that the teacher starts, and does not speak for a newer password', async () => {
  const signIn = holdSignIn()
  const older = ask()
  await waitUntil(() => signIns().length)
  const [Password = ''] = await encryptSenData(['changed'])
  await transaction([sql`update UserDetails set Password = ${Password}`])
  await setSchoolFaults([{ fault: 'passwordChanged' }])
  await changeAtSchool('sessionEnd')
  // Without this, the next request would wait for the sign-in that is still held.
  allowNewSignIn()
  expect(await ask()).toBe('')

  // The old password is refused now, but the stored one differs from it, so the sign-in is
  // repeated with the new one and no event is stored.
  signIn()
  expect(await older).toBe('')
  expect(storedValue('accountEvent')).toBeUndefined()
})

test('a request can be cancelled while its session is renewed for all', async () => {
  const signIn = holdSignIn()
  const answer = callPlatformMethod('GetServerDateTime', [], 'key')
  await waitUntil(() => signIns().length)
  cancelRequests('key')
  await expect(answer).rejects.toThrow('Cancelled')

  signIn()
  await setSchoolFaults([{ ...SESSION_ENDED, once: true }])
  expect(await ask()).toBe('')
  // The sign-in begun for the cancelled request serves this one too; a second would make two.
  expect(signIns()).toHaveLength(1)
})

test.each([
  ['passwordChanged', 'syncLoginPasswordChanged'],
  ['accountDeactivated', 'syncLoginAuthFailed'],
])('a sign-in that is refused because of %s is kept for the teacher, and not tried again', async (fault, event) => {
  await setSchoolFaults([{ fault }, SESSION_ENDED])
  // The status stays 401, as 403 is given only after a sign-in that succeeded. The second request
  // finds the stored refusal and does not sign in.
  expect([await ask(), await ask()]).toEqual(Array(2).fill('The server answered with status 401'))
  expect(storedValue('accountEvent')).toBe(event)
  expect(signIns()).toHaveLength(1)
})

const reply = (text: string) => () => new Response(text)

test.each([
  ['status 401', () => new Response('', { status: 401 })],
  ['the page of a Wi-Fi', reply('<html><body>Please sign in</body></html>')],
  ['another status', reply('<Envelope><StatusCode>E005</StatusCode></Envelope>')],
])('a sign-in that is answered with %s is an outage, and tried again', async (_, answer) => {
  await setSchoolFaults([{ ...SESSION_ENDED, once: true }])
  // The first call passes through to meet the fault; the second is the sign-in and gets the answer
  // under test.
  fetchSpy.mockImplementationOnce(fetch).mockImplementationOnce(async () => answer())
  expect(await ask()).toBe('The server answered with status 401')
  expect(storedValue('accountEvent')).toBeUndefined()
  await setSchoolFaults([{ ...SESSION_ENDED, once: true }])
  expect(await ask()).toBe('')
})
