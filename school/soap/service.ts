import { basename } from 'node:path'
import { type Faults, withFaults, worldFor } from '../faults'
import type { Handler, School } from '../handler'
import { Refusal } from '../Refusal'
import { keepZip } from '../zips'
import { type Call, readCall, SERVICES, SOAP } from './call'
import { zipReply } from './replies'
import { Xml, xml } from './xml'

interface Service {
  /** By file: "./GetServerDateTime.ts", "./GetData/SecureQuestions.ts". */
  handlers: Record<string, Handler>
  school: School
  faults: Faults
  log(line: string): void
}

export async function answerCall(request: Request, { handlers, school, faults, log }: Service): Promise<Response> {
  try {
    const call = readCall(await request.text())
    checkType(request, call)
    const handle = handlers[`./${call.name}.ts`]
    if (!handle) throw new Refusal(`There is no request ${call.name}`)
    const visited = { ...school, world: worldFor(request, faults, school.world) }
    return await withFaults(request, faults, basename(call.name), async () => envelope(200, await resultOf(call, handle, visited)))
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    log(`The school refuses a request: ${error.message}`)
    return envelope(400, faultOf(error))
  }
}

function checkType(request: Request, { method }: Call): void {
  const type = request.headers.get('Content-Type') ?? ''
  if (!type.startsWith('application/soap+xml')) throw new Refusal('Content-Type is to be application/soap+xml')
  if (!type.includes(`action="${SERVICES}${method}"`)) throw new Refusal(`The action in Content-Type is not that of ${method}`)
}

async function resultOf(call: Call, handle: Handler, school: School): Promise<Xml> {
  const { method, name } = call
  const reply = handle(call, school)
  const result = reply instanceof Xml ? reply : zipReply(await keepZip(school.zips, basename(name), reply.zip))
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
