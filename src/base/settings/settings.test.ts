/*
 * Checks `loadSettings` by what `readSettings` gives afterwards, with `fetch` mocked so that each
 * test picks the body of the reply. A valid reply replaces the stored settings; a bad one leaves
 * them alone and rejects only when nothing is stored.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { startTestDevice } from '../../testing/device'
import { loadSettings, readSettings } from './settings'

const good = { serverName: 'new.school', serviceNamespace: 'urn:school/', serverPath: 'platform' }
const answer = (body: string, status = 200) => vi.spyOn(window, 'fetch').mockResolvedValue(new Response(body, { status }))

beforeEach(() => startTestDevice())
afterEach(() => vi.restoreAllMocks())

test('new settings apply', async () => {
  answer(JSON.stringify(good))
  await loadSettings()
  // `validated` adds the slash to "platform"; `platform` comes from `defaultSettings`, as the
  // reply lacks it.
  expect(readSettings()).toMatchObject({ ...good, serverPath: 'platform/', platform: 'android' })
})

test.each([
  ['a page of a hotel', '<html></html>', 'check your connection'],
  ['nothing', 'null', 'cannot be read'],
  ['no host', JSON.stringify({ ...good, serverName: '' }), '"serverName" is missing'],
  ['the host of the app', JSON.stringify({ ...good, serverName: location.host }), 'another host than the platform'],
  [
    'a support line without hours',
    JSON.stringify({ ...good, supportLines: [{ region: 'South', phone: '100' }] }),
    '"supportLines" is wrong',
  ],
  ['a switch in quotes', JSON.stringify({ ...good, isLiveClassRequired: 'false' }), '"isLiveClassRequired" is wrong'],
])('with %s for settings the last valid ones apply, and a first start fails with the reason', async (_, body, reason) => {
  const before = readSettings()
  answer(body)
  await loadSettings()
  expect(readSettings()).toEqual(before)

  // Without a stored copy, `loadSettings` passes the error on instead of logging it.
  localStorage.clear()
  // A response body can be read only once, so the second load needs a new one.
  answer(body)
  await expect(loadSettings()).rejects.toThrow(reason)
})

test('a path to the platform that the service worker cannot guard is refused', async () => {
  vi.spyOn(document, 'baseURI', 'get').mockReturnValue('https://app.school/teacher/')
  localStorage.clear()
  answer(JSON.stringify({ ...good, serverPath: '/platform' }))
  await expect(loadSettings()).rejects.toThrow('"serverPath" leads out')
})
