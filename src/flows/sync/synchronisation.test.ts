/*
 * Plays the device's part in a synchronisation: most tests start one with a mocked `Sync` that
 * ends at once, then call the handlers in `on` as the device would. What the teacher sees is read
 * from the document, and the calls of `showPage` tell whether the page was drawn again and with
 * new data. The device and the mocks are shared, so both are reset before each test. A table of
 * choices drives `reportOrRetry` directly.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { ShownFailure } from '../../base/failure'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { daysToMillis } from '../../base/time/times'
import { selectRecords } from '../../database/access'
import { services } from '../../device/services'
import { showHeader } from '../../frame/header/header'
import { setCurrentAddress } from '../../frame/navigation/currentPage'
import { emptyDevice, fillTables, goOffline, toasts } from '../../testing/device'
import { waitFor } from '../../testing/waits'
import { checkSyncTimeReached, updateSyncTimeToDatabase } from './activity'
import { reportOrRetry, synchronisation } from './synchronisation'

const showPage = vi.fn(async (_hasNewData: boolean) => {})

// `showPage` outlives a test, so its recorded calls and any implementation given to it must be
// dropped before the next.
beforeEach(async () => {
  vi.restoreAllMocks()
  vi.spyOn(services.Downloader, 'Sync').mockResolvedValue()
  showPage.mockReset().mockResolvedValue()
  await emptyDevice()
})

/**
 * Once `Sync` has been accepted, the overlay is still open on return. It closes only when a
 * handler in `on` is called.
 */
const started = async () => {
  const { start, on } = synchronisation({ showPage })
  await start()
  return on
}

const progress = () => document.querySelector('.sync-progress')
/**
 * The handler reads only the last value, the percent.
 */
const report = (percent: number) => [1, 6, 1, 'SUBJECT_DETAILS', percent] as const

// The headline changes at 99, where the second stage begins; 98 still belongs to the first. The
// label drops fractions, 42.5 giving 42%, and stops at 100% even for 120.
test.each([
  [42.5, 'Please wait while your application is being synced', 'Loading...', '42%'],
  [98, 'Please wait while your application is being synced', 'Loading...', '98%'],
  [99, 'Congratulations, your application is synced', 'Completed', '99%'],
  [120, 'Congratulations, your application is synced', 'Completed', '100%'],
])('at %s percent the teacher reads "%s"', async (percent, headline, status, label) => {
  const on = await started()
  on.syncProgressUpdate(...report(percent))
  await expect.element(page.getByRole('heading')).toHaveTextContent(headline)
  expect(progress()?.textContent).toContain(status + label)
})

test('after a success the header is up to date before the page is', async () => {
  store.set('UserID', '501')
  showHeader({})
  const on = await started()
  // Stored after the header was drawn, so the count 7 can appear there as "07" only if
  // `syncCompleted` refreshes it.
  await fillTables({ UserDetails: [{ UserID: '501' }], NotificationCount: [{ UserId: '501', NotificationUnReadCount: 7 }] })
  // The checks run inside `showPage` because the order matters: by the time it is called, the
  // header must be refreshed and the overlay gone.
  showPage.mockImplementation(async () => {
    expect(document.querySelector('.header')?.textContent).toContain('07')
    expect(progress()).toBeNull()
  })
  await on.syncCompleted()
  expect(showPage.mock.calls).toEqual([[true]])
})

// Without `start` there is no overlay to render into, so the progress is dropped. Completion still
// redraws the page, since a synchronisation begun silently changes its data too.
test('a page that started nothing shows no progress, but new data', async () => {
  const { on } = synchronisation({ showPage })
  on.syncProgressUpdate(...report(50))
  expect(progress()).toBeNull()
  await on.syncCompleted()
  expect(showPage.mock.calls).toEqual([[true]])
})

