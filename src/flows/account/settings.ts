import { rowInsertion } from '../../base/sql/insertion'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { StringToASCII } from '../../base/text/text'
import { attributeOf, elementsOf, type Xml, xml } from '../../base/wire/xml'
import { ExecArrOfQrys, insertRecordsToTable, selectRecords, updateRecordToTable } from '../../database/access'
import { alertedFailure } from '../../plugin/dialogs'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp } from '../../webservice/zip'

/**
 * Fetches and stores the platform's application settings. On failure the previous ones stay; with `isMandatory` it shows
 * an alert and throws.
 */
export async function getApplicationSettings(isMandatory: boolean): Promise<void> {
  try {
    const content = await ask(xml`<getApplicationSettings><getApplicationSetting role="teacher"/></getApplicationSettings>`, 0)
    await readMobileAppSettingsXmlFileData(content)
  } catch (error) {
    console.info('Failed to fetch data:', error)
    if (isMandatory) throw await alertedFailure('Failed to fetch data - E004')
  }
}

async function readMobileAppSettingsXmlFileData(content: Element): Promise<void> {
  const [setting] = elementsOf(content, 'ApplicationSetting')
  if (!setting) return
  const text = (name: string, absent: string) => attributeOf(setting, name).replaceAll('&quot;', '"') || absent
  const flag = (name: string, absent: 0 | 1) => Number.parseInt(text(name, String(absent)), 10) || 0
  const settings = {
    isTermsAndConditionsAcceptRequired: flag('isTermsAndConditionsFeatureRequired', 0),
    avialableMobileAppVersionCode: text('mobileAppVersionCode', '1'),
    isMobileAppUpdateMandatory: flag('isMobileAppUpdateMandatory', 1),
    isFirstTimePasswordChangeRequired: flag('isFirstTimePasswordChangeRequired', 0),
    isPreLoadedAssetsRequired: flag('isPreLoadedAssetsRequired', 0),
  }
  const isApplicationTrackingRequired = text('isApplicationUsageTrackingRequired', '') === 'True' ? 1 : 0
  const avialableMobileAppVersion = text('mobileAppVersion', '1.0.0.0')
  for (const [key, value] of Object.entries(settings)) store.set(key as keyof typeof settings, value)
  store.set('isApplicationUsageTrackingRequired', isApplicationTrackingRequired)
  // The row is written last: the sign-in takes it as proof that settings exist, and the start page may be left at any moment.
  await ExecArrOfQrys([
    sql`delete from ApplicationSettings`,
    rowInsertion('ApplicationSettings', { ...settings, avialableMobileAppVersion, isApplicationTrackingRequired }),
  ])
}

/** Whether the platform's settings have ever been stored on this device. */
export async function checkIsAppSettings(): Promise<boolean> {
  const settings = await selectRecords(sql`select Id from ApplicationSettings`)
  return settings.length > 0
}

/** Whether the teacher must change the password first. Never true after a partner sign-in, which has no password. */
export const isFirstPasswordChangeDue = () =>
  store.get('isFirstTimePasswordChangeRequired') === '1' &&
  store.get('isFirstTimePasswordUpdated') === '0' &&
  store.get('isERPLogin') !== '1'

/** Fetches and stores whether the teacher has accepted the terms, and their URL. */
export async function checkAndGetTermsAndConditions(): Promise<void> {
  const userId = store.get('UserID')
  try {
    const content = await ask(xml`<termsAndConditions><termsAndCondition userId="${userId}"/></termsAndConditions>`, 1)
    const [terms] = elementsOf(content, 'termsAndCondition')
    if (!terms) return
    const isAccepted = attributeOf(terms, 'isAccepted')
    store.set('isTermsAndConditionsAccepted', isAccepted)
    store.set('termsAndConditionsText', terms.textContent)
    await updateRecordToTable('UserDetails', sql`IsTermsAndConditionsAccepted = ${isAccepted}`, sql`UserID = ${userId}`)
  } catch (error) {
    console.info('Failed to fetch data:', error)
    throw await alertedFailure('Failed to fetch data - E005')
  }
}

/** Fetches and stores the security questions unless they are stored already. A failed fetch is only logged. */
export async function fetchSecurityQuestions(): Promise<void> {
  const [known] = await selectRecords(sql`select Id from SecurityQuestions limit 1`)
  if (known) return
  try {
    const content = await ask(xml`<SecureQuestions><SecureQuestion userid="${store.get('UserID')}"/></SecureQuestions>`, 0)
    const questions = elementsOf(content, 'SecurityQuestion').map(element => StringToASCII(attributeOf(element, 'question')))
    await insertRecordsToTable(
      'SecurityQuestions',
      ['SecurityQuestion'],
      questions.map(question => [question]),
    )
  } catch (error) {
    console.info('The security questions did not come:', error)
  }
}

const ask = async (operation: Xml, isZipRequired: 0 | 1) => hndlWSResp(await sendGeneralWebServiceRequest(operation, { isZipRequired }))
