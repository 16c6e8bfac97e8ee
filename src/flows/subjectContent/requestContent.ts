import { ShownFailure } from '../../base/failure'
import type { Xml } from '../../base/wire/xml'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp, RefusedReply } from '../../webservice/zip'

/** Sends a request and returns the content of its reply. Returns nothing after a silent refusal or a toasted failure. */
export async function requestContent(operation: Xml): Promise<Element | undefined> {
  try {
    return await hndlWSResp(await sendGeneralWebServiceRequest(operation, { isZipRequired: 0 }))
  } catch (error) {
    if (!(error instanceof RefusedReply || error instanceof ShownFailure)) throw error
    console.info('A request failed:', error.message)
    return undefined
  }
}
