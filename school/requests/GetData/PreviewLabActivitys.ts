/*
 * Previews one lab activity as a zip of the element and files that labPackage returns.
 */
import { handler } from '../../handler'
import { labPackage } from '../../labs/labPackage'
import { attributes, child } from '../../soap/readers'
import { status, zip } from '../../soap/replies'
import { id, padded, wholeNumberOrNothing } from '../../soap/values'
import { teacherOf } from '../../world/find'

const reads = child(
  'PreviewLabActivity',
  attributes({
    userid: padded(id),
    ClassSectionId: padded(id),
    SubjectId: padded(id),
    TopicId: padded(wholeNumberOrNothing),
    LabActivityId: padded(id),
  }),
)

export default handler({ reads }, async (asked, { world }) => {
  teacherOf(world, asked.userid)
  // The kind is checked along with the id, so another sort of activity with this id is not
  // previewed.
  const lab = world.activities.find(({ kind, assetId }) => kind === 'labActivity' && assetId === asked.LabActivityId)
  if (!lab) return status('E001', 'There is no such lab activity')
  // The section comes from the request, but the plan and the first chapter come from the lab
  // itself.
  const { element, files } = await labPackage(world, lab, {
    sectionId: asked.ClassSectionId,
    planId: lab.planId,
    chapterId: lab.chapterIds[0],
  })
  return zip(element, files)
})
