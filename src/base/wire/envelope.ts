import { readSettings } from '../settings/settings'
import { Xml, xml } from './xml'

const SOAP_NAMESPACE = 'http://www.w3.org/2003/05/soap-envelope'

export interface Parameter {
  name: string
  value: Xml
  /** The platform expects a space before some parameters of `UploadTestXML`. */
  hasSpaceBefore?: boolean
}

/**
 * Builds the SOAP envelope. The platform is strict about whitespace: one space before the wrapper, none elsewhere. `now`
 * is the device's time, from which the platform derives its clock offset; the oldest requests have none. An empty `wrapper`
 * omits the element around the parameters.
 */
export function soapEnvelope(method: string, parameters: readonly Parameter[], now: Date | undefined, wrapper = 'GetDataRequest'): string {
  const namespace = readSettings().serviceNamespace
  const request = parameters.map(({ name, value, hasSpaceBefore }) => xml`${hasSpaceBefore ? ' ' : ''}${element(name, value)}`)
  const action = element(method, wrapper ? new Xml(` ${element(wrapper, request)}`) : request)
  const time = now ? element('Time', xml`${timeText(now)}`) : []
  return xml`<soap:Envelope xmlns:soap="${SOAP_NAMESPACE}" xmlns:tem="${namespace}"><soap:Header/><soap:Body>${action}${time}</soap:Body></soap:Envelope>`
    .text
}

const element = (name: string, content: Xml | readonly Xml[]) => xml`<tem:${name}>${content}</tem:${name}>`

const timeText = (now: Date) =>
  `${now.getDate()}/${now.getMonth() + 1}/${now.getFullYear()} @ ${now.getHours()}:${now.getMinutes()}:${now.getSeconds()}`

/** Builds the parameters of `DeleteFiles` from the zip's server path, as given in the reply. */
export const deleteZipParameters = (zipFile: string): Parameter[] => [{ name: 'ZipFile', value: xml`<tem:string>${zipFile}</tem:string>` }]

/** Returns the SOAP action URI of a method. */
export const soapAction = (method: string) => readSettings().serviceNamespace + method

/**
 * Wraps an operation in the CDATA document that nearly every request takes as its parameter. `isZipRequired` asks for a
 * zipped (1) or inline (0) answer; some operations omit it.
 */
export const requestDocument = (operation: Xml, isZipRequired?: 0 | 1): Xml => {
  const answer = isZipRequired === undefined ? [] : [xml`<isZipRequired>${isZipRequired}</isZipRequired>`]
  return new Xml(`<![CDATA[${xml`<XmlData>${operation}${answer}</XmlData>`}]]>`)
}
