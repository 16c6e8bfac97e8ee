import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { hasRows } from '../../database/access'
import { returnToDashboard } from '../../frame/navigation/navigation'

/**
 * Opens the dashboard if a synchronisation has removed the chosen subject, as at the change of the school year, and returns whether it
 * has. A pre-primary theme has no subject of its own.
 */
export async function leaveGoneSubject(): Promise<boolean> {
  const planId = store.get('subjectId')
  if (!planId || (await hasRows(sql`Subject where UserID = ${store.get('UserID')} and planclasid = ${planId}`))) return false
  await returnToDashboard()
  return true
}
