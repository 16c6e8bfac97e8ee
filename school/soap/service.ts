/*
 * Turns a posted SOAP request into a response. The call is parsed, its headers are checked against
 * it, and its name selects the handler, whose reply is wrapped in an envelope. A Refusal thrown on
 * the way is logged and becomes a 400 fault, while other errors pass on to the caller.
 */
import { basename } from 'node:path'
import { type Faults, withFaults } from '../faults'
import type { Handler, School } from '../handler'
import { Refusal } from '../Refusal'
import { session } from '../session'
import { keepZip } from '../zips'
import { type Call, olderMethods, readCall, SERVICES, SOAP } from './call'
import { zipReply } from './replies'
import { textEnding, withTextEnding } from './textEnding'
import { Xml, xml } from './xml'

interface Service {
  /** By file: "./GetServerDateTime.ts", "./GetData/SecureQuestions.ts". */
  handlers: Record<string, Handler>
  school: School
  faults: Faults
}

/** The requests that need no session. */
const signIns = ['GetData/users', 'AuthenticateERPUser/ValidateERP']

export async function answerCall(request: Request, { handlers, school, faults }: Service): Promise<Response> {
  try {
    const call = readCall(await request.text(), request.headers.has('SOAPAction'))
    checkHeaders(request, call)
    const handle = handlers[`./${call.name}.ts`]
    if (!handle) throw new Refusal(`There is no request ${call.name}`)
    // Comes after the handler lookup, so an unknown request gets 400 even when the session is
    // over. Sign-ins must pass, or a visitor could not begin a new session.
    if (session(school).isOver && !signIns.includes(call.name)) return new Response('The session has ended', { status: 401 })
    // The await keeps a rejection inside this try; without it, a Refusal from a handler would skip
    // the catch. Faults go by the last part of the name, SecureQuestions for
    // GetData/SecureQuestions.
    return await withFaults(request, faults, basename(call.name), async () => envelope(200, await resultOf(call, handle, school)))
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    school.log(`The school refuses a request: ${error.message}`)
    return envelope(400, faultOf(error))
  }
}

function checkHeaders({ headers }: Request, { method }: Call): void {
  const type = headers.get('Content-Type') ?? ''
  const isOlder = method in olderMethods || headers.has('SOAPAction')
  const wanted = isOlder ? 'text/xml' : 'application/soap+xml'
  if (!type.startsWith(`${wanted};`)) throw new Refusal(`Content-Type of ${method} is to be ${wanted}`)
  // Older calls carry the action in a header of its own, the others as a parameter of
  // Content-Type.
  const action = isOlder ? headers.get('SOAPAction') : /action="(.*?)"/.exec(type)?.[1]
  if (action !== SERVICES + method) throw new Refusal(`The action in the headers is not that of ${method}`)
}

async function resultOf(call: Call, handle: Handler, school: School): Promise<Xml> {
  const { method, name } = call
  // The ending has to be added before keepZip packs the documents, while they are still text.
  const reply = withTextEnding(await handle(call, school), textEnding(school).text)
  const result = reply instanceof Xml ? reply : zipReply(await keepZip(school.zips, basename(name), reply.zip), reply.statuses)
  return xml`<${method}Response xmlns="${SERVICES}"><${method}Result>${result}</${method}Result></${method}Response>`
}

const faultOf = ({ message }: Refusal) => xml`
  <soap:Fault>
    <soap:Code><soap:Value>soap:Sender</soap:Value></soap:Code>
    <soap:Reason><soap:Text xml:lang="en">${message}</soap:Text></soap:Reason>
  </soap:Fault>`

const envelope = (status: number, body: Xml) =>
  new Response(xml`<soap:Envelope xmlns:soap="${SOAP}"><soap:Body>${body}</soap:Body></soap:Envelope>`.text, {
    status,
    headers: { 'Content-Type': 'application/soap+xml; charset=utf-8' },
  })
