import { type PageAddress, type PageName, type Pages, pageAddress } from '../../base/pages'
import { isZORVThemeRequired } from '../../base/settings/configuration'
import { store } from '../../base/store/store'
import { openPage, openPreviousPage, reopenPage } from '../../plugin/app'
import { endApplicationUsageTracking } from '../usage/usage'
import { storePlace } from './place'
import { requireNetwork } from './requireNetwork'
import { confirmForcedLeaving, confirmLeaving } from './unsavedInput'

/**
 * Replaces this page with another, which begins at its top. This page's memory is discarded, so await pending writes first. With
 * unsaved input it asks first, and rejects if the teacher stays.
 */
export const redirect = <Name extends PageName>(name: Name, input?: Pages[Name]) => leaveBy(() => openPage(pageAddress(name, input)))

/** Returns to a page, which then has its place again, or to the dashboard if the stored address is empty. */
export const returnTo = (address: PageAddress | '') => (address ? leaveBy(() => reopenPage(address)) : returnToDashboard())

/** Returns to the dashboard on which the teacher last stood. The classic theme has its own, and its logo leads to the other one. */
export const returnToDashboard = () => leaveBy(() => reopenPage(isZORVThemeRequired ? 'DashboardNew' : 'Dashboard', 'DashboardNew'))

/** Replaces a page that must close, as at a sign-out. Unsaved input can be saved or discarded first, but there is no staying. */
export async function forceRedirect(name: PageName): Promise<void> {
  await confirmForcedLeaving()
  await replacePage(() => openPage(name))
}

/** Returns to the previous page in the back stack. Most pages return to a fixed page instead. */
export async function goBackInHistory(): Promise<void> {
  await confirmLeaving()
  await openPreviousPage()
}

async function leaveBy(open: () => Promise<void>): Promise<void> {
  await confirmLeaving()
  await replacePage(open)
}

async function replacePage(open: () => Promise<void>): Promise<void> {
  if (store.get('trackingStatus') === '1') await endApplicationUsageTracking()
  await storePlace()
  await open()
}

/** Returns to the page in `previousPageName`. The assessment list needs a network. */
export async function goToDesiredPreviousPage(): Promise<void> {
  const previous = store.get('previousPageName')
  if (previous === 'AssessmentsTests') await returnOnline(previous)
  else await returnTo(previous)
}

/** Returns to a page that needs a network, or shows a toast and throws if offline. */
export async function returnOnline(name: PageName): Promise<void> {
  await requireNetwork()
  await returnTo(name)
}

/** Opens a page that needs a network, or shows a toast and throws if offline. `prepare` stores what the page should show. */
export async function redirectOnline(name: PageName, prepare = () => {}): Promise<void> {
  await requireNetwork()
  await confirmLeaving()
  prepare()
  await redirect(name)
}
