/*
 * Runs the screen that lists notifications within a range of dates. The dates being edited and the
 * ticked ids live here, while `pages` holds the accepted range and the loaded rows. A handler
 * changes one of these and redraws the whole view, directly or through the callback given to
 * `pages`. A changed date is checked against the server's clock before it replaces the listed
 * range.
 */
import { store } from '../../../base/store/store'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../../base/text/messages'
import type { DateRange } from '../../../flows/notifications/notificationRequests'
import type { StoredNotification } from '../../../flows/notifications/storedNotifications'
import { onlineListSync } from '../../../flows/sync/onlineListSync'
import { getCurrentServerTimeInMillis } from '../../../frame/clock/serverClock'
import { busy, busyWithHeaderLocked } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { returnToDashboard } from '../../../frame/navigation/navigation'
import { keepChoices } from '../../../frame/navigation/place'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { startApplicationUsageTracking } from '../../../frame/usage/usage'
import { askToConfirm, showAlert } from '../../../plugin/dialogs'
import { networkCheck } from '../../../plugin/network'
import { CustomMessage } from '../../../plugin/toast'
import { notificationView } from './notification.view'
import { NotificationPages } from './notificationPages'
import { defaultRange, rangeProblem } from './notificationRange'
import { openNotification } from './notificationRoutes'

/**
 * `pages` is declared further down and takes its first range from `last`, so this function may
 * only run once the module has loaded.
 */
const last = keepChoices(() => ({ range: pages.range }))

/** What the date fields hold. The list keeps the last range that was accepted. Until `ready` asks for the school's day, it is the device's. */
let fields = last.range ?? defaultRange(Date.now())
const pages = new NotificationPages(fields, displayPushNotification)
/**
 * Ids rather than objects, because reading a row again replaces its object and the tick must
 * survive that.
 */
const selectedIds = new Set<string>()

/**
 * Syncing drops the chosen dates and returns to the default range by the server's clock.
 */
const { syncToServer, on } = onlineListSync(async () => {
  await requireNetwork()
  await showRange(await latestRange())
})

page('notification', {
  header: { sync: syncToServer },
  view,
  on,
  async ready() {
    store.set('redirectTo', 'notification')
    if (!(await networkCheck())) {
      CustomMessage(ERROR_NETWORK_NOT_AVAILABLE)
      return returnToDashboard()
    }
    void startApplicationUsageTracking('notification.html')
    await showRange(last.range ?? (await latestRange()))
  },
})

const latestRange = async () => defaultRange(await getCurrentServerTimeInMillis())

function showRange(range: DateRange): Promise<void> {
  fields = range
  selectedIds.clear()
  return pages.showRange(range)
}

async function fetchNotificaitonWithinDateRange(changed: keyof DateRange): Promise<void> {
  if (!fields.start) return showAlert('Please select start date')
  if (!fields.end) return showAlert('Please select end date')
  const problem = rangeProblem(fields, await getCurrentServerTimeInMillis())
  if (problem) {
    // Only the date just changed is emptied, so the range stays incomplete until a new day is
    // picked.
    setField(changed, '')
    return showAlert(problem)
  }
  await busy(async () => {
    if (await networkCheck()) return showRange(fields)
    CustomMessage(ERROR_NETWORK_NOT_AVAILABLE)
    // Offline, the fields go back to the range that is still listed.
    fields = pages.range
    displayPushNotification()
  })
}

function setField(which: keyof DateRange, day: string): void {
  // A copy is needed, since `fields` can be the very object that `pages` keeps as its accepted
  // range.
  fields = { ...fields, [which]: day }
  displayPushNotification()
}

function select(notifications: readonly StoredNotification[], isSelected: boolean): void {
  for (const { id } of notifications) {
    if (isSelected) selectedIds.add(id)
    else selectedIds.delete(id)
  }
  displayPushNotification()
}

async function callWebserviceOfDeleteNotification(): Promise<void> {
  // Ids of rows that have gone may linger in the set, so only loaded rows count.
  const selected = pages.notifications.filter(({ id }) => selectedIds.has(id))
  if (!selected.length) return showAlert('Select notifications to delete')
  if (!(await askToConfirm('Are you sure you want to delete the notifications?'))) return
  const areAllDeleted = await busyWithHeaderLocked(() => pages.delete(selected))
  CustomMessage(areAllDeleted ? 'Selected notifications deleted successfully' : 'Not all selected notifications could be deleted')
}

const open = (notification: StoredNotification) =>
  busy(async () => {
    await openNotification(notification)
    // The row is read again because opening may have marked it as read while the list stayed.
    await pages.refresh(notification)
  })

function displayPushNotification(): void {
  draw(view())
}

function view() {
  return notificationView({
    list: pages,
    fields,
    selectedIds,
    setField,
    applyRange: fetchNotificaitonWithinDateRange,
    select,
    deleteSelected: callWebserviceOfDeleteNotification,
    open,
    loadMore: () => pages.loadNextPage(),
    // With rows on screen a retry continues after the last stored page; with none it starts the
    // listed range afresh.
    retry: () => busy(() => (pages.notifications.length ? pages.loadNextPage() : pages.showRange())),
    close: returnToDashboard,
  })
}
