import type { Memory } from './memory'
import { MINUTE } from './platformTime'
import { identifyVisitor, visitorOf } from './visitors'

/** The school's time for the sender of a request, in milliseconds. */
export const timeFor = (request: Request, { clockLeads }: Memory) => Date.now() + (clockLeads.get(visitorOf(request)) ?? 0)

/** Moves the sender's clock on by the posted `minutes`. The reply is dated with the new time. */
export async function advanceClock(request: Request, { clockLeads }: Memory): Promise<Response> {
  const { minutes } = Object(await request.json().catch(() => undefined))
  if (!Number.isFinite(minutes) || minutes < 0) return new Response('Send how far to move on, such as {"minutes":90}', { status: 400 })
  const { visitor, response } = identifyVisitor(request)
  const lead = (clockLeads.get(visitor) ?? 0) + minutes * MINUTE
  clockLeads.set(visitor, lead)
  return dated(response, Date.now() + lead)
}

/** Sets the `Date` header, from which the app takes the server's time. */
export function dated(response: Response, now: number): Response {
  if (response.type !== 'error') response.headers.set('Date', new Date(now).toUTCString())
  return response
}
