/*
 * Sends four reports in a row through a mocked `fetch`. They share the device's log folder, so
 * each step builds on the files that the one before has left.
 */
import { afterEach, beforeAll, expect, test, vi } from 'vitest'
import { getErrorLogInfoDetails } from '../../plugin/errorLog'
import { startTestDevice } from '../../testing/device'

beforeAll(() => startTestDevice())
afterEach(() => vi.restoreAllMocks())

const reply = (statusCode: string) => new Response(`<reply><StatusCode>${statusCode}</StatusCode></reply>`)

test('a log that the school did not take goes along with the next report, and never again', async () => {
  const send = vi.spyOn(window, 'fetch')
  const sent = () => String(send.mock.lastCall?.[1]?.body)

  // The log is stored before the request starts, so it outlasts the failure.
  send.mockRejectedValueOnce(new TypeError('offline'))
  await expect(getErrorLogInfoDetails('first <log>')).rejects.toThrow('No network connection')
  send.mockResolvedValueOnce(reply('E001'))
  await expect(getErrorLogInfoDetails('second log')).rejects.toThrow('E001')

  // A body can be read only once, so each call gets a new response.
  send.mockImplementation(async () => reply('S001'))
  await getErrorLogInfoDetails('third log')
  for (const log of ['first &lt;log&gt;', 'second log', 'third log']) expect(sent()).toContain(log)
  await getErrorLogInfoDetails('fourth log')
  expect(sent()).toContain('fourth log')
  expect(sent()).not.toContain('third log')
})
