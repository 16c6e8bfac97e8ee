// Launch values are passed in the app's URL. Each is removed when it is read, so that a reload does not repeat it.

/** `?resource=CODE` opens the resource with that code, as a scanned book does. */
export function takeResourceCode(): string {
  const address = new URL(location.href)
  const code = address.searchParams.get('resource') ?? ''
  address.searchParams.delete('resource')
  history.replaceState(history.state, '', address)
  return code
}

/**
 * Reads `#token=TOKEN&organisation=CODE`, a partner app's sign-in. Browsers do not send the fragment, so the token appears
 * in no server log.
 */
export function takePartnerToken(): string {
  const values = new URLSearchParams(location.hash.slice(1))
  if (location.hash) history.replaceState(history.state, '', location.pathname + location.search)
  const token = values.get('token')
  if (!token) throw new Error('No other app opened this one.')
  return `${token}~${values.get('organisation') ?? ''}`
}

/** Reloads on a hash change, which is all that happens when a partner app opens this one in its existing tab. */
export const listenToPartners = () => addEventListener('hashchange', () => location.reload())
