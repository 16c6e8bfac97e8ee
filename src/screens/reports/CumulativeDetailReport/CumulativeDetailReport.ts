/*
 * Shows how one student did in one assessment, subject by subject. The store supplies both the ids
 * that select the rows and the result texts that are shown as they are. Stored rows are drawn
 * without a request; with none, or on "Sync", the whole year is downloaded and the rows are then
 * read back from the database.
 */
import { store } from '../../../base/store/store'
import { busyWithSyncLocked } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { returnTo } from '../../../frame/navigation/navigation'
import { type StudentYear, type SubjectMarks, storedSubjectMarks } from './CumulativeDetailReport.data'
import { type StudentResult, summaryView } from './CumulativeDetailReport.view'
import { downloadAssessments } from './summaryDownload'

const student: StudentYear = { studentId: store.get('studentId'), classId: store.get('ClassId'), yearId: store.get('YearSelection') }

/** The row that was tapped in the cumulative report. */
const result: StudentResult = {
  name: store.get('StudentName'),
  section: store.get('ClassSelectionName'),
  assessment: store.get('AssessmentSelectionName'),
  scored: store.get('StdMarksScored'),
  total: store.get('StdTotalMarks'),
  classification: store.get('StdClass'),
  rank: store.get('StdRank'),
}

const view = (subjects?: readonly SubjectMarks[] | 'unavailable') =>
  summaryView({ result, subjects, retry: fetchAndShow, back: () => returnTo('CumulativeReport') })

page('CumulativeDetailReport', {
  header: { sync: fetchAndShow },
  view,
  ready: checkAndInsertStudentDetails,
})

/**
 * One stored row is enough to skip the request, so newer marks come in through "Sync".
 */
async function checkAndInsertStudentDetails(): Promise<void> {
  const subjects = await storedSubjects()
  if (subjects.length) ShowStudentDetailsReport(subjects)
  else await fetchAndShow()
}

/** The menu is locked meanwhile, so that "Sync" starts no second fetch. */
function fetchAndShow(): Promise<void> {
  return busyWithSyncLocked(async () => {
    const isFetched = await downloadAssessments(student)
    const subjects = await storedSubjects()
    // A failed download still shows rows stored earlier. The empty list after a success means that
    // there are no results, and 'unavailable' is kept for a failure with nothing stored.
    ShowStudentDetailsReport(isFetched || subjects.length ? subjects : 'unavailable')
  })
}

/**
 * The download covers the year, so the assessment is picked here, at reading.
 */
const storedSubjects = () => storedSubjectMarks(student, store.get('AssessmentSelection'))

const ShowStudentDetailsReport = (subjects: readonly SubjectMarks[] | 'unavailable') => draw(view(subjects))