test.each([
  ['"Sync"', started],
  ['the silent synchronisation after two days', () => checkSyncTimeReached(Date.now())],
])('%s is an activity, since its end takes the last one as its time', async (_, start) => {
  store.set('UserID', 501)
  // Three days lie between the two limits: a silent synchronisation starts, but none is demanded.
  // Without a new activity, the old value 1000 would later be copied as the time of the last
  // synchronisation.
  const threeDaysAgo = Date.now() - daysToMillis(3)
  await fillTables({ UserActivity: [{ UserID: 501, LastActivityTime: '1000', LastSyncTime: String(threeDaysAgo) }] })
  await start()
  expect(services.Downloader.Sync).toHaveBeenCalledOnce()
  const [activity] = await selectRecords<{ LastActivityTime: string }>(sql`select LastActivityTime from UserActivity`)
  expect(Number(activity?.LastActivityTime)).toBeGreaterThan(threeDaysAgo)
})

/**
 * Corrects the clock only when the school is asked, which `logEndOfSync` does before it stores the
 * time.
 */
const answersWith = (learn: () => void) =>
  vi.spyOn(services.GetRealElapsedTime, 'fetchServerTime').mockImplementation(async () => void learn())

test.each([
  ['during "Sync"', (learn: () => void) => learn()],
  ['by asking at its end', answersWith],
])('a phone that has slept for weeks may learn the time only %s, which counts as recent all the same', async (_, arrange) => {
  const clock = vi.spyOn(services.GetRealElapsedTime, 'GetCurrentServerTime')
  const tells = (currentServerTime: number) => clock.mockResolvedValue({ currentServerTime, absoluteOffSet: 0 })
  store.set('UserID', 501)
  // `start` logs this stale time as the activity, and the update below copies it to
  // `LastSyncTime`. Unless the end logs the activity anew, the idle time comes to sixteen days at
  // the final check.
  tells(Date.now() - daysToMillis(16))
  const on = await started()
  // The device does this at the end.
  await updateSyncTimeToDatabase()
  arrange(() => tells(Date.now()))
  await on.syncCompleted()
  expect(await checkSyncTimeReached(Date.now())).toBe(false)
})

test('without a network nothing starts', async () => {
  goOffline()
  await expect(started()).rejects.toThrow(ShownFailure)
  expect(services.Downloader.Sync).not.toHaveBeenCalled()
  expect(toasts()).toEqual(['No network connection please try again later'])
  expect(progress()).toBeNull()
})

test('a failure brings the page back, then tells why and lets the teacher try again', async () => {
  const on = await started()
  // Neither call is awaited, as both wait for the teacher. `syncFailed` comes first because it
  // sets the promise that holds `errorLogPopUp` back until the alert is closed.
  void on.syncFailed()
  void on.errorLogPopUp('No network connection', 'network')
  await expect.element(page.getByText('Sync Failed, Please try again')).toBeVisible()
  await expect.element(page.getByText('Network Error')).not.toBeInTheDocument()
  await page.getByRole('button', { name: 'OK' }).click()
  await waitFor(() => expect(showPage.mock.calls).toEqual([[false]]))
  await page.getByRole('button', { name: 'Retry' }).click()
  await waitFor(() => expect(services.Downloader.Sync).toHaveBeenCalledTimes(2))
  expect(progress()).not.toBeNull()
})

test('what is missing after a success is told over the new page, which she can go on with', async () => {
  const on = await started()
  // 92 is below both the second stage and 100, so she is neither congratulated nor kept waiting
  // for the extra second.
  on.syncProgressUpdate(...report(92))
  void on.syncCompleted()
  void on.errorLogPopUp('Science could not be fetched.', 'a log')
  expect(progress()?.textContent).not.toContain('Congratulations')
  await page.getByRole('button', { name: 'Cancel' }).click()
  expect(progress()).toBeNull()
  // Cancel runs `giveUp`, which returns at once when the overlay is gone. Otherwise a second call
  // with false would follow.
  expect(showPage.mock.calls).toEqual([[true]])
})

test('after a report the page begins anew', async () => {
  setCurrentAddress('DashboardNew')
  vi.spyOn(services.Downloader, 'getErrorLogInfo').mockResolvedValue()
  const open = vi.spyOn(services.App, 'open').mockResolvedValue()
  const on = await started()
  void on.errorLogPopUp('It broke', 'a log')
  await page.getByRole('button', { name: 'Report Error' }).click()
  await waitFor(() => expect(open).toHaveBeenCalledWith(['DashboardNew']))
})

