/*
 * Hands the teacher over to the web module named by `FromPage` and leads back to `currentPage`
 * afterwards. `handOver` runs once the page is ready: it has the module's request prepared, and
 * `show` opens it and waits for the return. Unknown modules, refusals and failures all end in
 * `goBack`.
 */
import { ShownFailure } from '../../../base/failure'
import { store } from '../../../base/store/store'
import { SOMETHING_WENT_WRONG } from '../../../base/text/messages'
import { showBusyMessage } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { returnTo } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { startApplicationUsageTracking } from '../../../frame/usage/usage'
import { CustomMessage } from '../../../plugin/toast'
import { openWebPage, type WebPage } from '../../../plugin/webPages'
import { notice } from '../../../ui/notices/notice'
import { modules } from './modules'

page('intermediate_page', { header: { isInert: true }, ready: handOver })

const goBack = () => returnTo(store.get('currentPage'))

async function handOver(): Promise<void> {
  const prepare = modules[store.get('FromPage')]
  if (!prepare) return goBack()
  showBusyMessage('Redirecting Please wait...')
  // Not awaited, so that the usage record does not hold up the handover.
  void startApplicationUsageTracking('reports.html')
  try {
    await requireNetwork()
    const module = await prepare()
    // Checked again, because preparing can take a while and the connection may have gone in the
    // meantime.
    await requireNetwork()
    await show(module)
  } catch (error) {
    // A `ShownFailure` has already told the teacher what went wrong, so a second message is left
    // out.
    if (!(error instanceof ShownFailure)) CustomMessage(SOMETHING_WENT_WRONG)
    await goBack()
  }
}

/** Opens the module. This page stays until the teacher returns, so that the usage record has the duration. */
async function show(module: WebPage): Promise<void> {
  // `false` means that no window was opened, so there is nothing to wait for.
  if (!(await openWebPage(module))) return goBack()
  // The event comes both when the app is hidden and when it is visible again; only the second
  // leads back.
  document.addEventListener('visibilitychange', () => document.hidden || goBack())
  draw(
    notice({
      title: 'Opened in another window',
      text: 'Close that window when you are done. Your place in the app is kept.',
      actions: { Back: goBack },
    }),
  )
}
