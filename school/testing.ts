/*
 * Builds SOAP requests as plain strings: the result of `document` can be passed as an envelope's
 * parameters, and the envelope as the body of `post`. Give both the same method name, because it
 * names the element in the envelope and the action in the header.
 */
import { SERVICES, SOAP } from './soap/call'

/** An envelope as the app writes it. */
export const envelope = (method: string, parameters = '') =>
  `<soap:Envelope xmlns:soap="${SOAP}" xmlns:tem="${SERVICES}"><soap:Header/><soap:Body><tem:${method}> ` +
  `<tem:GetDataRequest>${parameters}</tem:GetDataRequest></tem:${method}><tem:Time>5/3/2024 @ 9:7:3</tem:Time></soap:Body></soap:Envelope>`

/**
 * The operation is inserted as it is, so it has to be markup already and must not contain "]]>",
 * which would end the CDATA section early.
 */
export const document = (operation: string, isZipRequired: 0 | 1) =>
  `<tem:XmlInputText><![CDATA[<XmlData>${operation}<isZipRequired>${isZipRequired}</isZipRequired></XmlData>]]></tem:XmlInputText>`

/** Builds the `fetch` options that post an envelope. */
export const post = (method: string, body: string, headers: Record<string, string> = {}) => ({
  method: 'POST',
  headers: { 'Content-Type': `application/soap+xml; charset=utf-8; action="${SERVICES}${method}"`, ...headers },
  body,
})
