// The quiz as the live-class page sees it: which of its views is open, and what a tap or an event leads to.
import type { TemplateResult } from 'lit-html'
import { isOnDevices, launchedQuizzesOf } from '../../../base/liveClass/launchedQuizzes'
import { type LaunchedQuiz, startedClass } from '../../../base/liveClass/startedClasses'
import { store } from '../../../base/store/store'
import { CustomMessage, toastedFailure } from '../../../plugin/toast'
import { quizChart } from '../../../ui/quiz/quizChart'
import { noQuizData, quizFrame } from '../../../ui/quiz/quizFrame'
import type { ClassQuiz, QuizHost } from '../classQuiz'
import type { PeriodResource } from '../periodResource'
import { listenToQuizEvents } from './quizEvents'
import { launchQuiz } from './quizLaunch'
import { placeOf, readStoredTest, storeTestPackages, withStoredTests } from './quizPackages'
import { quizReports } from './quizReports'
import { fetchFinalResults } from './quizResults'
import { QuizRun } from './quizRun'

export function inClassQuiz({ redraw }: QuizHost): ClassQuiz {
  // Outlives the chart: `close` clears only `shown`, so answers that arrive afterwards still reach
  // this run through `currentRun`.
  let lastRun: QuizRun | undefined
  // A `QuizRun` stands for the live chart, which `chartOf` builds anew from the run's state at
  // each `view` call. A function draws any other page, and undefined means that nothing is open.
  let shown: (() => TemplateResult) | QuizRun | undefined

  const launchedHere = () => launchedQuizzesOf(store.get('scheduleDetailId'))
  /** The test's quiz that has ended on the students' devices while its results could not be fetched. */
  const endedQuizOf = ({ id, stageCode }: PeriodResource) =>
    launchedHere().findLast(quiz => quiz.resourceId === id && quiz.stageCode === stageCode && !isOnDevices(quiz))
  /** The download goes by the keys of the shown period, so a quiz of another period is left alone. */
  const currentRun = () => (lastRun?.quiz.scheduleDetailId === store.get('scheduleDetailId') ? lastRun : undefined)

  function show(next: typeof shown): void {
    shown = next
    redraw()
  }
  const close = () => show(undefined)
  const showReports = (quiz: { scheduleId: string; name: string }) => quizReports(quiz, { show, close }).viewInclassReportList()

  async function runOf(quiz: LaunchedQuiz): Promise<QuizRun> {
    // A run is kept while the schedule stays the same, so its progress survives closing and
    // reopening. If opening another fails, the earlier run stays in place.
    if (lastRun?.quiz.scheduleId !== quiz.scheduleId) lastRun = await QuizRun.open(quiz, redraw)
    return lastRun
  }

  async function showOnFlyReport(quiz: LaunchedQuiz): Promise<void> {
    const run = await runOf(quiz)
    // `attempted` has one entry per question, answered or not: ten questions without an answer
    // give a length of 10 and show the chart. Only a quiz without students present or without
    // stored questions falls through to the empty page.
    if (run.progress.present && run.progress.attempted.length) return show(run)
    CustomMessage('No active students')
    show(() => quizFrame({ name: quiz.name, back: close, content: noQuizData() }))
  }

  function chartOf(run: QuizRun): TemplateResult {
    const { quiz, progress, elapsed, state } = run
    const isCompleted = state === 'completed'
    const controls = { endQuiz: () => run.end(), viewReport: () => showReports(quiz) }
    const content = quizChart({ progress, elapsed, hasResults: isCompleted || state === 'interim', isCompleted, ...controls })
    // Without a `back` handler a running quiz cannot be closed from its frame; `view` locks the
    // tabs in the same state.
    return quizFrame({ name: quiz.name, back: state === 'running' ? undefined : close, content })
  }

  // There is one listener for the whole app, so the quiz created last hears the events.
  // Submissions are dropped here when the last run belongs to another period; their rows are
  // stored by then.
  listenToQuizEvents(async submitted => currentRun()?.updateOnFlyBarGraph(submitted))

  return {
    fetchPackages: storeTestPackages,
    isRunning: () => startedClass(store.get('scheduleDetailId'))?.class === 'running' && launchedHere().some(isOnDevices),
    // A quiz that ended without its results also counts, because `launch` is the way to fetch them
    // again.
    hasReport: test => test.isQuizCompleted || endedQuizOf(test) !== undefined,
    isChartShown: () => shown instanceof QuizRun,
    close,
    end: async () => currentRun()?.end(),

    async resume() {
      const quiz = launchedHere().find(isOnDevices)
      if (quiz) await showOnFlyReport(quiz)
    },

    launch: test =>
      withStoredTests(async () => {
        // `sendInClassRequest` reads this key as the type of the work and names it in its toasts.
        store.set('inClassScType', 'Test')
        const stored = await requirePackage(test)
        store.set('inClassscheduleid', stored.scheduleId)
        const ended = endedQuizOf(test)
        // Reports need the final results, so any outcome but 'stored' only redraws, and the next
        // tap tries again.
        if (ended && (await fetchFinalResults(ended)) !== 'stored') return redraw()
        if (ended || test.isQuizCompleted) return showReports({ scheduleId: stored.scheduleId, name: test.name })
        // A second launch would put the results of the first out of reach.
        const unfinished = launchedHere().find(({ scheduleId }) => scheduleId === stored.scheduleId)
        // Before the first launch `stored.scheduleId` is empty and matches no remembered quiz, so
        // the test is launched. The same happens after a launch that stopped halfway, since
        // `launchQuiz` remembers a quiz only as its last step.
        await showOnFlyReport(unfinished ?? (await launchQuiz(test, stored)))
      }),

    // Opens the student list directly for the quiz that the store keys name. Its back button still
    // leads to the list of reports.
    reopenStudentReport: () =>
      quizReports({ scheduleId: store.get('TestId'), name: store.get('TestName') }, { show, close }).showStudWiseReport(),

    view: () =>
      shown && {
        label: 'Teaching Assets - Report',
        content: shown instanceof QuizRun ? chartOf(shown) : shown(),
        locksTabs: shown instanceof QuizRun && shown.state === 'running',
      },

    async endBeforeLeaving() {
      // One quiz after another, because `runOf` keeps a single run and opening the next replaces
      // it. A failure rejects here and leaves the later quizzes untouched.
      for (const quiz of launchedHere()) await (await runOf(quiz)).end()
    },

    hear(event) {
      if (event.kind === 'presence') void currentRun()?.updateOnFlyBarGraph()
      if (event.kind === 'endingSent' && event.action === 'exitClassQuiz') void currentRun()?.endingSent()
    },
  }
}

/** Returns the stored test, fetching its package if that failed earlier. Call it inside `withStoredTests`. */
async function requirePackage(test: PeriodResource) {
  const read = () => readStoredTest(placeOf(test))
  // The caller already holds the queue of `withStoredTests`, so the work is run directly. With the
  // default, the storing would wait behind the caller's own work and could not happen before the
  // second read.
  const stored = (await read()) ?? (await storeTestPackages([test], work => work()).then(read))
  if (!stored) throw toastedFailure('Please download the resources again')
  return stored
}
