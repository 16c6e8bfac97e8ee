import { decodeText } from '../../base/text/text'
import { breaks } from '../../base/time/delay'
import { elementsOf } from '../../base/wire/xml'
import { type Attributes, type Columns, type KindName, reportKinds } from './reportKinds'

/** Whose schedules they are: a teacher's, in one class section and subject. `subjectId` is the subject's own id, not its plan's. */
export interface Course {
  userId: string
  classSectionId: string
  subjectId: string
}

/** One schedule of a reply, as rows of its kind's tables. */
export interface Report {
  id: string
  schedule: Columns
  students: Columns[]
}

/**
 * Reads every schedule of a kind below `parent`, each with its own students. `known` overrides the reply, for columns of the
 * schedule that a reply to an assignment lacks, such as `TopicId`, `AssignedOn` and `status`. With `ignoresSubKinds`, observations
 * count as assignments.
 */
export async function readReports(
  parent: Element,
  kindName: KindName,
  course: Course,
  known: Columns = {},
  { ignoresSubKinds = false } = {},
): Promise<Report[]> {
  const kind = reportKinds[kindName]
  const owner = { UserID: course.userId, ClassSectionID: course.classSectionId, subjectid: course.subjectId }
  const reports: Report[] = []
  const takeBreak = breaks()
  for (const element of elementsOf(parent, kind.element)) {
    await takeBreak()
    const report = attributesOf(element)
    if (!ignoresSubKinds && kind.isOfKind?.(report) === false) continue
    const schedule = { ...kind.scheduleRow(report), ...known, ...owner }
    const students = elementsOf(element, kind.studentElement).map(student => ({
      ...kind.studentRow(attributesOf(student), schedule, report),
      UserID: course.userId,
    }))
    reports.push({ id: String(schedule[kind.scheduleId.inSchedules]), schedule, students })
  }
  return reports
}

const attributesOf =
  (element: Element): Attributes =>
  (name, whenAbsent = '') =>
    decodeText(element.getAttribute(name) ?? whenAbsent)
