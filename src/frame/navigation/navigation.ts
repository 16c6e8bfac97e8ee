import { type PageAddress, type PageName, type Pages, pageAddress } from '../../base/pages'
import { store } from '../../base/store/store'
import { openPage } from '../../plugin/app'
import { endApplicationUsageTracking } from '../usage/usage'
import { requireNetwork } from './requireNetwork'

/** Replaces this page with another. This page's memory is discarded, so await pending writes first. */
export const redirect = <Name extends PageName>(name: Name, input?: Pages[Name]) => leaveFor(pageAddress(name, input))

/** Returns to a stored page address, or to the dashboard if it is empty. */
export const returnTo = (address: PageAddress | '') => leaveFor(address || 'DashboardNew')

async function leaveFor(address: PageAddress): Promise<void> {
  if (store.get('trackingStatus') === '1') await endApplicationUsageTracking().catch(() => console.warn('The record of use stays open.'))
  await openPage(address)
}

/** Returns to the page in `previousPageName`. The assessment list needs a network. */
export async function goToDesiredPreviousPage(): Promise<void> {
  const previous = store.get('previousPageName')
  if (previous === 'AssessmentsTests') await redirectOnline(previous)
  else await returnTo(previous)
}

/** Opens a page that needs a network, or shows a toast and throws if offline. `prepare` stores what the page should show. */
export async function redirectOnline(name: PageName, prepare = () => {}): Promise<void> {
  await requireNetwork()
  prepare()
  await redirect(name)
}
