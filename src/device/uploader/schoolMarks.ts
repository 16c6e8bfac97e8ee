import { reportRequest } from '../../base/marks/reportRequests'
import type { WaitingStudent } from '../../base/marks/waitingStudentsQuery'
import { DATE_TIME_FRMT_SQLITE } from '../../base/time/dateFormats'
import { formatWebServiceDate } from '../../base/time/dates'
import { attributeOf, elementsOf } from '../../base/wire/xml'
import { submit } from './submit'

/** What the school has for one student. */
export interface SchoolMarks {
  marks: string
  remarks: string
  /** In the stored form. */
  submitted: string
}

/** Returns what the school has for a student now, or undefined if it reports none. Throws like `submit`. */
export type ReadSchoolMarks = (student: WaitingStudent) => Promise<SchoolMarks | undefined>

type Report = ReadonlyMap<string, Element>

/** Limits the age of remarks that are sent back unchanged, since a colleague may have written others meanwhile. */
const REPORT_LIFE_MS = 10_000

/** Makes the reader for one run of the uploader. Students of a course who follow each other quickly share a report. */
export function schoolMarksReader(): ReadSchoolMarks {
  const reports = new Map<string, { students: Report; readAt: number }>()
  return async student => {
    const { kind, classSectionId, subjectId, scheduleUserId } = student
    const course = [kind, classSectionId, subjectId].join()
    let report = reports.get(course)
    if (!report || performance.now() - report.readAt > REPORT_LIFE_MS) {
      report = { students: await fetchStudents(student), readAt: performance.now() }
      reports.set(course, report)
    }
    const found = report.students.get(scheduleUserId)
    return (
      found && {
        marks: attributeOf(found, 'MarksSecured'),
        remarks: attributeOf(found, 'Remarks'),
        submitted: formatWebServiceDate(attributeOf(found, 'SubmittedDate').trim(), DATE_TIME_FRMT_SQLITE),
      }
    )
  }
}

/** Returns the course's students by `ScheduleUserID`. */
async function fetchStudents(student: WaitingStudent): Promise<Report> {
  const report = await submit(reportRequest(student, { extent: 'all', kind: student.kind }))
  const elements = report ? elementsOf(report, 'UserDetails') : []
  return new Map(elements.map(element => [attributeOf(element, 'ScheduleUserID'), element]))
}
