import { DASHBOARD_DATA_WEB_SERVICE_METHOD } from '../base/codes/serverMethods'
import { requestDocument } from '../base/wire/envelope'
import { offlineReply, type Reply } from '../base/wire/reply'
import type { Xml } from '../base/wire/xml'
import type { RequestKey } from '../plugin/Downloader'
import { networkCheck } from '../plugin/network'
import { invokeAsyncWebService } from './transport'

export interface RequestOptions {
  /** 1 asks for a zip file, 0 for an answer inside the reply; some operations know neither. */
  isZipRequired?: 0 | 1
  method?: string
  /** Lets `cancelNatAsyncWebService` stop the request. */
  requestKey?: RequestKey
}

/**
 * Sends an operation to the platform; the usual entry point for screens. A network or server failure resolves too, with
 * its reason in `exception`.
 */
export async function sendGeneralWebServiceRequest(
  operation: Xml,
  { isZipRequired, method = DASHBOARD_DATA_WEB_SERVICE_METHOD, requestKey }: RequestOptions = {},
): Promise<Reply> {
  if (!(await networkCheck())) return offlineReply()
  const document = requestDocument(operation, isZipRequired)
  return invokeAsyncWebService(method, [{ name: 'XmlInputText', value: document }], requestKey)
}
