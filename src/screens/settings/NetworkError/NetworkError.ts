// Not used by the app.
import { store } from '../../../base/store/store'
import { busy } from '../../../frame/lifecycle/busy'
import { page } from '../../../frame/lifecycle/page'
import { redirectOnline, returnTo } from '../../../frame/navigation/navigation'
import { networkCheck } from '../../../plugin/network'
import { notice } from '../../../ui/notices/notice'
import { icon } from '../../../ui/pictures/icons'

page('NetworkError', { header: {}, view })

function view() {
  return notice({
    picture: icon('offline'),
    title: 'No Network Available',
    text: 'The page that you wanted to open needs one. What is on your device works as always.',
    actions: { Refresh: () => busy(refreshToReportsPage), Back: () => busy(previousPage) },
  })
}

/** Retries the page that the teacher wanted to open; by default the reports. */
async function refreshToReportsPage(): Promise<void> {
  if (!['nuxPage', 'placementTestReportPage', 'survey'].includes(store.get('FromPage'))) store.set('FromPage', 'reportPage')
  await redirectOnline('intermediate_page')
}

async function previousPage(): Promise<void> {
  const previous = store.get('redirectTo')
  // Offline, the notifications page would redirect back here.
  const isOutOfReach = previous === 'notification' && !(await networkCheck())
  // The settings pages store "Login" in this key.
  await returnTo(isOutOfReach || previous === 'Login' ? '' : previous)
}
