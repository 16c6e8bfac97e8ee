/*
 * Sets up the student list of one test in its evaluate form, with report fetching and sync, for
 * the TestId held in the store.
 */
import { store } from '../../../base/store/store'
import { refreshSchedule } from '../../../flows/reports/refreshSchedule'
import { studentListPage } from '../../../flows/studentList/studentListPage'
import { displayDetailedTestReport } from '../../../flows/studentList/testStudents'

studentListPage('ManageTestScheduleUser', {
  heading: () => ({ title: store.get('TestName') }),
  load: () => displayDetailedTestReport('evaluate'),
  fetchReport: messages => refreshSchedule('test', store.get('TestId'), messages),
  offersSync: true,
})
