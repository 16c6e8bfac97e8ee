import { ShownFailure } from '../../../base/failure'
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../../base/text/messages'
import { ASCIIToString, StringToASCII } from '../../../base/text/text'
import { xml } from '../../../base/wire/xml'
import { selectRecords, updateRecordToTable } from '../../../database/access'
import { alertedFailure, showAlert } from '../../../plugin/dialogs'
import { encryptSenData, readSecret } from '../../../plugin/encryption'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'

export interface Secrets {
  password: string
  question: string
  answer: string
}

/** What the teacher's record on this device says. */
export async function secretsOf(userId: string): Promise<Secrets> {
  const [user] = await selectRecords<Row<'UserDetails'>>(sql`
    select Password, SecurityQuestion, SecurityAnswer from UserDetails where UserID = ${userId}`)
  return {
    password: await readSecret(user?.Password),
    question: ASCIIToString(user?.SecurityQuestion ?? ''),
    answer: ASCIIToString(await readSecret(user?.SecurityAnswer)),
  }
}

/** The new secrets of a teacher. Who came by a one-time code has neither question nor answer, and keeps the old ones. */
export interface Change extends Secrets {
  userId: string
  loginName: string
  /** Empty where the teacher has forgotten it. */
  oldPassword: string
}

/** The school has not taken the new password. The teacher has read so. */
export class PasswordRefused extends ShownFailure {
  override name = 'PasswordRefused'
}

export async function sendChangePasswordRequest({ userId, loginName, password, oldPassword, question, answer }: Change): Promise<void> {
  const reply = await sendGeneralWebServiceRequest(
    xml`<ChangePassword><changePassword LoginName="${loginName}" Password="${password}" SecreatQuestion="${question}" Hintanswer="${answer}" UserID="${userId}" Status="" OldPassword="${oldPassword}"></changePassword></ChangePassword>`,
    { isZipRequired: 0 },
  )
  if (reply.exception) throw await alertedFailure(ERROR_NETWORK_NOT_AVAILABLE)
  if (reply.statusCode === 'S001') return
  const message = 'Password not changed,please try again later'
  await showAlert(message)
  throw new PasswordRefused(message)
}

/**
 * Takes the secrets over into the record of the teacher whom this device serves. Somebody else may have used it to help
 * out with a forgotten password: that changes nothing here.
 */
export async function keepChange({ userId, password, question, answer }: Change): Promise<void> {
  if (userId !== store.get('UserID')) return
  const [Password = '', SecurityAnswer = ''] = await encryptSenData([password, StringToASCII(answer)])
  const security = answer ? sql`, SecurityQuestion = ${StringToASCII(question)}, SecurityAnswer = ${SecurityAnswer}` : sql``
  await updateRecordToTable('UserDetails', sql`IsFirstTimePasswordUpdated = 1, Password = ${Password}${security}`, sql`UserID = ${userId}`)
  store.set('isFirstTimePasswordUpdated', 1)
  store.set('Password', Password)
  if (answer) store.set('SecurityQuestion', question)
}
