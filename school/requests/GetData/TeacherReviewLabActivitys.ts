/*
 * Finds the requested students' copies of a lab activity, packs them side by side and merges their
 * files into one zip. The rubrics come once, from the first copy's item.
 */
import { handler } from '../../handler'
import { labPackage } from '../../labs/labPackage'
import { submissionOf } from '../../schedules/progress'
import { findStudentOfCourse } from '../../schedules/studentOfCourse'
import { attributes, children } from '../../soap/readers'
import { status, zip } from '../../soap/replies'
import { id, wholeNumberOrNothing } from '../../soap/values'
import { xml } from '../../soap/xml'
import { gradesElement } from '../../submissions/reviewPackage'

const reads = children(
  'TeacherReviewLabActivity',
  attributes({ userid: id, ClassSectionId: id, SubjectId: id, TopicId: wholeNumberOrNothing, ScheduleUserId: id, StudentId: id }),
)

/** Packs the copies of one student or of many, and the rubrics. */
export default handler({ reads }, async (asked, school) => {
  const copies = asked.flatMap(({ userid, ClassSectionId, SubjectId, ScheduleUserId, StudentId }) => {
    const found = findStudentOfCourse(
      school,
      { teacherId: userid, sectionId: ClassSectionId, subjectId: SubjectId },
      StudentId,
      ScheduleUserId,
    )
    const item = found?.schedule.item
    // Only a lab activity that has a submission by now is kept. The item is returned beside the
    // entry because its type is narrowed here, which saves later steps from testing the kind
    // again.
    return found && item?.kind === 'labActivity' && submissionOf(found.entry, school.now) ? [{ item, found }] : []
  })
  const [first] = copies
  if (!first) return status('E001', 'There is no such submission')
  // All copies are packed at once, yet their elements stay in the order of the request.
  const packages = await Promise.all(copies.map(({ item, found }) => labPackage(school.world, item, found.schedule, found)))
  // The files are merged into a new object, in which a later package replaces an equal path of an
  // earlier one.
  return zip(
    xml`<Schedule>${packages.map(({ element }) => element)}</Schedule>${gradesElement(first.item)}`,
    Object.assign({}, ...packages.map(({ files }) => files)),
  )
})
