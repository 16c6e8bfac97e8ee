import { TEST_REVERSESYNC_WEB_SERVICE_METHOD } from '../base/codes/serverMethods'
import { ShownFailure } from '../base/failure'
import { COURSE_MANIFEST_SERVICE_URL } from '../base/settings/configuration'
import { ERROR_NETWORK_WEAK } from '../base/text/messages'
import { CANCELLED } from '../base/wire/cancelled'
import { type Parameter, soapAction, soapEnvelope } from '../base/wire/envelope'
import { exceptionOf, failedReply, type Reply, replyOf, type TransportResult } from '../base/wire/reply'
import type { RequestKey } from '../plugin/Downloader'
import { cancelRequest, postEnvelope, RestWebService, ZORVFileUpload } from '../plugin/transport'
import { postFromPage } from './pageTransport'

/** Posts an envelope through the device and returns the raw HTTP result. */
export const post = (method: string, envelope: string, requestKey?: RequestKey): Promise<TransportResult> =>
  postEnvelope({ url: COURSE_MANIFEST_SERVICE_URL, method, soapAction: soapAction(method), envelope, requestKey })

interface RequestFormat {
  /** The element around the parameters; empty for none. */
  wrapper?: string
  send: typeof post
}

const defaultFormat: RequestFormat = { send: post }

/** Methods that need a different envelope or transport. */
const formats: Partial<Record<string, RequestFormat>> = {
  GetYears: { wrapper: '', send: postFromPage },
  GetStudentSummaryReport: { wrapper: 'StudentSummaryReportRequest', send: postFromPage },
  [TEST_REVERSESYNC_WEB_SERVICE_METHOD]: { wrapper: '', send: post },
}

/**
 * Calls a SOAP method. Failures resolve as a reply with `exception`. With a request key, `cancelNatAsyncWebService` can
 * cancel it, which rejects with a `ShownFailure`.
 */
export async function invokeAsyncWebService(
  method: string,
  parameters: readonly Parameter[] = [],
  requestKey?: RequestKey,
): Promise<Reply> {
  const { wrapper, send } = formats[method] ?? defaultFormat
  try {
    return replyOf(await send(method, soapEnvelope(method, parameters, new Date(), wrapper), requestKey))
  } catch (error) {
    const message = messageOf(error)
    if (message === CANCELLED) throw new ShownFailure(message)
    return failedReply(`err${message}. `)
  }
}

export const cancelNatAsyncWebService = (requestKey: RequestKey) => cancelRequest(requestKey)

/** Uploads a device file and returns the service's JSON text. */
export const UploadingFilesZORV = (url: string, filePath: string, isPenAndPaper: boolean) =>
  textOrFailure(() => ZORVFileUpload(url, filePath, isPenAndPaper))

export const invokeRestNatAsyncWebService = (url: string, restMethod: string, httpMethod: string, requestBody: string) =>
  textOrFailure(() => RestWebService(`${url}/${restMethod}`, httpMethod, soapAction(restMethod), requestBody))

async function textOrFailure(call: () => Promise<TransportResult>): Promise<string> {
  const result = await call().catch(() => {
    throw new Error(ERROR_NETWORK_WEAK)
  })
  const exception = exceptionOf(result)
  if (exception) throw new Error(exception)
  return result.response
}

const messageOf = (error: unknown) => (error instanceof Error ? error.message : String(error))
