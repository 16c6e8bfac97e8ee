import { isIos } from '../base/settings/settings'
import type { TransportResult } from '../base/wire/reply'
import { native } from './bridge'
import type { RequestKey } from './Downloader'

/** The transport on Android. */
interface WS1 {
  WS1(
    args: [url: string, method: string, soapAction: string, envelope: string, requestKey: RequestKey | undefined],
  ): Promise<TransportResult>
  /** Cancels the request or download with this key. */
  cancel(args: [requestKey: RequestKey]): Promise<void>
  RestWebService(args: RestRequest): Promise<TransportResult>
  ZORVFileUpload(args: [url: string, filePath: string, isPenAndPaper: boolean]): Promise<TransportResult>
}

/** The transport on iOS: no request key, and replies come percent-escaped. */
export interface IosTransport {
  PostWebService(args: [envelope: string, soapAction: string, url: string, method: string]): Promise<TransportResult>
  CancelRequest(args: [requestKey: RequestKey]): Promise<void>
  PostWebServiceREST(args: [request: RestRequest]): Promise<TransportResult>
}

declare module './services' {
  interface Services {
    WS1: WS1
  }
  interface DownloaderService extends IosTransport {}
}

export type RestRequest = [url: string, httpMethod: string, soapAction: string, body: string]

interface SoapRequest {
  url: string
  method: string
  soapAction: string
  envelope: string
  /** Lets `cancelRequest` stop the request, on Android. */
  requestKey?: RequestKey
}

export async function postEnvelope({ url, method, soapAction, envelope, requestKey }: SoapRequest): Promise<TransportResult> {
  return isIos()
    ? unescaped(await native('Downloader', 'PostWebService', [envelope, soapAction, url, method]))
    : native('WS1', 'WS1', [url, method, soapAction, envelope, requestKey])
}

export const cancelRequest = (requestKey: RequestKey) =>
  isIos() ? native('Downloader', 'CancelRequest', [requestKey]) : native('WS1', 'cancel', [requestKey])

/** Not used by the app. */
export async function RestWebService(...request: RestRequest): Promise<TransportResult> {
  return isIos() ? unescaped(await native('Downloader', 'PostWebServiceREST', [request])) : native('WS1', 'RestWebService', request)
}

export const ZORVFileUpload = (url: string, filePath: string, isPenAndPaper: boolean) =>
  native('WS1', 'ZORVFileUpload', [url, filePath, isPenAndPaper])

/** Line breaks are dropped. Backslashes occur only in paths and become slashes. */
const replacements: Partial<Record<string, string>> = { '%0D': '', '%0A': '', '%5C': '/' }

/** Undoes the escaping of replies on iOS (downloads are escaped differently). */
const unescaped = (result: TransportResult): TransportResult => ({
  ...result,
  response: result.response
    .replaceAll('&amp;', '&')
    // In one pass, since an escaped "%" may be followed by what looks like another code.
    .replace(/%(25|3C|3E|20|22|5B|5D|0D|0A|5C)/g, code => replacements[code] ?? decodeURIComponent(code)),
})
