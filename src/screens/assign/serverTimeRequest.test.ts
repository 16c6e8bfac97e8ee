/*
 * Opens each of three pages and checks that its calls to `fetch` include exactly one with a
 * `SOAPAction` header, the older request for the server time.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { open, resetDevice } from '../../testing/screen'

const fetched = vi.spyOn(window, 'fetch')

const olderActions = () => fetched.mock.calls.flatMap(([, init]) => new Headers(init?.headers).get('SOAPAction') ?? [])

beforeEach(resetDevice)

test.each(['Adduser', 'ManageAddUser', 'ManageTest'] as const)('%s opens with the older request for the server time', async name => {
  await open(name)
  await expect.poll(olderActions).toEqual(['https://demo.school/services/GET_SERVER_TIME'])
})
