/*
 * Lists one of two kinds of resources for a subject, the teacher's own or the shared ones,
 * gathered from all its chapters into one zip. The kind selects both the list within each chapter
 * and the sharer.
 */
import { resourceElement } from '../../content/listElements'
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { zip } from '../../soap/replies'
import { anyText, exactly, id } from '../../soap/values'
import { xml } from '../../soap/xml'
import { requestedPlace } from '../../tables/requestedPlace'
import { sharerOf, teacherResources } from '../../world/teacherContent'

const reads = child(
  'TeacherCreatedMetadataLearningResource',
  attributes({ userId: id, classId: id, planClassId: id, schoolCode: anyText, searchFor: exactly('My', 'Shared') }),
)

/** Lists the resources of a subject that the teacher has made, or that colleagues have shared. */
export default handler({ reads, isZipRequired: 1 }, (asked, { world }) => {
  const { userId, schoolClass, plan } = requestedPlace(world, asked)
  // The reader admits only two words, so whatever is not My is Shared.
  const creator = asked.searchFor === 'My' ? 'own' : 'shared'
  const sharer = sharerOf(world, userId, creator)
  // The index starts again in each chapter: the first resource of the second chapter has index 0
  // too.
  const resources = plan.chapters.flatMap(chapter =>
    teacherResources(chapter)[creator].map((resource, index) => resourceElement({ schoolClass, plan, chapter, resource }, index, sharer)),
  )
  return zip(xml`<lessonResources>${resources}</lessonResources>`)
})