test('a synchronisation that cannot even start is a failure', async () => {
  vi.mocked(services.Downloader.Sync).mockRejectedValue(new Error('refused'))
  vi.spyOn(services.Dialogs, 'alert').mockResolvedValue()
  // The rejection is caught and handled by `syncFailed`, so `start` itself resolves, after the
  // alert and the redrawing.
  await started()
  expect(showPage.mock.calls).toEqual([[false]])
})

/**
 * In each row `does` names the callback expected at once; without it the dialog must come back.
 * `says` is the one toast expected, and its absence means none.
 */
interface Choice {
  log: string
  choose: string
  isOffline?: true
  isRefused?: true
  does?: 'retry' | 'cancel'
  says?: string
}

const OFFLINE = 'Please connect to the internet and try again'

// Cancelling needs no network, while retrying and reporting check it first. A successful report
// ends in `cancel` because no `afterReport` is passed.
test.each<Choice>([
  { log: 'network', choose: 'Retry', does: 'retry' },
  { log: 'network', choose: 'Retry', isOffline: true, says: OFFLINE },
  { log: 'network', choose: 'Cancel', isOffline: true, does: 'cancel' },
  { log: 'a log', choose: 'Retry', does: 'retry' },
  { log: 'a log', choose: 'Report Error', does: 'cancel', says: 'Error Reported Successfully' },
  { log: 'a log', choose: 'Report Error', isOffline: true, says: OFFLINE },
  { log: 'a log', choose: 'Report Error', isRefused: true, says: 'Error Reporting Failed' },
])('$choose after $log, offline $isOffline, refused $isRefused', async ({ log, choose, isOffline, isRefused, does, says }) => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(!isOffline)
  const send = vi.spyOn(services.Downloader, 'getErrorLogInfo')
  if (isRefused) send.mockRejectedValue(new Error('refused'))
  else send.mockResolvedValue()
  const [retry, cancel] = [vi.fn(), vi.fn()]
  void reportOrRetry({ message: 'It <b>broke</b><br>at <img src=x onerror=alert()>once', log, retry, cancel })
  const popup = page.getByRole('dialog')
  await expect.element(popup).toHaveTextContent(log === 'network' ? 'Network Error' : 'Application Error')
  // Bold text and line breaks survive, while the image is dropped. The comments stripped before
  // comparing are markers that lit-html leaves in the document.
  expect(document.querySelector('dialog p')?.innerHTML.replace(/<!--.*?-->/g, '')).toBe('It <strong>broke</strong><br>at once')

  await page.getByRole('button', { name: choose }).click()
  await waitFor(() => expect(toasts()).toEqual(says ? [says] : []))
  if (does) await expect.element(popup).not.toBeInTheDocument()
  // Where neither retry nor report was possible, the pop-up opens again and can be cancelled.
  else await page.getByRole('button', { name: 'Cancel' }).click()
  await waitFor(() => expect([retry, cancel].map(({ mock }) => mock.calls.length)).toEqual(does === 'retry' ? [1, 0] : [0, 1]))
  if (says === 'Error Reported Successfully') expect(send).toHaveBeenCalledWith([[log]])
})

test('a page may draw its content when the network is lost while a synchronisation is demanded', async () => {
  const network = vi.spyOn(navigator, 'onLine', 'get')
  // An empty device has no recorded synchronisation, so one is demanded. The network is present
  // when checked and goes while the alert is open: `start` is called instead of closing the app,
  // rejects at `requireNetwork`, and the page is drawn without new data.
  vi.spyOn(services.Dialogs, 'alert').mockImplementation(async () => void network.mockReturnValue(false))
  expect(await synchronisation({ showPage }).demandIfOverdue()).toBe(true)
  expect(showPage.mock.calls).toEqual([[false]])
  expect(services.Downloader.Sync).not.toHaveBeenCalled()
  network.mockRestore()
})
