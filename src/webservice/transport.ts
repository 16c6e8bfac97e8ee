import { CANCELLED } from '../base/cancelled'
import { type Parameter, soapAction, soapEnvelope } from '../base/envelope'
import { ShownFailure } from '../base/failure'
import { exceptionOf, failedReply, type Reply, replyOf, type TransportResult } from '../base/reply'
import type { RequestKey } from '../plugin/Downloader'
import { cancelRequest, postEnvelope, RestWebService, ZORVFileUpload } from '../plugin/transport'

export interface Request {
  method: string
  url: string
  /** Lets `cancelNatAsyncWebService` stop the request. */
  requestKey?: RequestKey
}

/** Sends parameters to a method of the platform's services. Whatever happens becomes one reply. */
export const invokeAsyncWebService = (request: Request, parameters: readonly Parameter[]): Promise<Reply> =>
  invokeAsyncWebServiceWithEnvelope(request, soapEnvelope(request.method, parameters, new Date()))

export async function invokeAsyncWebServiceWithEnvelope(request: Request, envelope: string): Promise<Reply> {
  try {
    return replyOf(await post(request, envelope))
  } catch (error) {
    const message = messageOf(error)
    if (message === CANCELLED) throw new ShownFailure(message)
    return failedReply(`err${message}. `)
  }
}

/** For requests whose answer lies in the transport itself. */
export const post = ({ method, url, requestKey }: Request, envelope: string): Promise<TransportResult> =>
  postEnvelope({ method, url, requestKey, envelope, soapAction: soapAction(method) })

export const cancelNatAsyncWebService = (requestKey: RequestKey) => cancelRequest(requestKey)

/** Uploads a file of the device; the service answers with a JSON text. */
export const UploadingFilesZORV = (url: string, filePath: string, isPenAndPaper: boolean) =>
  textOrFailure(() => ZORVFileUpload(url, filePath, isPenAndPaper))

export const invokeRestNatAsyncWebService = (url: string, restMethod: string, httpMethod: string, requestBody: string) =>
  textOrFailure(() => RestWebService(`${url}/${restMethod}`, httpMethod, soapAction(restMethod), requestBody))

async function textOrFailure(call: () => Promise<TransportResult>): Promise<string> {
  const result = await call().catch(() => undefined)
  const exception = result ? exceptionOf(result) : ''
  if (exception) throw new Error(exception)
  if (!result?.response) throw new Error('Network is weak please try again later')
  return result.response
}

const messageOf = (error: unknown) => (error instanceof Error ? error.message : String(error))
