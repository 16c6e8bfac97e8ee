/*
 * Puts launch values into the test page's own URL and reads them back through the plugin
 * functions, each of which takes its value out of the address.
 */
import { afterEach, beforeAll, expect, test } from 'vitest'
import { getAssetId, getTokenID } from '../../plugin/launchValues'
import { startTestDevice } from '../../testing/device'

const { href } = location

beforeAll(() => startTestDevice())
afterEach(() => history.replaceState(null, '', href))

test("returns a partner app's token only once", async () => {
  // `%2B` and `%26` decode to `+` and `&`, so this `&` belongs to the token.
  history.replaceState(null, '', '#token=a%2Bb%26c&organisation=VII')
  expect(await getTokenID()).toBe('a+b&c~VII')
  expect(location.href).toBe(href)
  await expect(getTokenID()).rejects.toThrow('No other app')
})

test('hands over the code of a scanned resource; without one there is nothing to open', async () => {
  history.replaceState(null, '', `${location.search || '?'}&resource=R-17`)
  expect(await getAssetId()).toBe('R-17')
  expect(await getAssetId()).toBe('')
})
