import { rowInsertion } from '../../base/sql/insertion'
import { type Sql, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { DATE_TIME_FRMT_SQLITE } from '../../base/time/dateFormats'
import { formatDeviceDate } from '../../base/time/dates'
import { transaction } from '../../plugin/SQLite'
import { uploadUsage } from '../../plugin/usage'
import { getPageNameAndCode, type UsagePage } from './usageModules'

const now = () => formatDeviceDate(new Date(), DATE_TIME_FRMT_SQLITE)

/** Writes to the records, and returns whether that worked. A full device must neither stop the teacher for them nor complain. */
const write = (statement: Sql) =>
  transaction([statement]).then(
    () => true,
    error => {
      console.info('The use of this page is not recorded:', error)
      return false
    },
  )

/** Opens a usage record for this page if the school has usage tracking on. Never rejects. */
export async function startApplicationUsageTracking(page: UsagePage): Promise<void> {
  if (store.get('isApplicationUsageTrackingRequired') !== '1') return
  const module = await getPageNameAndCode(page).catch(error => console.info('The use of this page is not recorded:', error))
  if (!module) return
  const { moduleId: ModuleId, moduleName: ModuleName, parentId: ParentId } = module
  const record = { UserId: store.get('UserID'), ModuleId, ModuleName, ParentId, StartDateTime: now(), EndDateTime: '', trackingStatus: '1' }
  if (!(await write(rowInsertion('ApplicationUsageTracking', record)))) return
  store.set('trackingStatus', '1')
  document.addEventListener('visibilitychange', () => document.hidden && store.set('leftAppAt', now()))
}

/** Closes the open usage record. The device uploads it in the background, so that no page change waits for the network. Never rejects. */
export async function endApplicationUsageTracking(end = now()): Promise<void> {
  const userId = store.get('UserID')
  store.set('trackingStatus', '0')
  await write(sql`
    update ApplicationUsageTracking set EndDateTime = max(StartDateTime, ${end}), trackingStatus = '0'
    where UserId = ${userId} and EndDateTime = '' and trackingStatus = '1'`)
  void uploadUsage(userId, store.get('organizationId'))
}

/**
 * Closes a record left open when the browser was closed, at the time the app was last visible. Otherwise the night would
 * count as usage.
 */
export async function closeStaleUsageRecord(): Promise<void> {
  if (store.get('trackingStatus') === '1') await endApplicationUsageTracking(store.get('leftAppAt') || now())
}
