import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { DATE_TIME_FRMT_SQLITE } from '../../base/time/dateFormats'
import { formatDeviceDate } from '../../base/time/dates'
import { insertRecordsToTable, updateRecordToTable } from '../../database/access'
import { uploadUsage } from '../../plugin/usage'
import { getPageNameAndCode, type UsagePage } from './usageModules'

const now = () => formatDeviceDate(new Date(), DATE_TIME_FRMT_SQLITE)

/** Opens a usage record for this page if the school has usage tracking on. Never rejects. */
export async function startApplicationUsageTracking(page: UsagePage): Promise<void> {
  if (store.get('isApplicationUsageTrackingRequired') !== '1') return
  try {
    const module = await getPageNameAndCode(page)
    if (!module) return
    await insertRecordsToTable(
      'ApplicationUsageTracking',
      ['UserId', 'ModuleId', 'ModuleName', 'ParentId', 'StartDateTime', 'EndDateTime', 'trackingStatus'],
      [[store.get('UserID'), module.moduleId, module.moduleName, module.parentId, now(), '', '1']],
    )
    store.set('trackingStatus', '1')
    document.addEventListener('visibilitychange', () => document.hidden && store.set('leftAppAt', now()))
  } catch (error) {
    console.info('The use of this page is not recorded:', error)
  }
}

/** Closes the open usage record. The device uploads it in the background, so that no page change waits for the network. */
export async function endApplicationUsageTracking(end = now()): Promise<void> {
  const userId = store.get('UserID')
  store.set('trackingStatus', '0')
  await updateRecordToTable(
    'ApplicationUsageTracking',
    sql`EndDateTime = max(StartDateTime, ${end}), trackingStatus = '0'`,
    sql`UserId = ${userId} and EndDateTime = '' and trackingStatus = '1'`,
  )
  void uploadUsage(userId, store.get('organizationId'))
}

/**
 * Closes a record left open when the browser was closed, at the time the app was last visible. Otherwise the night would
 * count as usage.
 */
export async function closeStaleUsageRecord(): Promise<void> {
  if (store.get('trackingStatus') === '1') await endApplicationUsageTracking(store.get('leftAppAt') || now())
}
