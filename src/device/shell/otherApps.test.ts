/*
 * Checks which addresses leave the app and in what form, with `window.open` or the app launcher
 * mocked so that nothing really opens. A blocked first window leads to a dialog, and the button
 * clicked there decides whether a second attempt follows.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { launchApp, launchOnlineVirtualClassroom } from '../../plugin/launchers'
import { openWebPage } from '../../plugin/webPages'
import { startTestDevice } from '../../testing/device'
import { services } from '../services'

const MEETING = 'https://meet.example/j/7?name=Light & shadow'

afterEach(() => vi.restoreAllMocks())

/** A browser that opens windows only after a touch. */
function strictBrowser() {
  const place = { replace: vi.fn() }
  const opened = { opener: window, location: place }
  // The first call returns null, as for a blocked pop-up; the second, after the tap, returns the
  // fake window.
  vi.spyOn(window, 'open')
    .mockReturnValueOnce(null)
    .mockReturnValueOnce(opened as unknown as Window)
  return opened
}

test('asks for a tap if the browser requires a user gesture', async () => {
  const opened = strictBrowser()
  const isOpen = launchOnlineVirtualClassroom('1', MEETING)
  await page.getByRole('button', { name: 'Open' }).click()
  expect(await isOpen).toBe(true)
  // The fake window starts with this window as its opener, so null shows that the link back to the
  // app was cut.
  expect(opened).toMatchObject({ opener: null, location: { replace: expect.any(Function) } })
  expect(opened.location.replace).toHaveBeenCalledExactlyOnceWith('https://meet.example/j/7?name=Light%20&%20shadow')
})

test('a meeting that the teacher declines to open does not count as held', async () => {
  strictBrowser()
  const isOpen = launchOnlineVirtualClassroom('1', MEETING)
  await page.getByRole('button', { name: 'Back' }).click()
  expect(await isOpen).toBe(false)
  // The one call is the blocked attempt, so declining starts no other.
  expect(window.open).toHaveBeenCalledOnce()
})

test('another app gets every value as it is', async () => {
  const run = vi.spyOn(services.callvenderapp, 'run').mockResolvedValue(true)
  await launchApp('wm2', { org: 'A&B', userId: '50% + 1', bookId: 'ಪುಸ್ತಕ' })
  const link = run.mock.lastCall?.[0][1] ?? ''
  // `%E0` is the first UTF-8 byte of the Kannada title. The pattern has no end anchor, so the rest
  // of the title is not checked.
  expect(link).toMatch(/^wm2:\/\/\?org=A%26B&userId=50%25%20%2B%201&bookId=%E0/)
})

// URL parsing drops the leading space and the line break and ignores case, so the second address
// is a `javascript:` one too.
test.each([
  'javascript:alert(1)',
  ' Java\nScript:alert(1)',
  'data:text/html,hello',
  `blob:${location.origin}/1`,
  'ms-msdt:/id',
  'page.html',
])('%j opens neither as a page, nor as a form, nor in another app', async address => {
  const openWindow = vi.spyOn(window, 'open').mockReturnValue(null)
  await expect(openWebPage({ address })).rejects.toThrow()
  await expect(openWebPage({ address, form: {} })).rejects.toThrow()
  await expect(launchOnlineVirtualClassroom('1', address)).rejects.toThrow()
  expect(openWindow).not.toHaveBeenCalled()
})

test.each([
  [false, 'https://demo.school/help.html'],
  [true, `${location.origin}/school/help.html`],
])('with opensPagesBelowServerPath %s, a page of the platform opens at %s', async (opensPagesBelowServerPath, address) => {
  startTestDevice({ opensPagesBelowServerPath })
  const opened = strictBrowser()
  const isOpen = openWebPage({ address: 'https://demo.school/help.html' })
  await page.getByRole('button', { name: 'Open' }).click()
  await isOpen
  expect(opened.location.replace).toHaveBeenCalledExactlyOnceWith(address)
})
