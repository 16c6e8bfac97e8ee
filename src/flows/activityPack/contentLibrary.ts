/** Returns the address of the page that plays a film of an online content library. Any other address is returned as it is. */
export function playerAddress(address: string, library: string): string {
  const server = library.toLowerCase()
  const lowerCase = address.toLowerCase()
  const below = (folder: string) => (server && lowerCase.startsWith(server + folder) ? lowerCase.slice((server + folder).length) : '')
  const film = below('/tolq/')
  if (film) return `${library}/TOLQPlayer/TOLQPlayer.aspx?url=${film}`
  const [key] = below('/quarrow/flash/ex/').split('.swf')
  return key ? `${library}/PymSolution/Lesson/QuarrowShell.aspx?key=${key}` : address
}
