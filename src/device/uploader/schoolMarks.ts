import { SUBMITTED_AND_MARKED } from '../../base/codes/submissionStates'
import type { ScheduleScope } from '../../base/marks/editRemarks'
import { reportRequest } from '../../base/marks/reportRequests'
import type { ValueName } from '../../base/marks/typedValues'
import type { WaitingStudent } from '../../base/marks/waitingStudentsQuery'
import { DATE_TIME_FRMT_SQLITE } from '../../base/time/dateFormats'
import { formatWebServiceDate } from '../../base/time/dates'
import { isRecent } from '../../base/time/isRecent'
import { isSlow, readBriefly } from '../../base/wire/readBriefly'
import { attributeOf, elementsOf } from '../../base/wire/xml'
import { doesSchoolAnswer, submit } from './submit'

/** What the school has for one student. */
export interface SchoolMarks {
  status: number
  /** The marks are undefined while the work is not marked. */
  values: Record<ValueName, string | undefined>
  /** In the stored form. */
  submitted: string
  /** The new end that a rejection gave, in the stored form. */
  extendedEnd: string
}

/** Returns what the school has for a student now, or undefined if it does not tell. Throws like `readBriefly`. */
export type ReadSchoolMarks = (student: Entry) => Promise<SchoolMarks | undefined>

type Entry = Pick<WaitingStudent, 'kind' | 'scheduleUserId' | keyof ScheduleScope>

type Report = ReadonlyMap<string, Element>

/** Limits the age of values that are sent back unchanged, since a colleague may have entered others meanwhile. */
const REPORT_LIFE_MS = 10_000

/** Makes the reader for one run of the uploader. Students of a course who follow each other quickly share a report. */
export function schoolMarksReader(): ReadSchoolMarks {
  const reports = new Map<string, { students?: Report; readAt: number }>()
  return async student => {
    const { kind, classSectionId, subjectId, scheduleUserId } = student
    const course = [kind, classSectionId, subjectId].join()
    let report = reports.get(course)
    if (!report || !isRecent(report.readAt, REPORT_LIFE_MS)) {
      const students = await readBriefly('report', signal => fetchStudents(student, signal), { doesSchoolAnswer })
      // Those who follow do not wait for a slow service too. A wrong answer comes at once, so that the next student asks again.
      if (!students && !isSlow('report')) return undefined
      report = { students, readAt: Date.now() }
      reports.set(course, report)
    }
    const found = report.students?.get(scheduleUserId)
    if (!found) return undefined
    const status = Number(attributeOf(found, 'Status'))
    const dateIn = (attribute: string) => formatWebServiceDate(attributeOf(found, attribute).trim(), DATE_TIME_FRMT_SQLITE)
    return {
      status,
      values: {
        marks: status === SUBMITTED_AND_MARKED ? attributeOf(found, 'MarksSecured') || undefined : undefined,
        remarks: attributeOf(found, 'Remarks'),
      },
      submitted: dateIn('SubmittedDate'),
      extendedEnd: dateIn('ExtendedEndDate'),
    }
  }
}

/** Returns the course's students by `ScheduleUserID`. */
async function fetchStudents(student: Entry, signal: AbortSignal): Promise<Report> {
  const report = await submit(reportRequest(student, { extent: 'all', kind: student.kind }), undefined, signal)
  const elements = report ? elementsOf(report, 'UserDetails') : []
  return new Map(elements.map(element => [attributeOf(element, 'ScheduleUserID'), element]))
}
