// The list of a finished quiz's reports, and the three reports. Each reads its rows once, when it opens.
import type { TemplateResult } from 'lit-html'
import { store } from '../../../base/store/store'
import { busy } from '../../../frame/lifecycle/busy'
import { CustomMessage } from '../../../plugin/toast'
import { reviewable } from '../../../ui/questions/reviewable'
import { type QuestionTab, questionReport } from '../../../ui/quiz/questionReport'
import { noQuizData, quizFrame, type ReportName, reportTiles, syncButton } from '../../../ui/quiz/quizFrame'
import { quizSummary } from '../../../ui/quiz/quizSummary'
import { studentList } from '../../../ui/students/studentList'
import { displayDetailedTestReport } from '../../studentList/testStudents'
import { storedMedia } from '../../tests/storedQuestions'
import { classifyStudents } from './classification'
import { readAnsweredQuestions, readQuizStudents, sendTestWSForInClassQuiz } from './quizResults'
import { quizTotals } from './quizTotals'

interface Navigation {
  /** Replaces the view and draws it. */
  show(view: () => TemplateResult): void
  /** Leaves the list of reports. */
  close(): unknown
}

export function quizReports({ scheduleId, name }: { scheduleId: string; name: string }, { show, close }: Navigation) {
  // The keys are the tiles' names, and the `Record` type demands a report for each `ReportName`.
  const reports: Record<ReportName, () => Promise<void>> = {
    'Test Summary Report': showInClassOverallSummaryReport,
    'Question Wise Report': showInClassSummaryDetailRep,
    'Student Wise Report': showStudWiseReport,
  }

  function viewInclassReportList(): void {
    const content = reportTiles(report => busy(reports[report]))
    show(() => quizFrame({ name, back: close, action: syncButton(syncToUpdateStudReviewData), content }))
  }

  // The content is built before `show` is called, so a redraw repeats the same rows without
  // reading the tables. Back goes to the list, whose own back button calls `close`.
  const showReport = (label: string, content: TemplateResult) =>
    show(() => quizFrame({ name, label, back: viewInclassReportList, content }))

  // Nothing is redrawn after this sync, because the list shows no results and a report opened
  // later reads the new rows.
  const syncToUpdateStudReviewData = () => sendTestWSForInClassQuiz(scheduleId)

  async function showInClassOverallSummaryReport(): Promise<void> {
    showReport('Test Summary', quizSummary(quizTotals(await readQuizStudents(scheduleId))))
  }

  async function showStudWiseReport(): Promise<void> {
    // `reopenStudentReport` finds the quiz again by this key.
    store.set('TestId', scheduleId)
    showReport('Student Wise Report', studentList(await displayDetailedTestReport('inClass')))
  }

  async function syncToUpdateStudWiseRep(): Promise<void> {
    // The open list holds rows read earlier, so it is opened afresh once new ones are stored.
    // After any other outcome it stays as it is.
    if ((await sendTestWSForInClassQuiz(scheduleId)) === 'stored') await busy(showStudWiseReport)
  }

  async function showInClassSummaryDetailRep(): Promise<void> {
    store.set('isInClassQuizOnProgress', 'NO')
    const questions = await readAnsweredQuestions(scheduleId)

    // Draws one question and passes itself on as `select`, with the tab then open. Choosing the
    // question at index 3 while on a given tab calls `listOfUserDetails(3, tab)`, so the tab is
    // kept.
    function listOfUserDetails(selected: number, firstTab: QuestionTab): void {
      // The fallback covers a quiz without questions, where index 0 finds nothing and the empty
      // page is shown.
      const { question, students = [] } = questions[selected] ?? {}
      if (!question || !students.length) {
        showReport('Question Wise Report', noQuizData())
        return
      }
      const result = classifyStudents(question, students)
      // Shown once for each question that is opened: `chooseTab` reuses `result`, so switching
      // tabs neither classifies the students again nor repeats the toast.
      if (result.unjudged) CustomMessage('Coudnt fetch maximum marks for this question')
      const report = { questionCount: questions.length, selected, result, drawKey: () => reviewable(question).drawKey(storedMedia) }
      const chooseTab = (tab: QuestionTab): void =>
        showReport('Question Wise Report', questionReport({ ...report, tab, chooseTab, select: next => listOfUserDetails(next, tab) }))
      chooseTab(firstTab)
    }
    listOfUserDetails(0, 'Summary')
  }

  return { viewInclassReportList, showStudWiseReport, syncToUpdateStudWiseRep }
}
