// The stored schedule of an assignment or a lab activity, and its students.
import {
  NOT_UPLOADED,
  NOTATTEMPTEDSTUDENTS,
  SUBMITTED_AND_MARKED,
  SUBMITTED_AND_NOT_MARKED,
  SUBMITTED_AND_REJECTED,
} from '../../base/codes/submissionStates'
import type { ScheduleScope } from '../../base/marks/editRemarks'
import type { ValueTexts } from '../../base/marks/typedValues'
import { studentWaits, waitingKinds } from '../../base/marks/waiting'
import type { Row } from '../../base/schema/schema'
import { name, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ASCIIToString } from '../../base/text/text'
import { DATE_TIME_FRMT_DISPLAY, DATE_TIME_FRMT_SQLITE } from '../../base/time/dateFormats'
import { customFormatDate, parseStoredDate } from '../../base/time/dates'
import { selectRecords } from '../../database/access'
import { NO_VALUE } from '../studentList/studentCells'

export type WorkKind = 'assignment' | 'labActivity'

/** As in "Apr 30 2014 | 6:53AM". */
const WORK_DATE_FORMAT = 'NNN d yyyy | h:mma'

/** What the pages of the two kinds differ in. */
export const workKinds = {
  assignment: {
    scType: 'Assignment',
    nameColumn: 'AssignmentName',
    listPage: 'ManageAssignScheduleUser',
    markingPage: 'AssignmentEvaluation',
    handedIn: [SUBMITTED_AND_MARKED, SUBMITTED_AND_NOT_MARKED, SUBMITTED_AND_REJECTED],
    submissionFormat: WORK_DATE_FORMAT,
    nobodyHandedIn: 'There is no submission to review.',
  },
  labActivity: {
    scType: 'LabActivity',
    nameColumn: 'LabActivityName',
    listPage: 'ManageLabActScheduleUser',
    markingPage: 'ReviewLabActivity',
    handedIn: [SUBMITTED_AND_MARKED, SUBMITTED_AND_NOT_MARKED],
    submissionFormat: DATE_TIME_FRMT_DISPLAY,
    nobodyHandedIn: 'No labactivity review',
  },
} as const

/** Dates are in the stored form. */
export interface WorkSchedule {
  kind: WorkKind
  id: string
  name: string
  start: string
  end: string
  /** The schedule's own class section and subject, which need not be the stored ones. */
  scope: ScheduleScope
  /** By name. */
  students: WorkStudent[]
}

/** The typed values are as stored, and the marks are empty unless the work is marked. */
export interface WorkStudent extends ValueTexts {
  scheduleUserId: string
  studentId: string
  assetId: string
  topicId: string
  name: string
  status: number
  result: string
  maximum: string
  submitted: string
  /** Empty unless a rejection gave the student more time. */
  extendedEnd: string
  isGradable: boolean
  /** Marks, remarks or rubric levels wait. */
  waits: boolean
  doMarksWait: boolean
  /** Whether the school holds the work as unmarked, as far as this device knows. Marks that wait do not change that. */
  isUnmarked: boolean
}

type StudentRow = Row<'LabActivityReportUserDetails'> & Partial<Row<'AssignmentReportUserDetails'>> & { waits: 0 | 1 }

export const currentScope = (): ScheduleScope => ({
  userId: store.get('UserID'),
  classSectionId: store.get('ClassSectionId'),
  subjectId: store.get('subjectId'),
})

