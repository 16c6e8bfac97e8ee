import { assetsOf, type CatalogueAsset, isCatalogueType } from '../../assigning/assetCatalogue'
import { handler } from '../../handler'
import { Refusal } from '../../Refusal'
import { planOf } from '../../schedules/course'
import { attributes, child } from '../../soap/readers'
import { zip } from '../../soap/replies'
import { anyText, id } from '../../soap/values'
import { xml } from '../../soap/xml'
import { teacherOf } from '../../world/find'

const reads = child('GetAsset', attributes({ Type: anyText, UserId: id, ClassSectionId: id, SubjectId: id }))

/** Lists every chapter of a subject with its assets of one type. Assets without a chapter come last, under a topic "0". */
export default handler({ reads }, ({ Type, UserId, ClassSectionId, SubjectId }, { world }) => {
  if (!isCatalogueType(Type)) throw new Refusal('The school has no catalogue of this type')
  const plan = planOf(world, ClassSectionId, SubjectId)
  const assets = assetsOf[Type](plan, world, teacherOf(world, UserId).id)
  const assetElement = (asset: CatalogueAsset) => xml`<${Type} AssetId="${asset.id}" name="${asset.title}" CreatedBy="${asset.createdBy}"/>`
  const topic = (topicId: string, title: string, listed: readonly CatalogueAsset[]) =>
    xml`<Topic Id="${topicId}" Name="${title}">${listed.map(assetElement)}</Topic>`
  const chapters = plan.chapters.map(chapter =>
    topic(
      chapter.id,
      chapter.title,
      assets.filter(({ chapterIds }) => chapterIds.includes(chapter.id)),
    ),
  )
  const untagged = assets.filter(({ chapterIds }) => !chapterIds.length)
  return zip(xml`
    <Teacher UserId="${UserId}"><ClassSection id="${ClassSectionId}"><Subject Id="${SubjectId}">
      ${chapters}${untagged.length ? topic('0', '', untagged) : ''}
    </Subject></ClassSection></Teacher>`)
})
