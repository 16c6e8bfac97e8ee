/*
 * Checks that values in the query of the page's address are handed over once and then gone. The
 * tests set them through the history API, which changes the address without a reload, and it is
 * restored after each test.
 */
import { afterEach, beforeAll, expect, test } from 'vitest'
import { getAssetId, getTokenID } from '../plugin/launchValues'
import { startTestDevice } from '../testing/device'

const { href } = location

beforeAll(() => startTestDevice())
afterEach(() => history.replaceState(null, '', href))

function openWith(values: Record<string, string>): void {
  const address = new URL(href)
  // `set` encodes the value; a bare "+" would be read back as a blank.
  for (const [name, value] of Object.entries(values)) address.searchParams.set(name, value)
  history.replaceState(null, '', address)
}

test('hands over what a partner app signs the teacher in with, once', async () => {
  openWith({ token: 'a+b&c', organisation: 'VII' })
  expect(await getTokenID()).toBe('a+b&c~VII')
  expect(location.href).toBe(href)
  await expect(getTokenID()).rejects.toThrow('No other app')
})

test('hands over the code of a scanned resource; without one there is nothing to open', async () => {
  openWith({ resource: 'R-17' })
  expect(await getAssetId()).toBe('R-17')
  expect(await getAssetId()).toBe('')
})
