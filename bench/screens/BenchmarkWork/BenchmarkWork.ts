import { store } from '../../../src/base/store/store'
import { assignmentDownloadClick } from '../../../src/flows/evaluation/workDownload'
import { fetchSchedules } from '../../../src/flows/reports/fetchSchedules'
import { page } from '../../../src/frame/lifecycle/page'

declare global {
  interface Window {
    /** Downloads an assignment of 40 students, and answers with the time from the request to the commit. */
    downloadWork(): Promise<number>
  }
}

/** Science of VII-A in the large world. */
const course = { classSectionId: '17901', subjectId: '1704100' }
const RUNNING_ASSIGNMENT = '81704101'

page('BenchmarkWork', {
  async ready() {
    store.set('ClassSectionId', course.classSectionId)
    store.set('subjectId', course.subjectId)
    await fetchSchedules(course, { extent: 'all', kind: 'assignment' })
    window.downloadWork = async () => {
      const begun = performance.now()
      await assignmentDownloadClick(RUNNING_ASSIGNMENT)
      return performance.now() - begun
    }
  },
})
