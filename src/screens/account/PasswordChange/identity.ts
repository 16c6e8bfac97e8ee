/*
 * Asks the school's web service to confirm who a teacher is, by security question or by one-time
 * code. The exported functions build the XML and a table of messages per status code, and ask does
 * the rest: it sends the request, lets answerIn unwrap the reply and returns the answer only for
 * status S001. Other outcomes end in an exception after the user has been told, so callers need no
 * message of their own for them.
 */
import { ShownFailure } from '../../../base/failure'
import { SERVER_ERROR } from '../../../base/text/messages'
import type { Reply } from '../../../base/wire/reply'
import { type Xml, xml } from '../../../base/wire/xml'
import { showAlert } from '../../../plugin/dialogs'
import { toastedFailure } from '../../../plugin/toast'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import { hndlWSResp, RefusedReply } from '../../../webservice/zip'
import type { Channel, LoginStatus } from './channels'

/** The school rejected the proof of identity; the reason has been shown. */
export class IdentityRejected extends ShownFailure {
  /**
   * Callers can tell rejections apart by statusCode, which holds the school's code or one of the
   * two made up in answerIn.
   */
  override name = 'IdentityRejected'
  constructor(
    message: string,
    readonly statusCode: string,
  ) {
    super(message)
  }
}

const UNKNOWN_USER = 'Please enter valid User name or Contact school admin to retrieve your User name'

/** The request as a whole was refused. */
const REFUSED = 'refused'

/** Returns the teacher's id if the security question and answer match. */
export async function getDetailsOnUserName(userName: string, question: string, answer: string): Promise<string> {
  const { response } = await ask<{ response: { userId: string | number } }>(
    'GetDetailsOnUserName',
    xml`<GetDetails userName="${userName}" schoolCode="" includeOrganization="0" securityQuestion="${question}" securityAnswer="${answer}" roleName="Teacher"/>`,
    {
      U002: 'Please enter valid User Name or Contact school admin to retrieve your User name',
      U003: 'Invalid Security question and answer',
      '0002': 'Invalid school',
      [REFUSED]: UNKNOWN_USER,
    },
  )
  // The id may arrive as a number, so 501 becomes "501".
  return String(response.userId)
}

/** Fetches the teacher's e-mail address and phone number. */
export const getUserLoginStatus = (loginName: string) =>
  ask<LoginStatus>('GetUserLoginStatus', xml`<GetLoginStatus loginName="${loginName}" roleName="Teacher"/>`, {
    F001: UNKNOWN_USER,
    [REFUSED]: UNKNOWN_USER,
  })

/**
 * Only the attribute that fits the channel is filled: for 'phone', emailId stays empty and
 * phoneNumber gets the address. No refusals are listed, so each failure status reads SERVER_ERROR.
 */
export const generateOTPToResetPassword = (loginName: string, userId: string, { type, address }: Channel) =>
  ask(
    'GenerateOTPToResetPassword',
    xml`<GenerateOTP loginName="${loginName}" emailId="${type === 'email' ? address : ''}" phoneNumber="${type === 'phone' ? address : ''}" userId="${userId}" otpGenerationType="${type}"/>`,
  )

/**
 * Compared with the statusCode of an IdentityRejected, this separates an expired code from a wrong
 * one, which is O002.
 */
export const OTP_EXPIRED = 'S002'

export const validateUserOTP = (loginName: string, userId: string, code: string) =>
  ask('ValidateUserOTP', xml`<ValidateOTP loginName="${loginName}" OTP="${code}" userId="${userId}"/>`, {
    O002: 'Invalid OTP',
    [OTP_EXPIRED]: 'OTP is expired',
  })

async function ask<Answer>(method: string, question: Xml, refusals: Record<string, string> = {}): Promise<Answer> {
  const operation = xml`<${method}>${question}</${method}>`
  // Sending happens outside the try block of answerIn, so an error from the request itself passes
  // through unchanged.
  const answer = await answerIn<Answer>(await sendGeneralWebServiceRequest(operation, { isZipRequired: 0, method }))
  if (answer.statusCode === 'S001') return answer
  // Without a text for REFUSED, the refusal counts as a server failure and not as a rejected
  // identity: it is toasted and no IdentityRejected is thrown.
  if (answer.statusCode === REFUSED && !refusals[REFUSED]) throw toastedFailure(SERVER_ERROR)
  // Codes missing from the table, 'unreadable' among them, fall back to SERVER_ERROR.
  const message = refusals[answer.statusCode] ?? SERVER_ERROR
  // Waiting for the alert means that the caller regains control only after the message was shown.
  await showAlert(message)
  throw new IdentityRejected(message, answer.statusCode)
}

/** Unwraps the reply of a method that nests its own status. */
async function answerIn<Answer>(reply: Reply): Promise<Answer & { statusCode: string }> {
  try {
    return JSON.parse((await hndlWSResp(reply)).textContent)
  } catch (error) {
    // The user has already seen this failure; turning it into a status would make ask report it a
    // second time.
    if (error instanceof ShownFailure) throw error
    return { statusCode: error instanceof RefusedReply ? REFUSED : 'unreadable' } as Answer & { statusCode: string }
  }
}
