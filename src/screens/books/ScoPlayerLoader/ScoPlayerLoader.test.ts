/*
 * Opens the player in situations where no book gets to play, and checks what it says and which
 * page it returns to. The device's tracking calls are spied on, so that a test can stall them.
 * Asset '1' is known only in the tests that add its row.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { services } from '../../../device/services'
import { toasts } from '../../../testing/device'
import { expectOpened, headings, open, resetDevice, tap } from '../../../testing/screen'

// Playing needs the service worker, and is tested in e2e/books.spec.ts.

const loadUserTrackData = vi.spyOn(services.JCommunicatorPlugin, 'loadUserTrackData')
const insertSessionData = vi.spyOn(services.JCommunicatorPlugin, 'insertSessionData')

const input = { url: '/storage/BriselVelmonta/book.html', userID: '501', assetID: '1' }
const never = () => new Promise<never>(() => {})

beforeEach(resetDevice)

// The opener 'splash' leads to the dashboard; another opener is returned to by its own name.
test.each([
  ['MyBooksData', 'MyBooksData'],
  ['splash', 'DashboardNew'],
] as const)('closes for an unknown book that was opened from %s', async (bookOpenedFrom, returnsTo) => {
  await open('ScoPlayerLoader', { input, keys: { bookOpenedFrom } })
  await expectOpened(returnsTo)
})

test('says why a book cannot be shown without the service worker', async () => {
  await open('ScoPlayerLoader', { input, tables: { LessonResources: [{ UserId: '501', assetId: '1', Downloaded: '1' }] } })
  await expectOpened('DashboardNew')
  expect(toasts()).toEqual([expect.stringContaining('The app is not complete on this device yet.')])
})

test('can be closed while it starts, and leaves even if the device never answers', async () => {
  // With loading stalled there is no content frame to unload, so only the time limit on the
  // device's saving can let the page close.
  loadUserTrackData.mockImplementation(never)
  insertSessionData.mockImplementation(never)
  await open('ScoPlayerLoader', { input, tables: { LessonResources: [{ UserId: '501', assetId: '1', Downloaded: '1' }] } })
  // Makes sure that the start has reached the stalled call before "Close" is tapped.
  await expect.poll(() => loadUserTrackData).toHaveBeenCalled()
  await tap('Close')
  await expectOpened('DashboardNew')
  expect(insertSessionData).toHaveBeenCalledOnce()
})

test('says so when it is given no content', async () => {
  await open('ScoPlayerLoader')
  expect(headings()).toContain('Content Error')
})
