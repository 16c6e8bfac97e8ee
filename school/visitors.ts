/** In seconds. The app's data outlive the browser's session, and so does the visitor. */
const COOKIE_LIFETIME = 365 * 24 * 60 * 60

/** Returns the sender's id. Clients without the cookie, such as scripts, share the id "". */
export const visitorOf = (request: Request) => visitorIn(request.headers.get('Cookie'))

const visitorIn = (cookies: string | null | undefined) => /school-visitor=([\w-]+)/.exec(cookies ?? '')?.[1] ?? ''

/** Returns the cookie that makes all pages, workers and sockets of a browser one visitor, with a new id if it has none yet. */
export const visitorCookie = (cookies: string | null | undefined) =>
  `school-visitor=${visitorIn(cookies) || crypto.randomUUID()}; Path=/; SameSite=Strict; Max-Age=${COOKIE_LIFETIME}`

/** Returns the sender's id, a new one if there is none yet, and the empty response that gives it to the sender. */
export function identifyVisitor(request: Request) {
  const cookie = visitorCookie(request.headers.get('Cookie'))
  return { visitor: visitorIn(cookie), response: new Response(null, { status: 204, headers: { 'Set-Cookie': cookie } }) }
}
