/*
 * Fetches what the app needs after a sign-in, shows the progress and moves on when all has come.
 * `initialize` starts the synchronisation, whose events then drive the page: progress redraws it,
 * success logs the end and connects, and failure shows an alert and starts over. Messages from the
 * device take one of two ways, depending on whether success has been reported before.
 */
import { sql } from '../../../base/sql/sql'
import { selectRecords } from '../../../database/access'
import { connectToSocketServer } from '../../../flows/account/landing'
import { logEndOfSync } from '../../../flows/sync/activity'
import { reportOrRetry } from '../../../flows/sync/synchronisation'
import { draw, page } from '../../../frame/lifecycle/page'
import { redirect } from '../../../frame/navigation/navigation'
import { showAlert } from '../../../plugin/dialogs'
import { type SyncCategory, sync } from '../../../plugin/synchronisation'
import { type SyncStage, syncProgress } from '../../../ui/progress/syncProgress'

const stages: readonly SyncStage[] = [
  { from: 0, headline: 'Please wait while we are logging you in', status: 'Loading ...' },
  { from: 25, headline: 'Please wait while your application is being configured', status: 'Loading ...' },
  { from: 98, headline: 'Congratulations, your application is configured', status: 'Completed' },
]

const view = (percent?: number) =>
  syncProgress({ stages, percent, note: 'Your classes and subjects are coming onto this device. That is needed only once.' })

page('DownloadPreloadedContents', {
  view,
  ready: initialize,
  on: {
    syncProgressUpdate: (_item, _total, _index, _name, percent) => draw(view(percent)),
    syncCompleted: successData,
    syncFailed: failedData,
    errorLogPopUp,
  },
})

async function initialize(): Promise<void> {
  // Drawn without a percentage, so a retry does not keep showing the progress of the failed
  // attempt.
  draw(view())
  await withRetry(async () => sync(['SUBJECT_DETAILS', 'LEARNING_TOOL', ...(await missingOnThisDevice())], 1, 1))
}

/** Returns the categories to fetch. Those that rarely change are fetched only if their tables are empty. */
async function missingOnThisDevice(): Promise<SyncCategory[]> {
  // Each part yields one row if its table is empty and none otherwise. With only contacts stored,
  // the result is NOTIFICATION_COUNT and DISCLAIMER.
  const missing = await selectRecords<{ category: SyncCategory }>(sql`
    select 'CONTANCT_DETAILS' as category where not exists (select 1 from ContactsDetails)
    union all select 'NOTIFICATION_COUNT' where not exists (select 1 from NotificationCount)
    union all select 'DISCLAIMER' where not exists (select 1 from ContentDesclaimer)`)
  return missing.map(({ category }) => category)
}

/** Set after a success, when the device names what is missing. */
let missingRead: Promise<void> | undefined
let isComplete = false

async function errorLogPopUp(message: string, log: string): Promise<void> {
  // The promise is kept rather than awaited, so that `successData` can wait for the teacher to
  // close the alert.
  if (isComplete) missingRead = showAlert(message)
  else await reportOrRetry({ message, log, retry: initialize, cancel: () => redirect('Login') })
}

async function successData(): Promise<void> {
  // Set before the first await, so a message that arrives while the end is being logged already
  // counts as a note on what is missing.
  isComplete = true
  await withRetry(async () => {
    await logEndOfSync()
    // Read only after the logging, by which time such a message may have set it; if none came,
    // this is undefined and does not hold anything up.
    await missingRead
    await connectToSocketServer()
  })
}

async function failedData(): Promise<void> {
  await showAlert('Initialization failed, Do you want to try again?')
  await initialize()
}

/** Offers a retry when a step fails, since this page has no other way out. */
const withRetry = (step: () => Promise<void>) => step().catch(failedData)
