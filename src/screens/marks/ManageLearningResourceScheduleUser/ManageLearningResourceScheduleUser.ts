import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import { selectRecords } from '../../../database/access'
import { dateCell, isLate } from '../../../flows/studentList/studentCells'
import { studentListPage } from '../../../flows/studentList/studentListPage'
import type { StudentList } from '../../../ui/students/studentList'
import { LATE_SUBMISSION, type StudentState } from '../../../ui/students/studentStates'

const READ: StudentState = { label: 'Read', colour: '#1f7a4d', icon: 'tick' }
const UNREAD: StudentState = { label: 'Unread', colour: '#b3261e', icon: 'close' }

studentListPage('ManageLearningResourceScheduleUser', {
  heading: () => ({ title: store.get('LearningResourceName') }),
  load: displayDetailedLearningResourceReport,
})

type Reader = Pick<Row<'LessonResourceReportUserDetails'>, 'UserFullName' | 'SubmittedDate'> &
  Pick<Row<'LessonResourceAssigned'>, 'StartDate' | 'EndDate'> & { hasRead: 0 | 1 }

async function displayDetailedLearningResourceReport(): Promise<StudentList> {
  const students = await selectRecords<Reader>(sql`
    select UserFullName, SubmittedDate, student.status is 'Read' as hasRead, StartDate, EndDate
    from LessonResourceReportUserDetails student
    left join LessonResourceAssigned schedule on ScheduleDetailID = student.ScheduleID and schedule.UserID = student.UserID
    where student.ScheduleID = ${store.get('LearningResourceId')} and student.UserID = ${store.get('UserID')}
    order by UserFullName collate nocase`)
  return {
    nameHeading: 'Student name',
    columns: [
      { heading: 'Start date', isDate: true },
      { heading: 'End date', isDate: true },
    ],
    legend: [READ, UNREAD, LATE_SUBMISSION],
    emptyText: 'No learning resource review details found',
    rows: students.map(({ UserFullName, SubmittedDate, hasRead, StartDate, EndDate }) => ({
      name: ASCIIToString(UserFullName),
      state: hasRead ? READ : UNREAD,
      isLate: hasRead === 1 && isLate(SubmittedDate, EndDate),
      cells: [dateCell(StartDate), dateCell(EndDate)],
    })),
  }
}
