/*
 * Describes one plan for a teacher: its subject once per section taught, its topics, its preloaded
 * resources and the current school time. requestedPlace turns the request's ids into the class and
 * plan from which the rest is derived.
 */
import { resourceElement } from '../../content/listElements'
import { topicElements } from '../../content/topicElements'
import { handler } from '../../handler'
import { schoolTime } from '../../platformTime'
import { attributes, child } from '../../soap/readers'
import { inline } from '../../soap/replies'
import { anyText, id } from '../../soap/values'
import { xml } from '../../soap/xml'
import { requestedPlace } from '../../tables/requestedPlace'
import { teacherOf } from '../../world/find'
import { isPreloaded } from '../../world/resourceFiles'

const reads = child('PrePackagedMetadata', attributes({ userId: id, classId: id, planClassId: id, schoolCode: anyText }))

/** Lists a plan's subject in each of the teacher's sections, its chapters, and their preloaded resources. */
export default handler({ reads, isZipRequired: 0 }, (asked, { world, now }) => {
  const { userId, schoolClass, plan } = requestedPlace(world, asked)
  // The teacher's sections are held as class and section names joined by a hyphen, so section A of
  // class VII is looked up as VII-A. Sections without subjects are dropped even if taught.
  const taught = teacherOf(world, userId).sections
  const subjects = schoolClass.sections
    .filter(({ name, hasSubjects }) => hasSubjects && taught.includes(`${schoolClass.name}-${name}`))
    .map(
      section => xml`
        <subject classId="${schoolClass.id}" subjectId="${plan.subjectId}" subjectName="${plan.name}" classSectionId="${section.id}"
          planClassId="${plan.id}" orderId="${schoolClass.subjects.indexOf(plan)}"/>`,
    )
  // Filtering comes before numbering, so the index counts only preloaded resources, and it starts
  // at 0 again in each chapter.
  const resources = plan.chapters.flatMap(chapter =>
    chapter.resources.filter(isPreloaded).map((resource, index) => resourceElement({ schoolClass, plan, chapter, resource }, index)),
  )
  return inline(xml`
    <subjects>${subjects}</subjects>${topicElements(plan)}<lessonResources>${resources}</lessonResources>
    <DateTime><IST DateTime="${schoolTime(now)}"/></DateTime>`)
})
