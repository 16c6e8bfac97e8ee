import { handler } from '../../handler'
import { Refusal } from '../../Refusal'
import { findStudentOfCourse } from '../../schedules/studentOfCourse'
import { attributes, child } from '../../soap/readers'
import { inline } from '../../soap/replies'
import { id } from '../../soap/values'
import { xml } from '../../soap/xml'
import { rubricsOf } from '../../world/rubrics'
import type { Rubric } from '../../world/types/rubricTypes'

const reads = child('Grade', attributes({ TeacherId: id, userid: id, ClassSectionId: id, SubjectId: id, ScheduleUserID: id }))

/** The rubrics of a schedule, with one student's grades. */
export default handler({ reads }, (asked, school) => {
  const course = { teacherId: asked.TeacherId, sectionId: asked.ClassSectionId, subjectId: asked.SubjectId }
  const found = findStudentOfCourse(school, course, asked.userid, asked.ScheduleUserID)
  if (!found) throw new Refusal('The course has no such student in this schedule')
  return inline(xml`<Grades>${rubricsOf(found.schedule.item).map(rubric => rubricElement(rubric, found.entry.grades[rubric.id]))}</Grades>`)
})

function rubricElement(rubric: Rubric, chosenId: string | undefined) {
  const grades = rubric.grades.map(
    grade =>
      xml`<Grade id="${grade.id}" name="${grade.name}" description="${grade.description}" selected="${grade.id === chosenId ? 1 : 0}"/>`,
  )
  return xml`<Rubric RubricId="${rubric.id}" name="${rubric.name}">${grades}</Rubric>`
}
