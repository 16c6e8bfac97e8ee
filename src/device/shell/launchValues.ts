// What a link or another app opened this one with stands in the app's address. It counts for one launch and leaves the
// address when it is read, so that a reload does not present it again.

/** `?resource=CODE` opens the resource with that code, as a scanned book does. */
export function takeResourceCode(): string {
  const address = new URL(location.href)
  const code = address.searchParams.get('resource') ?? ''
  address.searchParams.delete('resource')
  history.replaceState(history.state, '', address)
  return code
}

/**
 * `#token=TOKEN&organisation=CODE` signs in the teacher whom a partner app vouches for. Browsers send nobody what follows
 * the "#", so no server's log keeps the token.
 */
export function takePartnerToken(): string {
  const values = new URLSearchParams(location.hash.slice(1))
  if (location.hash) history.replaceState(history.state, '', location.pathname + location.search)
  const token = values.get('token')
  if (!token) throw new Error('No other app opened this one.')
  return `${token}~${values.get('organisation') ?? ''}`
}

/** Where a partner app opens this one in the tab in which it runs already, the browser loads nothing anew. */
export const listenToPartners = () => addEventListener('hashchange', () => location.reload())
