import { html, render } from 'lit-html'
import { APP_SYNC_FALIED } from '../../base/text/messages'
import { delay } from '../../base/time/delay'
import { refreshHeader } from '../../frame/header/header'
import { busy } from '../../frame/lifecycle/busy'
import type { PageHandlers } from '../../frame/lifecycle/page'
import { currentAddress } from '../../frame/navigation/currentPage'
import { returnTo } from '../../frame/navigation/navigation'
import { requireNetwork } from '../../frame/navigation/requireNetwork'
import { showAlert } from '../../plugin/dialogs'
import { getErrorLogInfoDetails } from '../../plugin/errorLog'
import { networkCheck } from '../../plugin/network'
import { sync } from '../../plugin/synchronisation'
import { CustomMessage } from '../../plugin/toast'
import { openModal } from '../../ui/dialogs/modal'
import { popup } from '../../ui/dialogs/popup'
import { plainMarkup } from '../../ui/markup/markup'
import { type SyncStage, syncProgress } from '../../ui/progress/syncProgress'
import { logActivityNow, logEndOfSync } from './activity'
import { demandOverdueSync } from './overdue'

export interface SyncHooks {
  /** Runs whenever the page starts a synchronisation, before the network check. */
  beforeSync?(): unknown
  /** Runs after the teacher has reported an error. By default the page is reloaded. */
  afterReport?(): unknown
}

interface SynchronisedPage extends SyncHooks {
  /** Shows the page's own content again. After a success the data has changed. */
  showPage(hasNewData: boolean): Promise<void>
  /** Tells the teacher of a failure, in place of the usual alert. */
  showFailure?(): Promise<void>
  /** What "Retry" in the error dialog runs, if the page's "Sync" does more than `start`. */
  retry?(): Promise<void>
}

interface Synchronisation {
  /** Synchronises everything while the page shows the progress. */
  start(): Promise<void>
  /**
   * Demands a synchronisation if one is overdue; call it before drawing. When it returns true, the page does not load its
   * content: `showPage` follows when the synchronisation has ended.
   */
  demandIfOverdue(): Promise<boolean>
  /** What the device reports meanwhile; goes into the page's `on`. */
  on: Pick<PageHandlers, 'syncProgressUpdate' | 'syncCompleted' | 'syncFailed' | 'errorLogPopUp'>
}

const stages: readonly SyncStage[] = [
  { from: 0, headline: 'Please wait while your application is being synced', status: 'Loading...' },
  { from: 99, headline: 'Congratulations, your application is synced', status: 'Completed' },
]

/** How long the "Completed" state stays visible, if nothing is missing. */
const COMPLETED_DISPLAY_MS = 1000

/** Creates the "Sync" action and its device handlers for a page. */
export function synchronisation({
  showPage,
  showFailure = () => showAlert(APP_SYNC_FALIED),
  retry,
  beforeSync,
  afterReport = reloadPage,
}: SynchronisedPage): Synchronisation {
  /** The progress overlay, present while a synchronisation started on this page runs. */
  let cover: HTMLElement | undefined
  let failureRead: Promise<void> | undefined
  /** Set once a synchronisation has succeeded; resolves when the page shows the new data. */
  let completion: Promise<void> | undefined

  let hasEverything = false

  function showProgress(percent: number): void {
    hasEverything = percent >= 100
    if (cover) render(syncProgress({ stages, percent }), cover)
  }

  function uncover(): void {
    cover?.remove()
    cover = undefined
  }

  async function giveUp(): Promise<void> {
    if (!cover) return
    uncover()
    await busy(() => showPage(false))
  }

  async function complete(): Promise<void> {
    // Comes first, since the header shows this time. A failure has already been told.
    if (cover) await logEndOfSync().catch(() => {})
    await Promise.allSettled([refreshHeader(), cover && hasEverything && delay(COMPLETED_DISPLAY_MS)])
    uncover()
    await busy(() => showPage(true))
  }

  const on: Synchronisation['on'] = {
    syncProgressUpdate: (_item, _total, _index, _name, percent) => showProgress(percent),
    syncCompleted() {
      completion = complete()
      return completion
    },
    async syncFailed() {
      failureRead = showFailure()
      await failureRead
      await giveUp()
    },
    async errorLogPopUp(text, log) {
      await failureRead
      await completion
      // After a success, this names what is missing, and the teacher can go on without it.
      await reportOrRetry({ message: text, log, retry: startAgain, cancel: giveUp, afterReport }, completion !== undefined)
    },
  }

  async function start(): Promise<void> {
    beforeSync?.()
    await requireNetwork()
    cover ??= openModal('sync-cover', html``)
    showProgress(0)
    completion = undefined
    await logActivityNow()
    await sync(['All']).catch(on.syncFailed)
  }

  // The page's own steps may fail before `start`, so the overlay goes first.
  const startAgain = () => (retry ? giveUp().then(retry) : start())

  // The network may be lost while the teacher reads the demand.
  const demandIfOverdue = () => demandOverdueSync(() => start().catch(() => showPage(false)))

  return { start, demandIfOverdue, on }
}

/** Reloads the page, whose arrival checks may demand the synchronisation again. */
const reloadPage = () => returnTo(currentAddress())

interface SyncError {
  /** May hold markup. */
  message: string
  /** "network", or the log text for an error report. */
  log: string
  retry(): unknown
  /** Runs when the teacher gives up. */
  cancel(): unknown
  /** Runs after the error was reported. Defaults to `cancel`. */
  afterReport?(): unknown
}

/**
 * Shows an error dialog, then retries, reports or cancels as the teacher chooses. With `canGoOn`, and once neither a retry nor a
 * report was possible, every error can be cancelled.
 */
export async function reportOrRetry(error: SyncError, canGoOn = false): Promise<unknown> {
  const answer = await ask(error, canGoOn)
  if (answer === 'cancel') return error.cancel()
  if (!(await networkCheck())) return askAgain(error, 'Please connect to the internet and try again')
  if (answer === 'retry') return error.retry()
  try {
    await busy(() => getErrorLogInfoDetails(error.log))
  } catch {
    return askAgain(error, 'Error Reporting Failed')
  }
  CustomMessage('Error Reported Successfully')
  return error.afterReport ? error.afterReport() : error.cancel()
}

function askAgain(error: SyncError, reason: string): Promise<unknown> {
  CustomMessage(reason)
  return reportOrRetry(error, true)
}

function ask({ message, log }: SyncError, canGoOn: boolean): Promise<string> {
  const isNetworkError = log === 'network'
  const cancel = { cancel: 'Cancel' }
  const choices = isNetworkError ? { ...cancel, retry: 'Retry' } : { ...(canGoOn && cancel), report: 'Report Error', retry: 'Retry' }
  return popup<string>({
    title: isNetworkError ? 'Network Error' : 'Application Error',
    content: html`<p>${plainMarkup(message)}</p>`,
    choices,
  })
}
