import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { xml } from '../../base/wire/xml'
import { emptyDevice, setSchoolFaults } from '../../testing/device'
import { signInTeacher } from '../../testing/teacher'
import { storedValue } from '../storage/storedValues'
import { sendOperation } from './transport'

const fetchSpy = vi.spyOn(window, 'fetch')

beforeEach(async () => {
  await emptyDevice()
  await signInTeacher()
  fetchSpy.mockClear()
})

afterEach(() => setSchoolFaults([]))

const ask = async () => (await sendOperation(xml`<SecureQuestions><SecureQuestion userid="501"/></SecureQuestions>`)).exception
const signIns = () => fetchSpy.mock.calls.filter(([, init]) => String(init?.body).includes('password='))

test('a session that has ended is renewed once, and the requests go through', async () => {
  const ended = { fault: 'serverError', status: 401, operation: 'SecureQuestions', once: true }
  await setSchoolFaults([ended])
  expect(await ask()).toBe('')
  expect(signIns()).toHaveLength(1)
})

test('a refused sign-in counts as a changed password, and is not tried again', async () => {
  await setSchoolFaults([{ fault: 'passwordChanged' }, { fault: 'serverError', status: 401, operation: 'SecureQuestions' }])
  expect([await ask(), await ask()]).toEqual(Array(2).fill('The server answered with status 401'))
  expect(storedValue('accountEvent')).toBe('syncLoginPasswordChanged')
  expect(signIns()).toHaveLength(1)
})
