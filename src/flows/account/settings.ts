import { WEB_SERVICE_RESPONSE_SUCCESS } from '../../base/codes/replyStatus'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../base/text/messages'
import { StringToASCII } from '../../base/text/text'
import { attributeOf, elementsOf, type Xml, xml } from '../../base/wire/xml'
import { insertRecordsToTable, selectRecords, updateRecordToTable } from '../../database/access'
import { refreshApplicationSettings } from '../../plugin/applicationSettings'
import { alertedFailure } from '../../plugin/dialogs'
import { toastedFailure } from '../../plugin/toast'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp } from '../../webservice/zip'

/**
 * Fetches and stores the platform's application settings. On failure the previous ones stay; with `isMandatory` it shows
 * an alert and throws.
 */
export async function getApplicationSettings(isMandatory: boolean): Promise<void> {
  try {
    const { exception, statusCode } = await refreshApplicationSettings()
    if (exception) throw toastedFailure(ERROR_NETWORK_NOT_AVAILABLE)
    if (statusCode !== WEB_SERVICE_RESPONSE_SUCCESS) throw new Error(`The server answered with status ${statusCode || 'none'}.`)
  } catch (error) {
    console.info('Failed to fetch data:', error)
    if (isMandatory) throw await alertedFailure('Failed to fetch data - E004')
  }
}

/** Whether the platform's settings have ever been stored on this device. */
export async function checkIsAppSettings(): Promise<boolean> {
  const settings = await selectRecords(sql`select Id from ApplicationSettings`)
  return settings.length > 0
}

/** Waits for the settings if the device has none yet. A sign-in needs them: they say whether terms must be accepted. */
export async function requireApplicationSettings(): Promise<void> {
  if (!(await checkIsAppSettings())) await getApplicationSettings(true)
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
    console.info('The security questions could not be fetched:', error)
  }
}

const ask = async (operation: Xml, isZipRequired: 0 | 1) => hndlWSResp(await sendGeneralWebServiceRequest(operation, { isZipRequired }))
