import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { zip } from '../../soap/replies'
import { anyText, exactly, id } from '../../soap/values'
import { xml } from '../../soap/xml'
import { requestedPlace } from '../../tables/requestedPlace'
import { assetIdOf, type PlacedResource, resourcePath } from '../../world/resourceFiles'
import { resourceKinds } from '../../world/resourceKinds'
import { sharerOf, teacherResources } from '../../world/teacherContent'

const reads = child(
  'TeacherCreatedMetadataLearningResource',
  attributes({ userId: id, classId: id, planClassId: id, schoolCode: anyText, searchFor: exactly('My', 'Shared') }),
)

/** Lists the resources of a subject that the teacher has made, or that colleagues have shared. */
export default handler({ reads, isZipRequired: 1 }, (asked, { world }) => {
  const { userId, schoolClass, plan } = requestedPlace(world, asked)
  const creator = asked.searchFor === 'My' ? 'own' : 'shared'
  const sharer = sharerOf(world, userId, creator)
  const resources = plan.chapters.flatMap(chapter =>
    teacherResources(chapter)[creator].map((resource, index) => resourceElement({ schoolClass, plan, chapter, resource }, index, sharer)),
  )
  return zip(xml`<lessonResources>${resources}</lessonResources>`)
})

function resourceElement(placed: Required<PlacedResource>, order: number, sharer: ReturnType<typeof sharerOf>) {
  const { plan, chapter, resource } = placed
  const { typeId, typeName, subTypeId, subTypeName } = resourceKinds[resource.kind]
  return xml`<lessonResource id="${resource.id}" assetId="${assetIdOf(resource)}" assetName="${resource.title}"
    assetPath="Uploads/${resourcePath(placed)}" assetCode="R${resource.id}" subjectId="${plan.subjectId}" planclasId="${plan.id}"
    lessonPlannId="" topicId="${chapter.id}" themeId="${chapter.themeId ?? ''}" conceptId="" assetTypeId="${typeId}"
    assetTypeName="${typeName}" assetSubTypeId="${subTypeId}" assetSubTypeName="${subTypeName}" orderId="${order}"
    sharedByName="${sharer.name}" sharedByOrgName="${sharer.schoolName}"/>`
}
