import { parseJsonTexts } from '../base/text/text'
import type { Xml } from '../base/wire/xml'
import { sendGeneralWebServiceRequest } from './request'
import { hndlWSResp } from './zip'

/** Calls a method that returns JSON, and parses it. The JSON's own `statusCode` gives the outcome. */
export async function requestJson<Answer>(method: string, operation: Xml): Promise<Partial<Answer> & { statusCode: string }> {
  const content = await hndlWSResp(await sendGeneralWebServiceRequest(operation, { method, isZipRequired: 0 }))
  return parseJsonTexts(content.textContent)
}
