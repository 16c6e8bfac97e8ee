/*
 * Supplies the packing of a single test, and leaves it to `zipOfAssets` to go through the
 * requested ids and build the reply.
 */
import { zipOfAssets } from '../../content/requestedAssets'
import { handler } from '../../handler'
import { packedQuestions } from '../../questions/questionElements'
import { attributes, child } from '../../soap/readers'
import { id, numberListOrNothing } from '../../soap/values'
import { xml } from '../../soap/xml'
import { teacherOf } from '../../world/find'
import { testsOf } from '../../world/testCatalogue'

const reads = child('test', attributes({ userid: id, assetids: numberListOrNothing, scheduleuserids: numberListOrNothing }))

export default handler({ reads }, ({ userid, assetids, scheduleuserids }, { world }) => {
  teacherOf(world, userid)
  const tests = testsOf(world)
  // Returns undefined for an id that the catalogue does not have. Otherwise the schedule's id is
  // added to a copy, so the test in the catalogue stays unchanged.
  const pack = (testId: string, scheduleUserId: string) => {
    const test = tests.find(each => each.id === testId)
    return test && packedQuestions({ ...test, scheduleUserId })
  }
  return zipOfAssets(assetids, scheduleuserids, pack, elements => xml`${elements}`)
})
