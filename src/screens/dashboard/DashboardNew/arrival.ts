import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { APP_SYNC_REACHED_MESSAGE, APP_SYNC_REACHED_MESSAGE_WITHOUT_NETWORK } from '../../../base/text/messages'
import { selectRecords } from '../../../database/access'
import { callGetServerTimeWebService, storeServiceAndUserDetails } from '../../../flows/account/session'
import { fetchSecurityQuestions } from '../../../flows/account/settings'
import { checkSyncTimeReached, logLastUserActvityTimeToDB } from '../../../flows/sync/activity'
import { sendNotificationCountRequest } from '../../../frame/header/notificationCount'
import { startApplicationUsageTracking } from '../../../frame/usage/usage'
import { closeApplication } from '../../../plugin/app'
import { showAlert } from '../../../plugin/dialogs'
import { networkCheck } from '../../../plugin/network'

interface Dashboard {
  /** Looks for an open survey, and offers it. */
  lookForSurvey(): Promise<void>
  synchronise(): Promise<void>
}

/**
 * What is due each time a teacher comes home. The classes show already: nothing here keeps anybody waiting, and a step
 * that fails keeps none of the others from running.
 */
export async function arrive({ lookForSurvey, synchronise }: Dashboard): Promise<void> {
  const isOnline = await networkCheck()
  const steps = [
    isOnline ? callGetServerTimeWebService : logLastUserActvityTimeToDB,
    () => startApplicationUsageTracking('dashboard.html'),
    makeServicesKnowTheTeacher,
    ...(isOnline ? [lookForSurvey, fetchMissingNotificationCount, fetchSecurityQuestions] : []),
    () => demandSynchronisation(isOnline, synchronise),
  ]
  for (const step of steps) await step().catch(error => console.warn('A step of the arrival failed:', error))
}

async function makeServicesKnowTheTeacher(): Promise<void> {
  if (store.get('storedValues') !== '1') await storeServiceAndUserDetails()
}

async function fetchMissingNotificationCount(): Promise<void> {
  const [count] = await selectRecords(sql`select 1 from NotificationCount where UserId = ${store.get('UserID')}`)
  if (!count) await sendNotificationCountRequest()
}

/** Work on old data would only have to be done again: after a long time without a synchronisation nobody goes on without one. */
async function demandSynchronisation(isOnline: boolean, synchronise: () => Promise<void>): Promise<void> {
  const [subject] = await selectRecords(sql`select 1 from Subject where UserID = ${store.get('UserID')} limit 1`)
  if (!subject || !(await checkSyncTimeReached())) return
  await showAlert(isOnline ? APP_SYNC_REACHED_MESSAGE : APP_SYNC_REACHED_MESSAGE_WITHOUT_NETWORK)
  await (isOnline ? synchronise : closeApplication)()
}
