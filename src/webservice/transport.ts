import { TEST_REVERSESYNC_WEB_SERVICE_METHOD } from '../base/codes/serverMethods'
import { messageOf, ShownFailure } from '../base/failure'
import { log } from '../base/log'
import { COURSE_MANIFEST_SERVICE_URL } from '../base/settings/configuration'
import { ERROR_NETWORK_WEAK, ERROR_XHR_REQUEST_FAILED, failureLogLine } from '../base/text/messages'
import { CANCELLED } from '../base/wire/cancelled'
import { type Parameter, soapAction, soapEnvelope } from '../base/wire/envelope'
import { exceptionOf, failedReply, type Reply, replyOf, type TransportResult } from '../base/wire/reply'
import type { RequestKey } from '../plugin/Downloader'
import { cancelRequest, postEnvelope, RestWebService, ZORVFileUpload } from '../plugin/transport'
import { postFromPage } from './pageTransport'

/** Posts an envelope through the device and returns the raw HTTP result. */
export const post = (method: string, envelope: string, requestKey?: RequestKey): Promise<TransportResult> =>
  postEnvelope({ url: COURSE_MANIFEST_SERVICE_URL, method, soapAction: soapAction(method), envelope, requestKey })

/** How a request is wrapped and carried. */
export interface RequestForm {
  /** The element around the parameters, if it is not the usual one; empty for none. */
  wrapper?: string
  omitsTime?: boolean
  send: typeof post
}

/** Builds the envelope in the given form, sends it and returns the raw HTTP result. */
export const sendInForm = (form: RequestForm, method: string, parameters: readonly Parameter[], requestKey?: RequestKey) =>
  form.send(method, soapEnvelope(method, parameters, form.omitsTime ? undefined : new Date(), form.wrapper), requestKey)

/** The report services escape their replies once more than the others. */
async function postToReportService(method: string, envelope: string): Promise<TransportResult> {
  const result = await postFromPage(method, envelope)
  return { ...result, response: result.response.replaceAll('&amp;', '&') }
}

/** Methods that need a different envelope or transport. */
const forms: Partial<Record<string, RequestForm>> = {
  GetYears: { wrapper: '', send: postToReportService },
  GetStudentSummaryReport: { wrapper: 'StudentSummaryReportRequest', send: postToReportService },
  [TEST_REVERSESYNC_WEB_SERVICE_METHOD]: { wrapper: '', send: post },
}

/**
 * Calls a SOAP method. Failures resolve as a reply with `exception`. With a request key, `cancelNatAsyncWebService` can
 * cancel it, which rejects with a `ShownFailure`.
 */
export const invokeAsyncWebService = (method: string, parameters: readonly Parameter[] = [], requestKey?: RequestKey) =>
  requestReply(forms[method] ?? { send: post }, method, parameters, requestKey)

/** Calls a method of the tracking reports, whose wrapper is named after the method. Not used by the app. */
export const AsyncWSUtilityTrackingRep = (method: string, parameters: readonly Parameter[] = []) =>
  requestReply({ wrapper: `${method}Request`, send: post }, method, parameters)

async function requestReply(...request: Parameters<typeof sendInForm>): Promise<Reply> {
  try {
    return replyOf(await sendInForm(...request))
  } catch (error) {
    const message = messageOf(error)
    if (message === CANCELLED) throw new ShownFailure(message)
    log.error(failureLogLine(ERROR_XHR_REQUEST_FAILED, message))
    return failedReply(`err${message}. `)
  }
}

export const cancelNatAsyncWebService = (requestKey: RequestKey) => cancelRequest(requestKey)

/** Uploads a device file and returns the service's JSON text. */
export const UploadingFilesZORV = (url: string, filePath: string, isPenAndPaper: boolean) =>
  textOrFailure(() => ZORVFileUpload(url, filePath, isPenAndPaper))

/** Not used by the app. */
export const invokeRestNatAsyncWebService = (url: string, restMethod: string, httpMethod: string, requestBody: string) =>
  textOrFailure(() => RestWebService(`${url}/${restMethod}`, httpMethod, soapAction(restMethod), requestBody))

async function textOrFailure(call: () => Promise<TransportResult>): Promise<string> {
  const result = await call().catch(error => {
    log.error(failureLogLine(ERROR_XHR_REQUEST_FAILED, messageOf(error)))
    throw new Error(ERROR_NETWORK_WEAK)
  })
  const exception = exceptionOf(result)
  if (exception) throw new Error(exception)
  return result.response
}
