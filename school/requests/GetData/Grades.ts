/*
 * Finds one student's entry in a course's schedule and returns that schedule's rubrics with the
 * grades held in the entry. The reply is inline, not a zip.
 */
import { handler } from '../../handler'
import { Refusal } from '../../Refusal'
import { findStudentOfCourse } from '../../schedules/studentOfCourse'
import { attributes, child } from '../../soap/readers'
import { inline } from '../../soap/replies'
import { id } from '../../soap/values'
import { gradesElement } from '../../submissions/reviewPackage'

const reads = child('Grade', attributes({ TeacherId: id, userid: id, ClassSectionId: id, SubjectId: id, ScheduleUserID: id }))

/** The rubrics of a schedule, with one student's grades. */
export default handler({ reads }, (asked, school) => {
  const course = { teacherId: asked.TeacherId, sectionId: asked.ClassSectionId, subjectId: asked.SubjectId }
  const found = findStudentOfCourse(school, course, asked.userid, asked.ScheduleUserID)
  // A failed lookup ends the request by throwing, so the last line can rely on both the schedule
  // and the entry.
  if (!found) throw new Refusal('The course has no such student in this schedule')
  return inline(gradesElement(found.schedule.item, found.entry.grades))
})
