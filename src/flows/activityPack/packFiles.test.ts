/*
 * Checks which addresses a pack's films, links and pictures end up with, for one pack whose
 * document lies in folder `1`. Opening is judged by the arguments that reach the window and the
 * other app, resolving by the returned text.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { services } from '../../device/services'
import { resetDevice, setSettings, spies } from '../../testing/screen'
import { packFiles } from './packFiles'

/**
 * The capital letter shows that the library is matched in any letter case, yet keeps its spelling
 * in the player's address.
 */
const LIBRARY = 'https://Library.example'
const files = packFiles({ ExtractedPath: '/storage/Extracted/y/', XMLPATH: '1\\pack.xml' })
const otherApp = vi.spyOn(services.callvenderapp, 'run')

beforeEach(resetDevice)

// `Acids.swf?v=2` is cut at `.swf`, which leaves the key `acids`. The third address has a film's
// path but another host, so it stays as it is.
test.each([
  [`${LIBRARY}/TOLQ/Light/Prism.swf`, `${LIBRARY}/TOLQPlayer/TOLQPlayer.aspx?url=light/prism.swf`],
  [`${LIBRARY}/quarrow/flash/ex/Acids.swf?v=2`, `${LIBRARY}/PymSolution/Lesson/QuarrowShell.aspx?key=acids`],
  ['https://other.example/tolq/Prism.swf', 'https://other.example/tolq/Prism.swf'],
])('opens the film %s', async (url, address) => {
  setSettings({ contentLibrary: LIBRARY })
  await files.open(url, 'video')
  expect(spies.openWindow).toHaveBeenCalledExactlyOnceWith([{ address, isUntrusted: true }])
})

test("on iOS a student's link goes through the bridge, and still opens on its own host", async () => {
  setSettings({ platform: 'ios' })
  const address = 'https://demo.school/page.html'
  await files.open(address)
  expect(otherApp).toHaveBeenCalledExactlyOnceWith(['User uploaded resource', address])
  expect(spies.openWindow).toHaveBeenCalledExactlyOnceWith([{ address, isUntrusted: true }])
})

// The second address would climb from `1/Resources` to the folder above the pack, so it resolves
// to nothing.
test.each([
  ['photos\\my leaf.png', `${location.origin}/files/storage/Extracted/y/1/Resources/photos/my%20leaf.png`],
  ['..\\..\\secret.png', ''],
  ['', ''],
])('resolves the picture "%s"', (url, address) => {
  expect(files.addressOf(url)).toBe(address)
})
