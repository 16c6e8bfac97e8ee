/*
 * Registers a page that lists one student's submitted attempts at a practice test, each with its
 * marks, its date and a button to its review. The keys in the store say which test and student are
 * meant, so they must be set before the page opens. `studentListPage` gets the loader, which turns
 * the stored attempts into rows, and the function that refreshes the test's report.
 */
import { TEST_SUBMITTED } from '../../../base/codes/submissionStates'
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import { refreshSchedule } from '../../../flows/reports/refreshSchedule'
import { dateCell, NOT_SENT_YET, rowIdOf } from '../../../flows/studentList/studentCells'
import { studentListPage } from '../../../flows/studentList/studentListPage'
import { loadScheduledTest, NO_ATTEMPTS, securedMarks, sendToTestReview } from '../../../flows/studentList/testAttempts'
import { busy } from '../../../frame/lifecycle/busy'
import type { StudentList } from '../../../ui/students/studentList'

studentListPage('PractiseTestAttemptsDetailPage', {
  heading: () => ({ title: store.get('TestName'), subtitle: ASCIIToString(store.get('StudFullNameForRev')) }),
  load: displayDetailedTestAttepts,
  fetchReport: messages => refreshSchedule('test', store.get('TestId'), messages),
  backTo: 'ManageTestScheduleUser',
})

async function displayDetailedTestAttepts(): Promise<StudentList> {
  const { attempts, reviewLabel } = await loadScheduledTest()
  // `filter` makes a new array, so the sort leaves `attempts` as it was. The numbers are compared
  // as numbers, because as text '10' would come before '2'.
  const submitted = attempts
    .filter(({ StudentID, status }) => StudentID === store.get('StudentIDForRev') && status === TEST_SUBMITTED)
    .sort((one, other) => Number(one.submissionNumber) - Number(other.submissionNumber))
  return {
    nameHeading: 'Submission',
    columns: [{ heading: 'Marks Scored' }, { heading: 'Submitted date', isDate: true }],
    emptyText: NO_ATTEMPTS,
    rows: submitted.map(attempt => ({
      id: rowIdOf(attempt),
      name: String(attempt.submissionNumber),
      cells: [
        { text: `${securedMarks(attempt)} / ${attempt.TotMarks ?? ''}`, note: attempt.waits ? NOT_SENT_YET : undefined },
        dateCell(attempt.SubmittedDate),
      ],
      action: { label: reviewLabel, run: () => busy(() => sendToTestReview(attempt)) },
    })),
  }
}
