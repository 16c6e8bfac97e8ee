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
