import type { NotifiedWork } from '../../plugin/retiredOperations'

// Launch values are passed in the app's URL. Each is removed when it is read, so that a reload does not repeat it.

function takeQueryValue(name: string): string {
  const address = new URL(location.href)
  const value = address.searchParams.get(name) ?? ''
  address.searchParams.delete(name)
  history.replaceState(history.state, '', address)
  return value
}

/** `?resource=CODE` opens the resource with that code, as a scanned book does. */
export const takeResourceCode = () => takeQueryValue('resource')

/** Reads `?SCUID=…&ASSETID=…&SCID=…`, the link of a notification. */
export function takeNotifiedWork(): NotifiedWork[] {
  const work = { SCUID: takeQueryValue('SCUID'), ASSETID: takeQueryValue('ASSETID'), SCID: takeQueryValue('SCID') }
  return work.SCUID ? [work] : []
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
