import { html } from 'lit-html'
import { ShownFailure } from '../../../base/failure'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../../base/messages'
import type { PageName } from '../../../base/pages'
import { store } from '../../../base/store'
import { openWebPage } from '../../../flows/webPage'
import { tellWhileBusy } from '../../../frame/busy'
import { redirect } from '../../../frame/navigation'
import { draw, page } from '../../../frame/page'
import { startApplicationUsageTracking } from '../../../frame/usage'
import { networkCheck } from '../../../plugin/network'
import { CustomMessage, told } from '../../../plugin/toast'
import type { WebPage } from '../../../plugin/webPages'
import { modules } from './modules'

page('intermediate_page', { header: { isReduced: true }, ready: handOver })

const goBack = () => redirect((store.get('currentPage') || 'DashboardNew') as PageName)

async function handOver(): Promise<void> {
  const prepare = modules[store.get('FromPage')]
  if (!prepare) return goBack()
  tellWhileBusy('Redirecting Please wait...')
  void startApplicationUsageTracking('reports.html')
  try {
    if (!(await networkCheck())) throw told(ERROR_NETWORK_NOT_AVAILABLE)
    void show(await prepare())
  } catch (error) {
    if (!(error instanceof ShownFailure)) CustomMessage('Something went wrong please try later')
    await goBack()
  }
}

/** Stays until the teacher comes back, so that the record of use knows how long the module was of use. */
async function show(module: WebPage): Promise<void> {
  if (!(await openWebPage(module))) return goBack()
  document.addEventListener('visibilitychange', () => document.hidden || goBack())
  draw(html`
    <div class="notice">
      <h1>Open in another window</h1>
      <p>Close that window when you are done. Your place in the app is kept.</p>
      <button class="main" @click=${goBack}>Back</button>
    </div>`)
}
