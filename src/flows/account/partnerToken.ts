import { ShownFailure } from '../../base/failure'
import { userPackageRequest } from '../../base/packages/userPackage'
import { store } from '../../base/store/store'
import { ERROR_ERP_LOGIN_FAILED, ERROR_NETWORK_NOT_AVAILABLE } from '../../base/text/messages'
import { xml } from '../../base/wire/xml'
import { closeApplication } from '../../plugin/app'
import { showAlert } from '../../plugin/dialogs'
import { getTokenID } from '../../plugin/launchValues'
import { networkCheck } from '../../plugin/network'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { requestJson } from '../../webservice/requestJson'
import { hndlWSResp, RefusedReply } from '../../webservice/zip'
import { requireApplicationSettings } from './settings'
import { completeSignIn } from './signIn'
import { readXmlFileData, userPackageOptions } from './userRecord'

/**
 * Returns the id of the teacher whose token a partner app passed, or undefined without a token. Closes the app if the
 * token is invalid or belongs to another teacher than this device's.
 */
export async function teacherOfPartner(): Promise<string | undefined> {
  const handOver = await getTokenID().catch(() => undefined)
  if (!handOver) return undefined
  if (!(await networkCheck())) throw await alertAndExit(ERROR_NETWORK_NOT_AVAILABLE)
  const userId = await AuthenticateERPUser(handOver)
  if (store.get('UserID') && store.get('UserID') !== userId) throw await alertAndExit('Multiple User login not supported.')
  return userId
}

async function AuthenticateERPUser(handOver: string): Promise<string> {
  const [token = '', organisation = ''] = handOver.split('~')
  const { statusCode, userID } = await requestJson<{ userID: string | number }>(
    'AuthenticateERPUser',
    xml`<ValidateERP><ERP token="${token}" orgId="${organisation}" roleName="Teacher"></ERP></ValidateERP>`,
  ).catch(async error => {
    const isUnknown = error instanceof RefusedReply && error.reply.statusCode === 'E001'
    throw await alertAndExit(isUnknown ? 'Please register to Brisel Velmonta Platform.' : ERROR_ERP_LOGIN_FAILED)
  })
  if (statusCode !== 'U001' || !userID || userID === 'undefined') throw await alertAndExit(ERROR_ERP_LOGIN_FAILED)
  return String(userID)
}

/** Signs the teacher in without a password, and opens the page that comes next. */
export async function signInTeacherOfPartner(userId: string): Promise<void> {
  await requireApplicationSettings().catch(closeAndRethrow)
  store.set('isERPLogin', 1)
  try {
    const reply = await sendGeneralWebServiceRequest(userPackageRequest({ userId }), { isZipRequired: 1 })
    await readXmlFileData(await hndlWSResp(reply, userPackageOptions), '')
  } catch (error) {
    console.warn('The sign-in through a partner app failed:', error)
    throw await alertAndExit(ERROR_ERP_LOGIN_FAILED)
  }
  store.set('loginName', store.get('UserName'))
  await completeSignIn().catch(closeAndRethrow)
}

async function closeAndRethrow(failure: unknown): Promise<never> {
  await closeApplication()
  throw failure
}

/** Shows an alert, closes the app and returns a `ShownFailure`. The teacher has to start again from the partner app. */
async function alertAndExit(message: string): Promise<ShownFailure> {
  await showAlert(message)
  await closeApplication()
  return new ShownFailure(message)
}
