import { ShownFailure } from '../../../base/failure'
import { store } from '../../../base/store'
import { tellWhileBusy } from '../../../frame/busy'
import { returnTo } from '../../../frame/navigation'
import { needNetwork } from '../../../frame/needNetwork'
import { draw, page } from '../../../frame/page'
import { startApplicationUsageTracking } from '../../../frame/usage'
import { CustomMessage } from '../../../plugin/toast'
import { openWebPage, type WebPage } from '../../../plugin/webPages'
import { notice } from '../../../ui/notice'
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

/** Stays until the teacher comes back, so that the record of use knows how long the module was of use. */
async function show(module: WebPage): Promise<void> {
  if (!(await openWebPage(module))) return goBack()
  document.addEventListener('visibilitychange', () => document.hidden || goBack())
  draw(
    notice({
      title: 'Opened in another window',
      text: 'Close that window when you are done. Your place in the app is kept.',
      ways: { Back: goBack },
    }),
  )
}
