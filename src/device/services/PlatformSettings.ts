/*
 * Fetches the teacher app's settings from the server and keeps them twice: as values in the store
 * and as a row in the `ApplicationSettings` table. `refresh` starts the request or joins the one
 * under way, and returns only its exception and status code. The settings themselves are read from
 * the store or the table afterwards.
 */
import { WEB_SERVICE_RESPONSE_SUCCESS } from '../../base/codes/replyStatus'
import { rowInsertion } from '../../base/sql/insertion'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { attributeOf, elementsOf, xml } from '../../base/wire/xml'
import type { Services } from '../../plugin/services'
import { sendOperation } from '../network/transport'
import { saveStore } from '../storage/storeBackup'

/**
 * The request under way, or undefined if there is none.
 */
let running: ReturnType<typeof fetchAndStore> | undefined

export const ApplicationSettings: Services['ApplicationSettings'] = {
  refresh() {
    // Calls that arrive meanwhile share one request and its result. Clearing it in `finally`
    // matters: after a failure, later calls would otherwise get the same rejected promise for
    // good.
    running ??= fetchAndStore().finally(() => {
      running = undefined
    })
    return running
  },
}

async function fetchAndStore() {
  const { exception, statusCode, data } = await sendOperation(
    xml`<getApplicationSettings><getApplicationSetting role="teacher"/></getApplicationSettings>`,
  )
  // With any other status, the settings from before stay in place.
  if (statusCode === WEB_SERVICE_RESPONSE_SUCCESS) await readMobileAppSettingsXmlFileData(data)
  return { exception, statusCode }
}

async function readMobileAppSettingsXmlFileData(content: Element): Promise<void> {
  const [setting] = elementsOf(content, 'ApplicationSetting')
  // A reply without the element changes neither store nor table.
  if (!setting) return
  // An attribute that is empty counts as absent and gets the default as well.
  const text = (name: string, absent: string) => attributeOf(setting, name).replaceAll('&quot;', '"') || absent
  // '1' gives 1, while a text that is no number, such as 'true', gives 0. The default applies only
  // to an absent attribute.
  const flag = (name: string, absent: 0 | 1) => Number.parseInt(text(name, String(absent)), 10) || 0
  const settings = {
    isTermsAndConditionsAcceptRequired: flag('isTermsAndConditionsFeatureRequired', 0),
    avialableMobileAppVersionCode: text('mobileAppVersionCode', '1'),
    isMobileAppUpdateMandatory: flag('isMobileAppUpdateMandatory', 1),
    isFirstTimePasswordChangeRequired: flag('isFirstTimePasswordChangeRequired', 0),
    isPreLoadedAssetsRequired: flag('isPreLoadedAssetsRequired', 0),
  }
  // Unlike the flags above, this one is spelt out, and only exactly 'True' gives 1.
  const isApplicationTrackingRequired = text('isApplicationUsageTrackingRequired', '') === 'True' ? 1 : 0
  const avialableMobileAppVersion = text('mobileAppVersion', '1.0.0.0')
  for (const [key, value] of Object.entries(settings)) store.set(key as keyof typeof settings, value)
  // The store and the table name this value differently, so it is kept out of `settings`, whose
  // names serve both.
  store.set('isApplicationUsageTrackingRequired', isApplicationTrackingRequired)
  // The row tells the sign-in that the settings are there.
  await saveStore([
    sql`delete from ApplicationSettings`,
    rowInsertion('ApplicationSettings', { ...settings, avialableMobileAppVersion, isApplicationTrackingRequired }),
  ])
}
