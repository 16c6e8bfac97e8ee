import { setTimeout as wait } from 'node:timers/promises'
import { type AccountChange, isAccountChange, worldAfter } from './accounts'
import type { World } from './world/world'

/** What can go wrong on the way to the school and back. */
const effects = {
  offline: async () => Response.error(),
  async slow(answer: Answer, { milliseconds = 3000 }: FaultOnTheWay) {
    await wait(milliseconds)
    return answer()
  },
  serverError: async () => new Response('The server is out of order', { status: 500 }),
  // What the network of a hotel answers in the school's place.
  noXml: async () =>
    new Response('<html><body>Sign in to use this network<br></body></html>', { headers: { 'Content-Type': 'text/html' } }),
  emptyBody: async () => new Response(''),
  async brokenZip(answer: Answer) {
    const zip = await (await answer()).arrayBuffer()
    return new Response(zip.slice(0, zip.byteLength / 2))
  },
}

type Answer = () => Promise<Response>

interface FaultOnTheWay {
  fault: keyof typeof effects
  /** The request that it meets, "SecureQuestions", or the download of its zip, "termsAndConditions.zip". Left out: all of them. */
  operation?: string
  /** For "slow". */
  milliseconds?: number
  /** Goes away after the first request that it meets. */
  once?: boolean
}

/** The school refuses the marks of one student, inside a successful reply. */
interface RefusedMarks {
  fault: 'marksRefused'
  scheduleUserId: string
}

export type Fault = FaultOnTheWay | RefusedMarks | { fault: AccountChange }

/** The faults that each visitor has switched on, for nobody else. */
export type Faults = Map<string, readonly Fault[]>

export function withFaults(request: Request, faults: Faults, operation: string, answer: Answer): Promise<Response> {
  const visitor = visitorOf(request)
  const switchedOn = faults.get(visitor) ?? []
  const met = switchedOn.filter(isOnTheWay).filter(fault => meets(fault, operation))
  const over = new Set<Fault>(met.filter(({ once }) => once))
  faults.set(
    visitor,
    switchedOn.filter(fault => !over.has(fault)),
  )
  return met.reduceRight<Answer>((rest, fault) => () => effects[fault.fault](rest, fault), answer)()
}

const isOnTheWay = (fault: Fault): fault is FaultOnTheWay => Object.hasOwn(effects, fault.fault)

export const refusedEntriesFor = (request: Request, faults: Faults) =>
  (faults.get(visitorOf(request)) ?? []).flatMap(fault => (fault.fault === 'marksRefused' ? [fault.scheduleUserId] : []))

/** The school as the visitor finds it. */
export function worldFor(request: Request, faults: Faults, world: World): World {
  const switchedOn = faults.get(visitorOf(request)) ?? []
  return worldAfter(world, switchedOn.map(({ fault }) => fault).filter(isAccountChange))
}

const meets = (fault: FaultOnTheWay, operation: string) =>
  (fault.operation ?? operation) === operation && (fault.fault !== 'brokenZip' || isDownload(operation))

const isDownload = (operation: string) => operation.endsWith('.zip')

/** Takes the faults that are to hold for the sender from now on, in place of all earlier ones. */
export async function setFaults(request: Request, faults: Faults, operations: readonly string[]): Promise<Response> {
  const wanted: unknown = await request.json().catch(() => undefined)
  if (!Array.isArray(wanted) || !wanted.every(fault => isFault(fault, operations))) {
    return new Response('Send a list of faults as school/README.md describes them, such as [{"fault":"offline"}]', { status: 400 })
  }
  const { visitor, response } = admitVisitor(request)
  faults.set(visitor, wanted)
  return response
}

/** Returns the sender's id, a new one if it has none yet, and the empty response that gives it to the sender. */
export function admitVisitor(request: Request) {
  // A cookie, since it comes with every request of a browser: from pages, workers and the service worker alike.
  const visitor = visitorOf(request) || crypto.randomUUID()
  const headers = { 'Set-Cookie': `school-visitor=${visitor}; Path=/; SameSite=Strict` }
  return { visitor, response: new Response(null, { status: 204, headers }) }
}

function isFault(value: unknown, operations: readonly string[]): value is Fault {
  if (Object(value).fault === 'marksRefused')
    return Object.keys(Object(value)).length === 2 && typeof Object(value).scheduleUserId === 'string'
  const { fault = '', operation, ...details } = Object(value) as Partial<FaultOnTheWay>
  if (isAccountChange(fault)) return Object.keys(Object(value)).length === 1
  const targets = operations.flatMap(name => (fault === 'brokenZip' ? `${name}.zip` : [name, `${name}.zip`]))
  return (
    Object.hasOwn(effects, fault) &&
    (operation === undefined || targets.includes(operation)) &&
    Object.keys(details).every(name => ['milliseconds', 'once'].includes(name))
  )
}

export const visitorOf = (request: Request) => /school-visitor=([\w-]+)/.exec(request.headers.get('Cookie') ?? '')?.[1] ?? ''
