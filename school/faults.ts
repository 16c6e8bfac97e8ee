/*
 * Holds the active faults of each visitor in one shared map and applies them to that visitor's
 * requests. `setFaults` checks a posted list and replaces the old one; `withFaults` then wraps the
 * answering of a request in the transport faults that match it. The remaining kinds don't touch
 * the transport: other code asks for them through the refused entries, the registration check and
 * the changed world.
 */
import { setTimeout as wait } from 'node:timers/promises'
import { type AccountChange, isAccountChange, worldAfter } from './accounts'
import { identifyVisitor, visitorOf } from './visitors'
import type { World } from './world/world'

/** The network and server faults that can be injected. */
const effects = {
  // The answer is never called, so the request has no effect on the school.
  offline: async () => Response.error(),
  // Unlike `offline`, this lets the request take full effect before its reply is dropped, as when
  // a connection breaks too late.
  async answerLost(answer: Answer) {
    await answer()
    return Response.error()
  },
  async slow(answer: Answer, { milliseconds = 3000 }: TransportFault) {
    // A delayed reply must not keep the server's process from ending.
    await wait(milliseconds, undefined, { ref: false })
    return answer()
  },
  serverError: async (_: Answer, { status = 500 }: TransportFault) => new Response('The server is out of order', { status }),
  // A captive portal's page in place of the reply.
  noXml: async () =>
    new Response('<html><body>Sign in to use this network<br></body></html>', { headers: { 'Content-Type': 'text/html' } }),
  emptyBody: async () => new Response(''),
  // Keeps the first half of the bytes; 1001 bytes give 500. A zip's directory is at its end, so it
  // is lost.
  async brokenZip(answer: Answer) {
    const zip = await (await answer()).arrayBuffer()
    return new Response(zip.slice(0, zip.byteLength / 2))
  },
}

/**
 * A function, not a promise, so that each fault decides whether and when the request is handled.
 */
type Answer = () => Promise<Response>

interface TransportFault {
  fault: keyof typeof effects
  /** The affected request ("SecureQuestions") or zip download ("termsAndConditions.zip"). Omitted: all. */
  operation?: string
  /** For "slow". */
  milliseconds?: number
  /** For "serverError". */
  status?: number
  /** Cleared after the first matching request. */
  once?: boolean
}

/** The school refuses the marks of one student, inside a successful reply. */
interface RefusedMarks {
  fault: 'marksRefused'
  scheduleUserId: string
  /** Refuses only the mark for this question. */
  questionId?: string
}

export type Fault = TransportFault | RefusedMarks | { fault: AccountChange | 'registrationRefused' }

/** The active faults, by visitor. */
export type Faults = Map<string, readonly Fault[]>

export function withFaults(request: Request, faults: Faults, operation: string, answer: Answer): Promise<Response> {
  const visitor = visitorOf(request)
  const active = faults.get(visitor) ?? []
  const matching = active.filter(isTransportFault).filter(fault => affects(fault, operation))
  // Every matching `once` fault is spent here, even one that an outer fault such as `offline`
  // keeps from running. They leave the map before the answer starts, so a parallel request can't
  // meet them again.
  const spent = new Set<Fault>(matching.filter(({ once }) => once))
  faults.set(
    visitor,
    active.filter(fault => !spent.has(fault)),
  )
  // Wraps from the right, which makes the first fault in the list the outermost: slow before
  // serverError waits and then fails, while serverError before slow fails at once.
  return matching.reduceRight<Answer>((rest, fault) => () => effects[fault.fault](rest, fault), answer)()
}

const isTransportFault = (fault: Fault): fault is TransportFault => Object.hasOwn(effects, fault.fault)

/**
 * An absent `questionId` becomes an empty list, which `flat` removes, so the entry is "820203"
 * rather than "820203/".
 */
export const refusedEntriesFor = (request: Request, faults: Faults) =>
  (faults.get(visitorOf(request)) ?? []).flatMap(fault =>
    fault.fault === 'marksRefused' ? [[fault.scheduleUserId, fault.questionId ?? []].flat().join('/')] : [],
  )

export const isRegistrationRefused = (request: Request, faults: Faults) =>
  (faults.get(visitorOf(request)) ?? []).some(({ fault }) => fault === 'registrationRefused')

/** Returns the world with the visitor's account events applied. */
export function worldFor(request: Request, faults: Faults, world: World): World {
  const active = faults.get(visitorOf(request)) ?? []
  return worldAfter(world, active.map(({ fault }) => fault).filter(isAccountChange))
}

/**
 * A fault without an operation is compared with the operation itself and so matches each request,
 * except that brokenZip still needs a download.
 */
const affects = (fault: TransportFault, operation: string) =>
  (fault.operation ?? operation) === operation && (fault.fault !== 'brokenZip' || isDownload(operation))

const isDownload = (operation: string) => operation.endsWith('.zip')

/** Replaces the sender's active faults. */
export async function setFaults(request: Request, faults: Faults, operations: readonly string[]): Promise<Response> {
  // A body that isn't JSON becomes undefined and is refused below like any other value that isn't
  // a list. An empty list passes and clears the faults.
  const wanted: unknown = await request.json().catch(() => undefined)
  if (!Array.isArray(wanted) || !wanted.every(fault => isFault(fault, operations))) {
    return new Response('Send a list of faults as school/README.md describes them, such as [{"fault":"offline"}]', { status: 400 })
  }
  const { visitor, response } = identifyVisitor(request)
  // Reached only after the whole list has passed, so a refused list leaves the earlier faults
  // active.
  faults.set(visitor, wanted)
  return response
}

function isFault(value: unknown, operations: readonly string[]): value is Fault {
  // `Object(value)` turns null and undefined into an empty object, so reading `fault` from them
  // doesn't throw.
  if (Object(value).fault === 'marksRefused') {
    const { fault, scheduleUserId, questionId = '', ...unknown } = Object(value)
    return typeof scheduleUserId === 'string' && typeof questionId === 'string' && !Object.keys(unknown).length
  }
  const { fault = '', operation, ...details } = Object(value) as Partial<TransportFault>
  // These faults take no options: `fault` has to be the only key.
  if (isAccountChange(fault) || String(fault) === 'registrationRefused') return Object.keys(Object(value)).length === 1
  // For an operation "A", brokenZip accepts only "A.zip"; the other transport faults accept "A"
  // and "A.zip".
  const targets = operations.flatMap(name => (fault === 'brokenZip' ? `${name}.zip` : [name, `${name}.zip`]))
  return (
    Object.hasOwn(effects, fault) &&
    (operation === undefined || targets.includes(operation)) &&
    Object.keys(details).every(name => ['milliseconds', 'status', 'once'].includes(name))
  )
}
