import type { TransportResult } from '../../base/wire/reply'
import type { RequestKey } from '../../plugin/Downloader'
import type { Services } from '../../plugin/services'
import type { IosTransport, RestRequest } from '../../plugin/transport'
import { cancelDownloads } from '../files/fileJobs'
import { readStoredFile } from '../files/storedFiles'
import { cancelRequests, send, sendEnvelope } from '../network/transport'

const callRest = ([url, method, soapAction, body]: RestRequest) =>
  send({ url, method, headers: { 'Content-Type': 'application/json; charset=utf-8', SOAPAction: soapAction }, body })

/** Returns the key for cancelling: the request key itself, or the first value of a list. */
const cancelKey = (requestKey: RequestKey = '') => String(typeof requestKey === 'object' ? (requestKey[0] ?? '') : requestKey)

async function cancel([requestKey]: [RequestKey]): Promise<void> {
  const key = cancelKey(requestKey)
  cancelRequests(key)
  cancelDownloads(key)
}

export const WS1: Services['WS1'] = {
  WS1: ([url, , soapAction, envelope, requestKey]) => sendEnvelope(url, soapAction, envelope, cancelKey(requestKey)),
  cancel,
  RestWebService: callRest,
  async ZORVFileUpload([url, filePath, isPenAndPaper]) {
    const file = await readStoredFile(filePath)
    const form = new FormData()
    form.append('file', file)
    form.append('isPenAndPaper', String(isPenAndPaper))
    return send({ url, body: form, uploadSize: file.size })
  },
}

export const iosTransport: IosTransport = {
  PostWebService: async ([envelope, soapAction, url]) => escaped(await sendEnvelope(url, soapAction, envelope)),
  CancelRequest: cancel,
  PostWebServiceREST: async ([request]) => escaped(await callRest(request)),
}

/** Escapes a reply as iOS does. Backslashes and line breaks are left alone, because unescaping changes them and would break JSON. */
const escaped = (result: TransportResult): TransportResult => ({
  ...result,
  response: result.response.replaceAll('&', '&amp;').replace(/[%<> "[\]]/g, encodeURIComponent),
})
