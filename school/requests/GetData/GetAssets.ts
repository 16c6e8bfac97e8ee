/*
 * Lists what a teacher can choose from in one subject of a section, as XML. The type of the
 * request decides the path: "Assessment" leads to `assessmentList`, a flat list of tests, and any
 * other type to `topicList`, which groups the assets by chapter. Both results are put into the
 * same frame of teacher, section and subject.
 */
import { assetsOf, type CatalogueAsset, isCatalogueType } from '../../assigning/assetCatalogue'
import { handler } from '../../handler'
import { Refusal } from '../../Refusal'
import { planOf } from '../../schedules/course'
import { attributes, child } from '../../soap/readers'
import { zip } from '../../soap/replies'
import { anyText, id } from '../../soap/values'
import { xml } from '../../soap/xml'
import { teacherOf } from '../../world/find'
import type { SubjectPlan } from '../../world/types/classTypes'
import type { World } from '../../world/world'

const reads = child('GetAsset', attributes({ Type: anyText, UserId: id, ClassSectionId: id, SubjectId: id }))

/** Lists a subject's assets of one type. */
export default handler({ reads }, ({ Type, UserId, ClassSectionId, SubjectId }, { world }) => {
  const teacher = teacherOf(world, UserId)
  const plan = planOf(world, ClassSectionId, SubjectId)
  // "Assessment" must be split off first, as `topicList` refuses types that the catalogue does not
  // know.
  const content = Type === 'Assessment' ? assessmentList(plan, world) : topicList(Type, plan, world, teacher.id)
  return zip(xml`
    <Teacher UserId="${UserId}"><ClassSection id="${ClassSectionId}"><Subject Id="${SubjectId}">${content}</Subject></ClassSection></Teacher>`)
})

/** Every chapter with its assets. Those without a chapter come last, under a topic "0". */
function topicList(type: string, plan: SubjectPlan, world: World, teacherId: string) {
  // This check must precede the lookup in `assetsOf`, and it also limits the element names that
  // `assetElement` can write, since the type becomes the tag.
  if (!isCatalogueType(type)) throw new Refusal('The school has no catalogue of this type')
  const assets = assetsOf[type](plan, world, teacherId)
  const assetElement = (asset: CatalogueAsset) => xml`<${type} AssetId="${asset.id}" name="${asset.title}" CreatedBy="${asset.createdBy}"/>`
  const topic = (topicId: string, title: string, listed: readonly CatalogueAsset[]) =>
    xml`<Topic Id="${topicId}" Name="${title}">${listed.map(assetElement)}</Topic>`
  // An asset with two chapters is listed under both, and a chapter without assets still gets its
  // empty topic.
  const chapters = plan.chapters.map(chapter =>
    topic(
      chapter.id,
      chapter.title,
      assets.filter(({ chapterIds }) => chapterIds.includes(chapter.id)),
    ),
  )
  // Only an asset with no chapter ids at all counts here.
  const untagged = assets.filter(({ chapterIds }) => !chapterIds.length)
  // Topic "0" is left out when it would be empty.
  return xml`${chapters}${untagged.length ? topic('0', '', untagged) : ''}`
}

/** This year's term tests. They have no chapters, and each is named like the element that holds them. */
function assessmentList({ subjectId }: SubjectPlan, { assessments }: World) {
  const tests = assessments.filter(each => each.kind !== 'placement' && each.subjectId === subjectId && each.yearsAgo === 0)
  // The id sent is that of the test inside the assessment, not of the assessment itself.
  return xml`<Assessments>${tests.map(({ test }) => xml`<Assessments AssetId="${test.id}" name="${test.title}"/>`)}</Assessments>`
}
