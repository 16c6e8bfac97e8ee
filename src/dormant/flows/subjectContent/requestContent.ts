import type { Xml } from '../../../base/wire/xml'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import { contentIfAny } from '../../../webservice/zip'

/** Sends a request and returns the content of its reply. Returns nothing after a silent refusal or a toasted failure. */
export const requestContent = async (operation: Xml) => contentIfAny(await sendGeneralWebServiceRequest(operation, { isZipRequired: 0 }))
