import { readSettings } from '../settings/settings'
import { Xml, xml } from './xml'

const SOAP_NAMESPACE = 'http://www.w3.org/2003/05/soap-envelope'

export interface Parameter {
  name: string
  value: Xml
}

/**
 * The platform reads this text strictly: one blank before the wrapper, none elsewhere. `now` is the device's own time;
 * the platform notes by it how far a device's clock is off. An empty `wrapper` leaves the element around the parameters out.
 */
export function soapEnvelope(method: string, parameters: readonly Parameter[], now: Date, wrapper = 'GetDataRequest'): string {
  const namespace = readSettings().serviceNamespace
  const request = parameters.map(({ name, value }) => element(name, value))
  const action = element(method, wrapper ? new Xml(` ${element(wrapper, request)}`) : request)
  return xml`<soap:Envelope xmlns:soap="${SOAP_NAMESPACE}" xmlns:tem="${namespace}"><soap:Header/><soap:Body>${action}${element('Time', xml`${timeText(now)}`)}</soap:Body></soap:Envelope>`
    .text
}

const element = (name: string, content: Xml | readonly Xml[]) => xml`<tem:${name}>${content}</tem:${name}>`

const timeText = (now: Date) =>
  `${now.getDate()}/${now.getMonth() + 1}/${now.getFullYear()} @ ${now.getHours()}:${now.getMinutes()}:${now.getSeconds()}`

/** What `DeleteFiles` is asked with: the server's own path of a zip, as it stands in the reply. */
export const deleteZipParameters = (zipFile: string): Parameter[] => [{ name: 'ZipFile', value: xml`<tem:string>${zipFile}</tem:string>` }]

/** The address of a method inside the services' namespace. */
export const soapAction = (method: string) => readSettings().serviceNamespace + method

/**
 * The one parameter of nearly every request: a document inside a CDATA section. `isZipRequired` asks for the answer
 * as a zip (1) or inside the reply (0); some operations know neither.
 */
export const requestDocument = (operation: Xml, isZipRequired?: 0 | 1): Xml => {
  const answer = isZipRequired === undefined ? [] : [xml`<isZipRequired>${isZipRequired}</isZipRequired>`]
  return new Xml(`<![CDATA[${xml`<XmlData>${operation}${answer}</XmlData>`}]]>`)
}
