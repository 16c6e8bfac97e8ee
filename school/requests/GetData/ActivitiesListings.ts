/*
 * Lists the assignments of one subject plan that come from the chosen source: standard ones, the
 * teacher's own or shared ones. The request names only the plan, so the handler first finds the
 * class that holds it, whose id goes into each entry. `isBy` picks the activities by creator, and
 * `listEntry` writes them out.
 */
import { handler } from '../../handler'
import { Refusal } from '../../Refusal'
import { attributes, child } from '../../soap/readers'
import { zip } from '../../soap/replies'
import { exactly, id } from '../../soap/values'
import { xml } from '../../soap/xml'
import { teacherOf } from '../../world/find'
import type { Activity, Creator } from '../../world/types/activityTypes'

const reads = child(
  'ActivitiesListing',
  attributes({ userId: id, organizationId: id, planClassId: id, searchType: exactly('standard', 'my', 'Shared') }),
)

export default handler({ reads, isZipRequired: 1 }, ({ userId, planClassId, searchType }, { world }) => {
  teacherOf(world, userId)
  const schoolClass = world.classes.find(({ subjects }) => subjects.some(plan => plan.id === planClassId))
  if (!schoolClass) throw new Refusal('The school has no plan of this id')
  // Activities of another kind are left out even if they belong to the plan.
  const listed = world.activities.filter(
    ({ kind, planId, creator }) => kind === 'assignment' && planId === planClassId && isBy(creator, searchType, userId),
  )
  return zip(xml`<ActivitiesLists>${listed.map(activity => listEntry(activity, schoolClass.id))}</ActivitiesLists>`)
})

/**
 * The request says "Shared" where the creator's kind is "shared", hence the lower case. Only "my"
 * also compares the teacher, so standard and shared activities are the same for everyone.
 */
const isBy = (creator: Creator, searchType: string, userId: string) =>
  creator.kind === searchType.toLowerCase() && (creator.kind !== 'my' || creator.teacherId === userId)

function listEntry(
  { id, assetId, title, description, typeName, maximum, planId, chapterIds, conceptId, creator }: Activity,
  classId: string,
) {
  // The sharer's names exist only on a shared activity. The others send both attributes blank.
  const sharer = creator.kind === 'shared' ? creator : { name: '', schoolName: '' }
  return xml`<ActivitiesList ID="${id}" AssetRef="${assetId}" Title="${title}" Description="${description}"
    TypeName="${typeName}" AssetTypeName="Assignment" MarksAllocated="${maximum}"
    ClassID="${classId}" PlanClassID="${planId}" ThemeId="${conceptId ?? chapterIds[0] ?? ''}"
    SharedByName="${sharer.name}" SharedByOrgName="${sharer.schoolName}"/>`
}
