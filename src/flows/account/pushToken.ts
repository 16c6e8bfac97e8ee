/*
 * Makes the device's push token known to the school and remembers in the teacher's `UserDetails`
 * row which token was accepted last. `callFcmPlugin` compares the two and sends a request only if
 * they differ. The REST function stands apart: it neither reads nor writes that row.
 */
import { PUSH_NOTIFICATION_REGISTER_WEB_SERVICE_METHOD } from '../../base/codes/serverMethods'
import type { Row } from '../../base/schema/schema'
import { PUSH_NOTIFICATION_MANIFEST_SERVICE_URL, TARGET_MOBILE_PLATFORM } from '../../base/settings/configuration'
import { APPLICATION_CODE, MOBILE_PLATFORM_ANDROID_CODE, MOBILE_PLATFORM_IOS_CODE } from '../../base/settings/identity'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ERROR_NETWORK_WEAK } from '../../base/text/messages'
import { xml } from '../../base/wire/xml'
import { selectRecords, updateRecordToTable } from '../../database/access'
import { networkCheck } from '../../plugin/network'
import { getPushToken } from '../../plugin/pushMessaging'
import { setPushNotificationRestServiceDetails } from '../../plugin/storedValues'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { invokeRestNatAsyncWebService } from '../../webservice/transport'

/** Registers a new push token with the platform. A failed registration is silent, and the next start retries. */
export async function callFcmPlugin(): Promise<void> {
  // A rejected request for the token is treated like an empty one, so a device without push
  // messages carries on.
  const token = await getPushToken().catch(() => undefined)
  if (!token) return
  // Built once, so that the query and the later update address the same row.
  const ofTeacher = sql`UserID = ${store.get('UserID')}`
  const [teacher] = await selectRecords<Row<'UserDetails'>>(sql`select pushNotificationTokenID from UserDetails where ${ofTeacher}`)
  // Without a row there is nowhere to note the accepted token, and each start would send it again.
  if (!teacher || teacher.pushNotificationTokenID === token) return
  await storeRestServiceDetails()
  // The token is stored only after the school accepted it. Stored earlier, a failed registration
  // would look finished and would not be repeated.
  if (await register(token)) await updateRecordToTable('UserDetails', sql`pushNotificationTokenID = ${token}`, ofTeacher)
}

/**
 * A failure to store these details is ignored, so it does not hold up the registration.
 */
const storeRestServiceDetails = () =>
  setPushNotificationRestServiceDetails(PUSH_NOTIFICATION_MANIFEST_SERVICE_URL, APPLICATION_CODE).catch(() => {})

async function register(token: string): Promise<boolean> {
  // Any platform other than `ios` is registered with the Android code.
  const platform = TARGET_MOBILE_PLATFORM === 'ios' ? MOBILE_PLATFORM_IOS_CODE : MOBILE_PLATFORM_ANDROID_CODE
  const { statusCode } = await sendGeneralWebServiceRequest(
    xml`<SaveFCMTokens><SaveFCMToken applicationCode='${APPLICATION_CODE}' tokenId='${token}' platForm='${platform}' userReferenceId='${store.get('UserID')}'></SaveFCMToken></SaveFCMTokens>`,
    { method: PUSH_NOTIFICATION_REGISTER_WEB_SERVICE_METHOD, isZipRequired: 0 },
  )
  // Any other status leaves the stored token as it was, so the next call tries again.
  return statusCode === 'S001'
}

/** Registers a token with the push service's REST method and returns the reply's text. Rejects on any failure. Not used by the app. */
export async function sendGeneralRestWebServiceRequest(
  registration: Record<'ApplicationCode' | 'TokenID' | 'PlatForm' | 'UserReferenceID', string>,
): Promise<string> {
  if (!(await networkCheck())) throw new Error(ERROR_NETWORK_WEAK)
  // The address is read from the store at the time of the call, not from the imported constant of
  // the same name.
  const service = store.get('PUSH_NOTIFICATION_MANIFEST_SERVICE_URL')
  return invokeRestNatAsyncWebService(service, PUSH_NOTIFICATION_REGISTER_WEB_SERVICE_METHOD, 'POST', JSON.stringify(registration))
}
