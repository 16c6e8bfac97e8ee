/*
 * Sets up the list of students for one learning resource, showing who has read it and whether that
 * was late. The shared list page gets a heading, a loader that reads the local tables and a
 * function that fetches a fresh report. The store's LearningResourceId selects the schedule for
 * both, so it has to be set before the page loads.
 */
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import { selectRecords } from '../../../database/access'
import { refreshSchedule } from '../../../flows/reports/refreshSchedule'
import { dateCell, isLate, rowIdOf } from '../../../flows/studentList/studentCells'
import { studentListPage } from '../../../flows/studentList/studentListPage'
import type { StudentList } from '../../../ui/students/studentList'
import { LATE_SUBMISSION, type StudentState } from '../../../ui/students/studentStates'

const READ: StudentState = { label: 'Read', colour: '#1f7a4d', icon: 'tick' }
const UNREAD: StudentState = { label: 'Unread', colour: '#b3261e', icon: 'close' }

studentListPage('ManageLearningResourceScheduleUser', {
  heading: () => ({ title: store.get('LearningResourceName') }),
  load: displayDetailedLearningResourceReport,
  fetchReport: messages => refreshSchedule('resource', store.get('LearningResourceId'), messages),
})

/**
 * Joins columns of two tables. The flag is 0 or 1 because SQLite has no boolean type.
 */
type Reader = Pick<Row<'LessonResourceReportUserDetails'>, 'StudentID' | 'ScheduleUserID' | 'UserFullName' | 'SubmittedDate'> &
  Pick<Row<'LessonResourceAssigned'>, 'StartDate' | 'EndDate'> & { hasRead: 0 | 1 }

async function displayDetailedLearningResourceReport(): Promise<StudentList> {
  // The left join keeps a student whose schedule row is missing; the dates are then null.
  // Comparing with "is" gives 0 for a null status, where "=" would give null.
  const students = await selectRecords<Reader>(sql`
    select StudentID, ScheduleUserID, UserFullName, SubmittedDate, student.status is 'Read' as hasRead, StartDate, EndDate
    from LessonResourceReportUserDetails student
    left join LessonResourceAssigned schedule on ScheduleDetailID = student.ScheduleID and schedule.UserID = student.UserID
    where student.ScheduleID = ${store.get('LearningResourceId')} and student.UserID = ${store.get('UserID')}
    order by UserFullName collate nocase`)
  // Lateness is judged only for those who have read the resource, so an unread one past its end
  // date shows as Unread and not also as late. The cells of a row must keep the order of the
  // columns: start date, then end date.
  return {
    nameHeading: 'Student name',
    columns: [
      { heading: 'Start date', isDate: true },
      { heading: 'End date', isDate: true },
    ],
    legend: [READ, UNREAD, LATE_SUBMISSION],
    emptyText: 'No learning resource review details found',
    rows: students.map(student => ({
      id: rowIdOf(student),
      name: ASCIIToString(student.UserFullName),
      state: student.hasRead ? READ : UNREAD,
      isLate: student.hasRead === 1 && isLate(student.SubmittedDate, student.EndDate),
      cells: [dateCell(student.StartDate), dateCell(student.EndDate)],
    })),
  }
}
