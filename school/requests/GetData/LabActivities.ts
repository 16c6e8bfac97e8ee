/*
 * Zips the requested lab activities. The handler checks the teacher, then gives zipOfAssets both
 * id lists and a pack function that turns one asset id into its element and files.
 */
import { zipOfAssets } from '../../content/requestedAssets'
import { handler } from '../../handler'
import { labPackage } from '../../labs/labPackage'
import { attributes, child } from '../../soap/readers'
import { id, numberListOrNothing } from '../../soap/values'
import { xml } from '../../soap/xml'
import { findPlan } from '../../tables/planContent'
import { teacherOf } from '../../world/find'

const reads = child('labactivity', attributes({ userid: id, assetids: numberListOrNothing, scheduleuserids: numberListOrNothing }))

export default handler({ reads }, ({ userid, assetids, scheduleuserids }, { world }) => {
  teacherOf(world, userid)
  const pack = async (wanted: string, scheduleUserId: string) => {
    const lab = world.activities.find(({ kind, assetId }) => kind === 'labActivity' && assetId === wanted)
    // The request names no section, so the first section of the plan's class is used. An unknown
    // lab, an unknown plan or a class without sections all end in undefined.
    const section = lab && findPlan(world, lab.planId)?.schoolClass.sections[0]
    if (!section) return undefined
    const place = { sectionId: section.id, planId: lab.planId, chapterId: lab.chapterIds[0], scheduleUserId }
    const { element, files } = await labPackage(world, lab, place)
    return { elements: element, files }
  }
  return zipOfAssets(assetids, scheduleuserids, pack, labs => xml`<LabActivities>${labs}</LabActivities>`)
})
