/*
 * Deletes a stored zip by the path in the request. A path that is not there, even one deleted just
 * before, is refused.
 */
import { handler } from '../handler'
import { Refusal } from '../Refusal'
import { child, text } from '../soap/readers'
import { plain } from '../soap/replies'
import { zipPath } from '../soap/values'

export default handler({ reads: child('ZipFile', child('string', text(zipPath))) }, (path, { zips }) => {
  if (!zips.delete(path)) throw new Refusal('ZipFile names no zip that is there')
  return plain('true')
})
