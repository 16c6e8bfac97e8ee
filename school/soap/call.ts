import { CDATASection, type Element } from 'slimdom'
import { Refusal } from '../Refusal'
import { childrenOf, nothing, text } from './readers'
import { deviceTime } from './values'
import { readXml } from './xml'

export const SOAP = 'http://www.w3.org/2003/05/soap-envelope'
export const SERVICES = 'https://demo.school/services/'

/** Methods of older services. They have their own headers, and their parameter wrapper is named differently or absent. */
export const olderMethods: Partial<Record<string, { wrapper?: string }>> = {
  GetYears: {},
  GetStudentSummaryReport: { wrapper: 'StudentSummaryReportRequest' },
}

/** A parsed SOAP call. */
export interface Call {
  method: string
  /** The method, with the operation behind it where a document names one: "GetServerDateTime", "GetData/SecureQuestions", "GetData/Alerts+TaskToDo". */
  name: string
  /** What there is to read: the element of the operation, XmlData if it holds several, or the element around the parameters. */
  content: Element
  isZipRequired?: string
}

/** Reads a call. One that a page posts with the older headers has no Time and may omit its wrapper, unless it is of `olderMethods`. */
export function readCall(envelope: string, hasOlderHeaders = false): Call {
  const { action, time } = bodyOf(readXml(envelope, 'The envelope'))
  const method = action.localName
  const isUntimed = hasOlderHeaders && !(method in olderMethods)
  if (isUntimed === Boolean(time)) throw new Refusal(`Body is to hold a method and ${isUntimed ? 'no ' : ''}Time`)
  const parameters = isUntimed && action.firstElementChild?.localName !== 'GetDataRequest' ? action : parametersOf(action)
  const [input, ...others] = childrenOf(parameters)
  if (input?.localName !== 'XmlInputText') return { method, name: method, content: parameters }
  if (others.length) throw new Refusal('XmlInputText is to be the only parameter')
  const { name, ...document } = readDocument(input)
  return { method, name: `${method}/${name}`, ...document }
}

/** Validates the envelope and returns the elements of its body. */
function bodyOf(envelope: Element): { action: Element; time?: Element } {
  if (envelope.localName !== 'Envelope' || envelope.namespaceURI !== SOAP) throw new Refusal('The request is no SOAP 1.2 envelope')
  const [header, body, ...strangers] = childrenOf(envelope)
  if (header?.localName !== 'Header' || body?.localName !== 'Body' || strangers.length) {
    throw new Refusal('Envelope is to hold Header and Body')
  }
  nothing(header)
  const [action, time, ...others] = childrenOf(body, SERVICES)
  if (!action || (time && time.localName !== 'Time') || others.length) throw new Refusal('Body is to hold a method and Time')
  if (time) text(deviceTime)(time)
  return { action, time }
}

function parametersOf(action: Element): Element {
  const { wrapper: name } = olderMethods[action.localName] ?? { wrapper: 'GetDataRequest' }
  if (!name || action.localName === 'UploadTestXML') return action
  const [wrapper, ...behind] = childrenOf(action)
  // The tracking reports name the wrapper after the method.
  if (!wrapper || ![name, `${action.localName}Request`].includes(wrapper.localName))
    throw new Refusal(`${action.localName} is to hold ${name}`)
  const stranger = behind.find(({ localName }) => localName !== 'ZipFile')
  if (stranger) throw new Refusal(`${stranger.localName} stands outside ${name}`)
  // The platform accepts a zip's path inside or after the wrapper.
  wrapper.append(...behind)
  return wrapper
}

function readDocument(input: Element): Pick<Call, 'name' | 'content' | 'isZipRequired'> {
  const [section, ...others] = input.childNodes
  if (!(section instanceof CDATASection) || others.length) throw new Refusal('XmlInputText is to hold one CDATA section')
  const root = readXml(section.data, 'The document')
  const zip = root.lastElementChild?.localName === 'isZipRequired' ? root.removeChild(root.lastElementChild) : undefined
  const operations = childrenOf(root, null)
  const [first, second] = operations
  if (root.localName !== 'XmlData' || !first || zip?.namespaceURI) {
    throw new Refusal('The document is to be XmlData with its operations, and isZipRequired behind them')
  }
  const name = operations.map(({ localName }) => localName).join('+')
  return { name, content: second ? root : first, isZipRequired: zip?.textContent ?? undefined }
}
