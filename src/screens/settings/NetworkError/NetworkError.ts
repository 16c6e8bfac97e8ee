import { html } from 'lit-html'
import { store } from '../../../base/store'
import { busy } from '../../../frame/busy'
import { redirectOnline, returnTo } from '../../../frame/navigation'
import { page } from '../../../frame/page'
import { networkCheck } from '../../../plugin/network'
import { icon } from '../../../ui/icons'
import './NetworkError.css'

page('NetworkError', { header: {}, view })

function view() {
  return html`
    <div class="notice network-error">
      ${icon('offline')}
      <h1>No Network Available</h1>
      <p>The page that you wanted to open needs one. What is on your device works as always.</p>
      <button class="main" @click=${() => busy(refreshToReportsPage)}>Refresh</button>
      <button @click=${() => busy(previousPage)}>Back</button>
    </div>`
}

/** Opens what the teacher was on the way to: the reports, unless it was something else. */
async function refreshToReportsPage(): Promise<void> {
  if (!['nuxPage', 'placementTestReportPage', 'survey'].includes(store.get('FromPage'))) store.set('FromPage', 'reportPage')
  await redirectOnline('intermediate_page')
}

async function previousPage(): Promise<void> {
  const previous = store.get('redirectTo')
  // The notifications would only lead back here.
  const isOutOfReach = previous === 'notification' && !(await networkCheck())
  await returnTo(isOutOfReach ? '' : previous)
}
