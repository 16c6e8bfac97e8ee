import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ExecArrOfQrys } from '../../database/access'
import { redirect } from '../../frame/navigation/navigation'
import { uploadContentUsage } from '../../plugin/usage'
import type { UsageReport } from '../../plugin/viewers'
import { clearScannedLaunch, isColdStart } from './scanState'

/** Stores how long a resource was open and starts the upload. This also ends a scanned launch. */
export async function insertContantTrackedData({ userID, suID, assetID, TrackingHistory }: UsageReport): Promise<void> {
  await ExecArrOfQrys([
    sql`insert into ContentUsageTracking (UserID, scheduleUserID, assetID, trackedTime)
      values (${userID}, ${suID}, ${assetID}, ${JSON.stringify(TrackingHistory)})`,
  ])
  syncCourseTrackingData()
  clearScannedLaunch()
  if (isColdStart()) await redirect('DashboardNew')
}

/** Has the device upload the teacher's content usage. Records that cannot be sent wait for the next upload. */
export function syncCourseTrackingData(): void {
  uploadContentUsage(store.get('UserID'), store.get('ClassSectionId')).catch(error => console.warn('Content usage was not sent.', error))
}
