/**
 * What a link or another app opened this one with, in the query of the app's address:
 *
 * - `?resource=CODE` opens the resource with that code, as a scanned book does;
 * - `?token=TOKEN&organisation=CODE` signs in the teacher whom a partner app vouches for.
 *
 * A value counts for one launch and leaves the address when it is read, so that a reload does not present an old token.
 */
export function takeLaunchValue(name: 'resource' | 'token' | 'organisation'): string {
  const address = new URL(location.href)
  const value = address.searchParams.get(name) ?? ''
  address.searchParams.delete(name)
  history.replaceState(history.state, '', address)
  return value
}

export function takePartnerToken(): string {
  const token = takeLaunchValue('token')
  const organisation = takeLaunchValue('organisation')
  if (!token) throw new Error('No other app opened this one.')
  return `${token}~${organisation}`
}