/** Reads the teacher's schedule whose id is in the kind's key. */
export async function loadWorkSchedule(kind: WorkKind): Promise<WorkSchedule> {
  const tables = waitingKinds[kind]
  const id = store.get(tables.id)
  const isWanted = sql`${name(tables.id)} = ${id} and UserID = ${store.get('UserID')}`
  const [[schedule], students] = await Promise.all([
    selectRecords<Record<'title' | 'StartDate' | 'EndDate' | 'ClassSectionID' | 'subjectid', string | null>>(sql`
      select ${name(workKinds[kind].nameColumn)} as title, StartDate, EndDate, ClassSectionID, subjectid
      from ${name(tables.schedules)} where ${isWanted}`),
    selectRecords<StudentRow>(sql`
      select *, ${studentWaits()} as waits from ${name(tables.students)} where ${isWanted}
      order by UserFullName collate nocase, ScheduleUserID`),
  ])
  const { userId, classSectionId, subjectId } = currentScope()
  return {
    kind,
    id,
    name: schedule ? ASCIIToString(schedule.title) : store.get('AssetName'),
    start: schedule?.StartDate ?? '',
    end: schedule?.EndDate ?? '',
    scope: { userId, classSectionId: schedule?.ClassSectionID ?? classSectionId, subjectId: schedule?.subjectid ?? subjectId },
    students: students.map(studentOf),
  }
}

const studentOf = (row: StudentRow): WorkStudent => ({
  scheduleUserId: String(row.ScheduleUserID),
  studentId: row.StudentID ?? '',
  assetId: row.AssetId ?? '',
  topicId: row.TopicID ?? '',
  name: ASCIIToString(row.UserFullName),
  status: Number(row.status),
  result: row.ResultStat ?? '',
  marks: row.status === SUBMITTED_AND_MARKED && Number.isFinite(Number.parseFloat(row.MarksSecured ?? '')) ? String(row.MarksSecured) : '',
  maximum: row.TotMarks?.trim() ?? '',
  remarks: row.Remarks ?? '',
  submitted: row.SubmittedDate ?? '',
  extendedEnd: row.ExtendedEndDate && parseStoredDate(row.ExtendedEndDate) ? row.ExtendedEndDate : '',
  // The page sends the levels of an online schedule by itself, and they must not reach work that was sent back.
  isGradable: Number(row.isGradable) === 1 && !row.RejectionEnd,
  waits: row.waits === 1,
  doMarksWait: row.UploadedStatus === NOT_UPLOADED && row.MarksWaiting !== 0,
  isUnmarked: Number(row.status) === SUBMITTED_AND_NOT_MARKED || (row.waits === 1 && row.ResultStat === NOTATTEMPTEDSTUDENTS),
})

export const hasHandedIn = (kind: WorkKind, { status }: WorkStudent) => workKinds[kind].handedIn.some(each => each === status)

/** Formats a stored date for display; "" when it is missing. */
export const workDate = (stored: string | null, format = WORK_DATE_FORMAT) => customFormatDate(stored, DATE_TIME_FRMT_SQLITE, format).trim()

/** Points the stored keys at a student. The marking pages open with that student, and `Rubrics` grades them. */
export function storeStudentKeys(schedule: WorkSchedule, student: WorkStudent): void {
  store.set('ScType', workKinds[schedule.kind].scType)
  store.set('AssetName', schedule.name)
  store.set('ScheduleUserId', student.scheduleUserId)
  store.set('StudentID', student.studentId)
  store.set('StudentName', student.name)
  store.set('MarksSecured', student.marks || NO_VALUE)
  store.set('TotMarks', student.maximum)
  store.set('Remarks', student.remarks)
  store.set('SubmittedDate', student.submitted)
  store.set('isGradableAsset', student.isGradable ? '1' : '0')
  if (schedule.kind === 'assignment') {
    store.set('AssetId', student.assetId)
    store.set('rejectedStatus', reviewStateOf(student))
    store.set('endDate', schedule.end)
    store.set('extendedEndDate', student.extendedEnd || 'null')
  } else {
    store.set('AssetIdLabRev', student.assetId)
    store.set('TopicIDLabRev', student.topicId)
    store.set('StudentIDForRev', student.studentId)
  }
}

function reviewStateOf({ status }: WorkStudent) {
  if (status === SUBMITTED_AND_REJECTED) return 'rejected'
  return status === SUBMITTED_AND_MARKED ? 'evaluated' : 'Notrejected'
}
