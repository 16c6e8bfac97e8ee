/*
 * Starts the document in two stages. The first installs the shared handlers and preloads what does
 * not depend on a particular page, then waits for the device to name one, which for a spare frame
 * may take until the next page change. The second sets the address, restores the place on a return
 * and loads the page's module by its name, or shows a notice if that is impossible.
 */
import './ui/theme/base.css'
import { pages } from 'virtual:pages'
import { accountHandlers } from './flows/account/session'
import { subjectsChanged } from './flows/classes/newSubjects'
import { classroomHandlers } from './flows/liveClass/classroom'
import { downloadHandlers } from './flows/resources/downloadState'
import { refreshHeader } from './frame/header/header'
import { busy } from './frame/lifecycle/busy'
import { reloadEarlyPictures } from './frame/lifecycle/earlyPictures'
import { draw, setDefaultHandlers } from './frame/lifecycle/page'
import { preloadHomePage } from './frame/lifecycle/preloadHomePage'
import { currentPage, setCurrentAddress } from './frame/navigation/currentPage'
import { redirect } from './frame/navigation/navigation'
import { restorePlace } from './frame/navigation/place'
import { type OpenedPage, waitForPage } from './plugin/bridge'
import { type Notice, notice } from './ui/notices/notice'

// In this spread a later entry replaces an earlier one of the same name, so the order of the
// groups counts.
setDefaultHandlers({
  ...accountHandlers,
  ...classroomHandlers,
  ...downloadHandlers,
  syncCompleted: refreshHeader,
  subjectsChanged,
})

// Up to here a spare frame runs ahead of time. While it waits it is not busy, so its indicator does not animate.
document.documentElement.dataset.state = 'waiting'
reloadEarlyPictures()
const endPreload = preloadHomePage()
void waitForPage().then(openPage)

function openPage({ address, place }: OpenedPage): void {
  document.documentElement.dataset.state = 'busy'
  // Has to come before `currentPage()`, which takes no argument and relies on the address set
  // here.
  setCurrentAddress(address)
  if (place) restorePlace(place)
  const { name } = currentPage()
  endPreload(name)
  const load = pages[name]
  // An unknown name has no loader and gets its own notice, since trying again could not help
  // there.
  if (load) load().catch(showLoadFailure)
  else show({ title: 'Page not found', text: 'The app has no such page.', actions: { Home: () => redirect('DashboardNew') } })
}

function showLoadFailure(): void {
  show({ title: 'This page could not be loaded', text: 'Please check your connection.', actions: { 'Try again': () => location.reload() } })
}

/** Shows a notice inside `busy`, so that the page ends in the ready state. */
function show(content: Notice): void {
  void busy(async () => draw(notice(content)))
}
