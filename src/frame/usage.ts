import { DATE_TIME_FRMT_SQLITE } from '../base/dateFormats'
import { formatDate } from '../base/dates'
import { sql } from '../base/sql'
import { store } from '../base/store'
import { updateRecordToTable } from '../database/access'
import { uploadUsage } from '../plugin/usage'

/**
 * Ends the record of how long the teacher used this part of the app. The device sends it by itself, so that no page
 * change waits for the network.
 */
export async function endApplicationUsageTracking(): Promise<void> {
  const userId = store.get('UserID')
  const now = formatDate(new Date(), DATE_TIME_FRMT_SQLITE)
  store.set('trackingStatus', '0')
  await updateRecordToTable(
    'ApplicationUsageTracking',
    sql`EndDateTime = ${now}, trackingStatus = '0'`,
    sql`UserId = ${userId} and EndDateTime = '' and trackingStatus = '1'`,
  )
  void uploadUsage(userId, store.get('organizationId'))
}
