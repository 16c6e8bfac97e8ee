import { handler, type School } from '../../handler'
import { changeEntry } from '../../schedules/scheduleStore'
import { findStudentOfCourse } from '../../schedules/studentOfCourse'
import { attributes, attributesAndAnyChildren, child } from '../../soap/readers'
import { inline } from '../../soap/replies'
import { exactly, id } from '../../soap/values'
import { xml } from '../../soap/xml'
import { rubricsOf } from '../../world/rubrics'

const reads = child(
  'Grading',
  attributesAndAnyChildren(
    { TeacherId: id, userid: id, classsectionid: id, subjectid: id, topicid: exactly('0'), ScheduleUserID: id },
    'Rubrics',
    attributes({ id, selectedgradeid: id }),
  ),
)

/** Replaces a student's grades, for any kind of work: a rubric that is not named has none afterwards. */
export default handler({ reads }, (asked, school) =>
  inline(xml`<GradingResp><Grades><Grade status="${save(asked, school)}"/></Grades></GradingResp>`),
)

/** Returns "S001" for a student's first grades, "S002" for later ones, and "E001" for a refusal. */
function save({ children, ...asked }: ReturnType<typeof reads>, school: School): string {
  const course = { teacherId: asked.TeacherId, sectionId: asked.classsectionid, subjectId: asked.subjectid }
  const found = findStudentOfCourse(school, course, asked.userid, asked.ScheduleUserID)
  if (!found || school.refusedEntries.includes(found.entry.id)) return 'E001'
  const rubrics = rubricsOf(found.schedule.item)
  const exists = (choice: (typeof children)[number]) =>
    rubrics.some(rubric => rubric.id === choice.id && rubric.grades.some(grade => grade.id === choice.selectedgradeid))
  if (!children.every(exists)) return 'E001'
  changeEntry(school, found, { grades: Object.fromEntries(children.map(choice => [choice.id, choice.selectedgradeid])) })
  return Object.keys(found.entry.grades).length ? 'S002' : 'S001'
}
