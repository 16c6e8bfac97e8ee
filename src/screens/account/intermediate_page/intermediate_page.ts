import { html } from 'lit-html'
import { ShownFailure } from '../../../base/failure'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../../base/messages'
import { store } from '../../../base/store'
import { tellWhileBusy } from '../../../frame/busy'
import { returnTo } from '../../../frame/navigation'
import { draw, page } from '../../../frame/page'
import { startApplicationUsageTracking } from '../../../frame/usage'
import { networkCheck } from '../../../plugin/network'
import { CustomMessage, told } from '../../../plugin/toast'
import { openWebPage, type WebPage } from '../../../plugin/webPages'
import { modules, SOMETHING_WENT_WRONG } from './modules'

page('intermediate_page', { header: { isInert: true }, ready: handOver })

const goBack = () => returnTo(store.get('currentPage'))

async function handOver(): Promise<void> {
  const prepare = modules[store.get('FromPage')]
  if (!prepare) return goBack()
  tellWhileBusy('Redirecting Please wait...')
  void startApplicationUsageTracking('reports.html')
  try {
    await needNetwork()
    const module = await prepare()
    await needNetwork()
    await show(module)
  } catch (error) {
    if (!(error instanceof ShownFailure)) CustomMessage(SOMETHING_WENT_WRONG)
    await goBack()
  }
}

async function needNetwork(): Promise<void> {
  if (!(await networkCheck())) throw told(ERROR_NETWORK_NOT_AVAILABLE)
}

/** Stays until the teacher comes back, so that the record of use knows how long the module was of use. */
async function show(module: WebPage): Promise<void> {
  if (!(await openWebPage(module))) return goBack()
  document.addEventListener('visibilitychange', () => document.hidden || goBack())
  draw(html`
    <div class="notice">
      <h1>Opened in another window</h1>
      <p>Close that window when you are done. Your place in the app is kept.</p>
      <button class="main" @click=${goBack}>Back</button>
    </div>`)
}
