import { ShownFailure } from '../../../base/failure'
import { userPackageRequest } from '../../../base/packages/userPackage'
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../../base/text/messages'
import { ASCIIToString, StringToASCII } from '../../../base/text/text'
import { xml } from '../../../base/wire/xml'
import { selectRecords, updateRecordToTable } from '../../../database/access'
import { alertedFailure, showAlert } from '../../../plugin/dialogs'
import { encryptSenData, readSecret } from '../../../plugin/encryption'
import { clearAccountEvent, refreshTeacherRecord } from '../../../plugin/synchronisation'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import { hndlWSResp } from '../../../webservice/zip'

export interface Secrets {
  password: string
  question: string
  answer: string
}

/** Reads the secrets from the teacher's stored record. */
export async function secretsOf(userId: string): Promise<Secrets> {
  const [user] = await selectRecords<Row<'UserDetails'>>(sql`
    select Password, SecurityQuestion, SecurityAnswer from UserDetails where UserID = ${userId}`)
  return {
    password: await readSecret(user?.Password),
    question: ASCIIToString(user?.SecurityQuestion ?? ''),
    answer: ASCIIToString(await readSecret(user?.SecurityAnswer)),
  }
}

/** A teacher's new secrets. After a reset by one-time code, question and answer are empty and the old ones stay. */
export interface Change extends Secrets {
  userId: string
  loginName: string
  /** Empty where the teacher has forgotten it. */
  oldPassword: string
}

/** The school refused the new password; the message has been shown. */
export class PasswordRefused extends ShownFailure {
  override name = 'PasswordRefused'
}

async function passwordRefused(): Promise<PasswordRefused> {
  const message = 'Password not changed,please try again later'
  await showAlert(message)
  return new PasswordRefused(message)
}

/** The last change that the school may have made without an answer arriving, as JSON. */
let unconfirmed = ''

/**
 * Changes the teacher's password and security question at the school, and returns what applies there now. If she has typed no security
 * answer, her present question and answer are kept.
 */
export async function sendChangePasswordRequest(typed: Change): Promise<Change> {
  const attempt = JSON.stringify([typed.userId, typed.password, typed.question, typed.answer])
  if (attempt === unconfirmed && (await isMade(typed))) return typed
  const change = typed.oldPassword && !typed.answer ? await withPresentQuestion(typed) : typed
  if (!change) return typed
  const { userId, loginName, password, oldPassword, question, answer } = change
  unconfirmed = attempt
  const reply = await sendGeneralWebServiceRequest(
    xml`<ChangePassword><changePassword LoginName="${loginName}" Password="${password}" SecreatQuestion="${question}" Hintanswer="${answer}" UserID="${userId}" Status="" OldPassword="${oldPassword}"></changePassword></ChangePassword>`,
    { isZipRequired: 0 },
  )
  if (reply.exception) throw await alertedFailure(ERROR_NETWORK_NOT_AVAILABLE)
  // If the connection closes before the answer, browsers send the request again by themselves, and the school refuses the second one.
  const isChanged = reply.statusCode === 'S001' || (await isMade(change))
  unconfirmed = ''
  if (!isChanged) throw await passwordRefused()
  return change
}

/** Returns whether the school has already made a change of the password. */
async function isMade({ loginName, password, oldPassword }: Change): Promise<boolean> {
  if (password === oldPassword) return false
  // Tried first, because the platform may lock the account after several attempts with a password that does not work.
  if (oldPassword && (await isInForce(loginName, oldPassword))) return false
  return isInForce(loginName, password)
}

async function isInForce(loginName: string, password: string): Promise<boolean> {
  const reply = await sendGeneralWebServiceRequest(userPackageRequest({ loginName, password }), { isZipRequired: 1 })
  if (reply.exception) throw await alertedFailure(ERROR_NETWORK_NOT_AVAILABLE)
  // Fetching the reply's zip deletes it at the school.
  await hndlWSResp(reply, { isAlwaysZip: true, isInBackground: true }).catch(() => {})
  return reply.statusCode === 'S001'
}

/**
 * Completes a change of the password alone. The request has to carry the security question and its answer, which may have been
 * changed elsewhere. Returns nothing if the school has made the change already, at an earlier visit whose answer was lost.
 */
async function withPresentQuestion(change: Change): Promise<Change | undefined> {
  const statusCode = await refreshTeacherRecord(change.oldPassword).catch(() => '')
  if (!statusCode) throw await alertedFailure(ERROR_NETWORK_NOT_AVAILABLE)
  const { password, question, answer } = await secretsOf(change.userId)
  if (statusCode !== 'S001') {
    // Not if she has typed the old password, perhaps a wrong one, since the platform may lock the account after several attempts.
    if (change.oldPassword === password && (await isInForce(change.loginName, change.password))) return
    throw await passwordRefused()
  }
  return { ...change, question, answer }
}

/** Stores the new secrets if they belong to this device's teacher. A colleague's reset on this device changes nothing. */
export async function storeChange({ userId, password, question, answer }: Change): Promise<void> {
  if (userId !== store.get('UserID')) return
  const [Password = '', SecurityAnswer = ''] = await encryptSenData([password, StringToASCII(answer)])
  const security = answer ? sql`, SecurityQuestion = ${StringToASCII(question)}, SecurityAnswer = ${SecurityAnswer}` : sql``
  await updateRecordToTable('UserDetails', sql`IsFirstTimePasswordUpdated = 1, Password = ${Password}${security}`, sql`UserID = ${userId}`)
  // A silent synchronisation may have met the new password before it was stored here.
  await clearAccountEvent()
  store.set('isFirstTimePasswordUpdated', 1)
  store.set('Password', Password)
  if (answer) store.set('SecurityQuestion', question)
}
