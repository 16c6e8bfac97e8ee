/*
 * Tests the page that fetches the first data after a sign-in. `Sync` is mocked to resolve without
 * doing anything, so a synchronisation only ends when a test calls `syncCompleted` or
 * `errorLogPopUp` on `window`. The tests then check what was requested, which alerts came up and
 * which page opened next.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { selectRecords } from '../../../database/access'
import { services } from '../../../device/services'
import { fillTables } from '../../../testing/device'
import { resetDevice, startOpening } from '../../../testing/screen'
import { waitFor } from '../../../testing/waits'

beforeEach(async () => {
  await resetDevice()
  vi.spyOn(services.Downloader, 'Sync').mockResolvedValue()
  store.set('UserID', '501')
})

/** Opens the page as after a sign-in, and waits until it has started the synchronisation. */
async function visit(): Promise<void> {
  await startOpening('DownloadPreloadedContents')
  await waitFor(() => expect(services.Downloader.Sync).toHaveBeenCalled())
}

/**
 * Gives undefined as long as no page has been opened, which one test uses to prove that the
 * teacher is still waiting.
 */
const opened = () => vi.mocked(services.App.open).mock.lastCall?.[0]

const contacts = { ContactsDetails: [{ Email: 'office@demo.school' }] }
/**
 * The row belongs to user 502 while 501 is signed in. It still counts as present, because the
 * query asks only whether the table has a row at all.
 */
const counts = { NotificationCount: [{ UserId: '502' }] }
const disclaimers = { ContentDesclaimer: [{ ClassName: 'VII' }] }

// The further categories are expected in the order of the query's parts. With contacts and
// disclaimers stored, for example, only NOTIFICATION_COUNT is left.
test.each([
  [{}, ['CONTANCT_DETAILS', 'NOTIFICATION_COUNT', 'DISCLAIMER']],
  [{ ...contacts, ...disclaimers }, ['NOTIFICATION_COUNT']],
  [{ ...contacts, ...counts, ...disclaimers }, []],
])('where the device has %j, it asks for %j besides what it always needs', async (tables, further) => {
  await fillTables(tables)
  await visit()
  expect(services.Downloader.Sync).toHaveBeenCalledWith([['SUBJECT_DETAILS', 'LEARNING_TOOL', ...further], 1, 1])
})

test('after a success the teacher goes on to the classes', async () => {
  // An update of the app or a new role may ask for this synchronisation long after the last activity.
  await fillTables({ UserActivity: [{ UserID: 501, LastActivityTime: '1000' }] })
  const now = { currentServerTime: 1_765_000_000_000, absoluteOffSet: 0 }
  vi.spyOn(services.GetRealElapsedTime, 'GetCurrentServerTime').mockResolvedValue(now)
  await visit()
  window.syncCompleted?.()
  await waitFor(() => expect(opened()).toEqual(['DownloadSubjectData']))
  // The server's time has been written as text to the row that existed before.
  expect(await selectRecords(sql`select LastSyncTime from UserActivity`)).toEqual([{ LastSyncTime: '1765000000000' }])
})

test('what is missing after a success is told before the teacher goes on', async () => {
  // Takes the promise's resolver below, so that the test decides when the alert is closed.
  let read = () => {}
  vi.mocked(services.Dialogs.alert).mockReturnValue(new Promise(resolve => (read = resolve)))
  await visit()
  window.syncCompleted?.()
  // Must follow `syncCompleted`: before it, the same message would be treated as a failure of the
  // synchronisation, with a choice to retry.
  window.errorLogPopUp?.('Learning tools could not be fetched.', 'a log')
  await waitFor(() => expect(services.Dialogs.alert).toHaveBeenCalledWith(['Learning tools could not be fetched.', 'Alert', 'OK']))
  // The alert is still open, so the page must not have moved on.
  expect(opened()).toBeUndefined()
  read()
  await waitFor(() => expect(opened()).toEqual(['DownloadSubjectData']))
})

test('a synchronisation that cannot start is retried after its alert', async () => {
  // Only the first start is refused; the second falls back to the mock that resolves.
  vi.mocked(services.Downloader.Sync).mockRejectedValueOnce(new Error('refused'))
  await visit()
  await waitFor(() => expect(services.Downloader.Sync).toHaveBeenCalledTimes(2))
  expect(services.Dialogs.alert).toHaveBeenCalledExactlyOnceWith(['Initialization failed, Do you want to try again?', 'Alert', 'OK'])
})

test('without a network the teacher may leave for the sign-in', async () => {
  await visit()
  window.errorLogPopUp?.('No network connection', 'network')
  await page.getByRole('button', { name: 'Cancel' }).click()
  await waitFor(() => expect(opened()).toEqual(['Login']))
})
