/*
 * Lists the students of one lesson schedule with the day they submitted and their status, and adds
 * a summary when the page was opened as a report. `studentListPage` runs the page and is given a
 * heading, a loader for the stored rows and a function that fetches the report. The loader depends
 * on the lesson, user and action keys in the store.
 */
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { selectRecords } from '../../../database/access'
import { refreshSchedule } from '../../../flows/reports/refreshSchedule'
import { dayCell, rowIdOf } from '../../../flows/studentList/studentCells'
import { studentListPage } from '../../../flows/studentList/studentListPage'
import type { Cell, StudentList } from '../../../ui/students/studentList'
import type { StudentSummary } from '../../../ui/students/studentSummary'

studentListPage('LessonDetailReport', {
  heading: () => ({ title: 'Report', subtitle: `Lesson : ${store.get('AssetName')}` }),
  load: displayDetailedLessonReport,
  fetchReport: messages => refreshSchedule('lesson', store.get('LessonId'), messages),
})

type Reader = Pick<Row<'LessonReportUserDetails'>, 'StudentID' | 'ScheduleUserID' | 'UserFullName' | 'SubmittedDate' | 'ResultStat'>

/**
 * A status that is missing here gets an undefined tone, but its text is still shown.
 */
const tones = new Map<string | null, Cell['tone']>([
  ['READ', 'good'],
  ['UNREAD', 'bad'],
])

async function displayDetailedLessonReport(): Promise<StudentList> {
  // `collate nocase` sorts "kabir" before "Zoya", where plain byte order would put capitals first.
  const students = await selectRecords<Reader>(sql`
    select StudentID, ScheduleUserID, UserFullName, SubmittedDate, ResultStat from LessonReportUserDetails
    where LessonId = ${store.get('LessonId')} and UserID = ${store.get('UserID')} order by UserFullName collate nocase`)
  return {
    nameHeading: 'Student Name',
    columns: [{ heading: 'Submission Date', isDate: true }, { heading: 'Status' }],
    rows: students.map(student => ({
      id: rowIdOf(student),
      name: student.UserFullName ?? '',
      cells: [dayCell(student.SubmittedDate), { text: student.ResultStat ?? '', tone: tones.get(student.ResultStat) }],
    })),
    summary: store.get('testAction') === 'report' ? summaryOf(students) : undefined,
  }
}

function summaryOf(students: readonly Reader[]): StudentSummary {
  // Statuses are compared exactly. With one READ, one UNREAD and one SKIPPED the counts are 1 and
  // 1 but the total is 3, so the two need not add up to the total.
  const count = (status: string) => students.filter(({ ResultStat }) => ResultStat === status).length
  return { total: students.length, done: { label: 'Read', count: count('READ') }, remaining: { label: 'Unread', count: count('UNREAD') } }
}
