import { type PageAddress, type PageName, type Pages, pageAddress } from '../../base/pages'
import { store } from '../../base/store/store'
import { openPage } from '../../plugin/app'
import { endApplicationUsageTracking } from '../usage/usage'
import { requireNetwork } from './requireNetwork'

/** Puts another page in place of this one. Everything in this page's memory ends with it: await the last write before. */
export const redirect = <Name extends PageName>(name: Name, input?: Pages[Name]) => leaveFor(pageAddress(name, input))

/** Back to a page whose address was noted on the way here; home where none was. */
export const returnTo = (address: PageAddress | '') => leaveFor(address || 'DashboardNew')

async function leaveFor(address: PageAddress): Promise<void> {
  if (store.get('trackingStatus') === '1') await endApplicationUsageTracking().catch(() => console.warn('The record of use stays open.'))
  await openPage(address)
}

/** Back to the page that the teacher came from. The list of assessments is online only. */
export async function goToDesiredPreviousPage(): Promise<void> {
  const previous = store.get('previousPageName')
  if (previous === 'AssessmentsTests') await redirectOnline(previous)
  else await returnTo(previous)
}

/** Opens a page that is of no use without a network. `prepare` tells it what to show. */
export async function redirectOnline(name: PageName, prepare = () => {}): Promise<void> {
  await requireNetwork()
  prepare()
  await redirect(name)
}
