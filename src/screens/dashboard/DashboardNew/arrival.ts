import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { hasRows } from '../../../database/access'
import { recordActivity } from '../../../flows/account/session'
import { fetchSecurityQuestions } from '../../../flows/account/settings'
import { sendNotificationCountRequest } from '../../../frame/header/notificationCount'
import { startApplicationUsageTracking } from '../../../frame/usage/usage'
import { networkCheck } from '../../../plugin/network'

interface Dashboard {
  /** Fetches new subjects, and offers an open survey. */
  askForSubjects(): Promise<void>
}

/** Runs the background work of each visit to the dashboard, after the tiles are drawn. A failing step does not stop the others. */
export async function arrive({ askForSubjects }: Dashboard): Promise<void> {
  // Waits for no other step, because short visits count too.
  void startApplicationUsageTracking('dashboard.html')
  const isOnline = await networkCheck()
  const steps = [recordActivity, ...(isOnline ? [askForSubjects, fetchMissingNotificationCount, fetchSecurityQuestions] : [])]
  for (const step of steps) await step().catch(error => console.warn('A step of the arrival failed:', error))
}

async function fetchMissingNotificationCount(): Promise<void> {
  if (!(await hasRows(sql`NotificationCount where UserId = ${store.get('UserID')}`))) await sendNotificationCountRequest()
}
