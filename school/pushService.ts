/** The REST form of the push token's registration. */
export const isPushRegistration = (path: string) => path === '/PushService/SaveTokenDetails'

const KEYS = ['ApplicationCode', 'TokenID', 'PlatForm', 'UserReferenceID']

/** Accepts a complete registration. The demo school sends no push messages. */
export async function registerPushToken(request: Request, log: (line: string) => void): Promise<Response> {
  const body = await request.json().catch(() => undefined)
  if (KEYS.every(key => body?.[key])) return Response.json({ StatusCode: 'S001' })
  log(`The school refuses a push token: it is to be posted as JSON with ${KEYS.join(', ')}`)
  return new Response('Not a registration', { status: 400 })
}
