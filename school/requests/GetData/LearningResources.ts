/*
 * Delivers a learning resource in one of two ways: as a zip of its files, or, if it is preloaded,
 * as the path of a zip together with its size.
 */
import { handler } from '../../handler'
import { packageOf } from '../../packages/resourcePackages'
import { Refusal } from '../../Refusal'
import { attributes, child } from '../../soap/readers'
import { prePackaged, status } from '../../soap/replies'
import { exactly, id } from '../../soap/values'
import { xml } from '../../soap/xml'
import { teacherOf } from '../../world/find'
import { findResource } from '../../world/resourceFiles'
import { zipOf } from '../../zips'

const reads = child('LearningResource', attributes({ userid: id, assetids: id, isPreloaded: exactly('0', '1') }))

export default handler({ reads, isZipRequired: [0, 1] }, async ({ userid, assetids, isPreloaded }, { world }, { isZipRequired }) => {
  teacherOf(world, userid)
  // The two flags must differ: 0 with 1 or 1 with 0 passes, while equal values are refused before
  // any lookup.
  if (isPreloaded === isZipRequired) throw new Refusal('isZipRequired of LearningResources is to be 0 exactly for a preloaded resource')
  const placed = findResource(world, assetids)
  const files = placed && (await packageOf(placed))
  if (!files) return status('S002', 'No package found')
  if (isPreloaded === '0') return { zip: files }
  // The zip is built here only to measure its length; its bytes are not sent.
  return prePackaged(xml`<URLS><URL path="LearningResources\\${assetids}.zip"/></URLS>`, (await zipOf(files)).length)
})
