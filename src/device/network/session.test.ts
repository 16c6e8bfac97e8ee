import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { xml } from '../../base/wire/xml'
import { emptyDevice, setSchoolFaults } from '../../testing/device'
import { signInTeacher } from '../../testing/teacher'
import { waitUntil } from '../../testing/waits'
import { storedValue } from '../storage/storedValues'
import { callPlatformMethod, cancelRequests, sendOperation } from './transport'

const { fetch } = window
const fetchSpy = vi.spyOn(window, 'fetch')

const realNow = Date.now
let minutesLater = 0
vi.spyOn(Date, 'now').mockImplementation(() => realNow() + minutesLater * 60_000)

beforeEach(async () => {
  // Lets the session of the test before grow old.
  minutesLater++
  await emptyDevice()
  await signInTeacher()
  fetchSpy.mockClear()
})

afterEach(() => setSchoolFaults([]))

const ask = async () => (await sendOperation(xml`<SecureQuestions><SecureQuestion userid="501"/></SecureQuestions>`)).exception
const signIns = () => fetchSpy.mock.calls.filter(([, init]) => String(init?.body).includes('password='))

const SESSION_ENDED = { fault: 'serverError', status: 401, operation: 'SecureQuestions' }

test('a session that has ended is renewed once, and the requests go through', async () => {
  await setSchoolFaults([{ ...SESSION_ENDED, once: true }])
  expect(await ask()).toBe('')
  expect(signIns()).toHaveLength(1)
})

test('a service that refuses a new session too costs a sign-in now and then, not at each request', async () => {
  await setSchoolFaults([SESSION_ENDED])
  expect([await ask(), await ask()]).toEqual(Array(2).fill('The server answered with status 403'))
  expect(signIns()).toHaveLength(1)
  minutesLater++
  await ask()
  expect(signIns()).toHaveLength(2)
})

test('a request can be cancelled while its session is renewed for all', async () => {
  let signIn = () => {}
  const held = new Promise<void>(resolve => {
    signIn = resolve
  })
  onTestFinished(signIn)
  fetchSpy.mockImplementationOnce(async () => new Response('', { status: 401 }))
  fetchSpy.mockImplementationOnce((...request) => held.then(() => fetch(...request)))
  const answer = callPlatformMethod('GetServerDateTime', [], 'key')
  await waitUntil(() => signIns().length)
  cancelRequests('key')
  await expect(answer).rejects.toThrow('Cancelled')

  signIn()
  await setSchoolFaults([{ ...SESSION_ENDED, once: true }])
  expect(await ask()).toBe('')
  expect(signIns()).toHaveLength(1)
})

test.each([
  ['passwordChanged', 'syncLoginPasswordChanged'],
  ['accountDeactivated', 'syncLoginAuthFailed'],
])('a sign-in that is refused because of %s is kept for the teacher, and not tried again', async (fault, event) => {
  await setSchoolFaults([{ fault }, SESSION_ENDED])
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
  fetchSpy.mockImplementationOnce(fetch).mockImplementationOnce(async () => answer())
  expect(await ask()).toBe('The server answered with status 401')
  expect(storedValue('accountEvent')).toBeUndefined()
  await setSchoolFaults([{ ...SESSION_ENDED, once: true }])
  expect(await ask()).toBe('')
})
