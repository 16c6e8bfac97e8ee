/*
 * Reports a section's results for one year, assessment by assessment. `resultsOfYear` supplies
 * totals and ranks, and `studentElement` adds the classification and writes one element for each
 * student. Nothing is stored.
 */
import { handler } from '../../handler'
import { classificationOf, resultsOfYear, type StudentResult } from '../../results/yearResults'
import { classOfSection } from '../../schedules/course'
import { attributes, child } from '../../soap/readers'
import { zip } from '../../soap/replies'
import { id } from '../../soap/values'
import { xml } from '../../soap/xml'
import { teacherOf } from '../../world/find'

const reads = child('CumulativeReport', attributes({ userid: id, classSectionId: id, yearid: id }))

/** Returns every student's total, rank and classification in each assessment of a year. */
export default handler({ reads }, ({ userid, classSectionId, yearid }, school) => {
  teacherOf(school.world, userid)
  // The request names only the section, but each student's element must carry the class id.
  const classId = classOfSection(school.world, classSectionId).id
  // The assessment's name goes out as its type.
  const assessments = resultsOfYear(school, classSectionId, yearid).assessments.map(
    ({ id, name, students }) =>
      xml`<Assessment AssessmentId="${id}" AssessmentType="${name}">${students.map(each => studentElement(each, classId))}</Assessment>`,
  )
  return zip(xml`<CumulativeReportRes><Year yearId="${yearid}">${assessments}</Year></CumulativeReportRes>`)
})

function studentElement(result: StudentResult, classId: string) {
  const { student, scored, maximum, rank } = result
  // Status and grade are not part of the result. They are worked out from it here.
  const { status, grade } = classificationOf(result)
  // Marks are sent with two decimals: 37.5 becomes "37.50".
  return xml`<Student StudentId="${student.id}" StudentName="${student.name}" MarksSecured="${scored.toFixed(2)}"
    TotalMarks="${maximum.toFixed(2)}" Rank="${rank}" Status="${status}" Grade="${grade}" ClassID="${classId}"/>`
}
