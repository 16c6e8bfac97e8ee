/*
 * Sets up the student list of one test, with its heading, its loading and the fetching of a fresh
 * report.
 */
import { store } from '../../../base/store/store'
import { refreshSchedule } from '../../../flows/reports/refreshSchedule'
import { studentListPage } from '../../../flows/studentList/studentListPage'
import { displayDetailedTestReport } from '../../../flows/studentList/testStudents'

studentListPage('TestDetailReport', {
  heading: () => ({ title: 'Report', subtitle: `Test : ${store.get('AssetName')}` }),
  async load() {
    const list = await displayDetailedTestReport('report')
    // For another testAction the summary is blanked in a copy, and the students stay.
    return store.get('testAction') === 'report' ? list : { ...list, summary: undefined }
  },
  fetchReport: messages => refreshSchedule('test', store.get('TestId'), messages),
  offersSync: true,
})
