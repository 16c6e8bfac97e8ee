// The quiz as the live-class page sees it: which of its views is open, and what a tap or an event leads to.
import type { TemplateResult } from 'lit-html'
import { store } from '../../../base/store/store'
import { CustomMessage, toastedFailure } from '../../../plugin/toast'
import { quizChart } from '../../../ui/quiz/quizChart'
import { noQuizData, quizFrame } from '../../../ui/quiz/quizFrame'
import type { ClassQuiz, QuizHost } from '../classQuiz'
import type { PeriodResource } from '../periodResource'
import { listenToQuizEvents } from './quizEvents'
import { launchQuiz } from './quizLaunch'
import { placeOf, readStoredTest, storeTestPackages } from './quizPackages'
import { quizReports } from './quizReports'
import { QuizRun } from './quizRun'
import { forgetQuiz, type RunningQuiz, runningQuizzesOf } from './runningQuiz'

export function inClassQuiz({ redraw }: QuizHost): ClassQuiz {
  let lastRun: QuizRun | undefined
  let shown: (() => TemplateResult) | QuizRun | undefined

  const runningHere = () => runningQuizzesOf(store.get('scheduleDetailId'))
  /** The download goes by the keys of the shown period, so a quiz of another period is left alone. */
  const currentRun = () => (lastRun?.quiz.scheduleDetailId === store.get('scheduleDetailId') ? lastRun : undefined)

  function show(next: typeof shown): void {
    shown = next
    redraw()
  }
  const close = () => show(undefined)
  const showReports = (quiz: { scheduleId: string; name: string }) => quizReports(quiz, { show, close }).viewInclassReportList()

  async function runOf(quiz: RunningQuiz): Promise<QuizRun> {
    if (lastRun?.quiz.scheduleId !== quiz.scheduleId) lastRun = await QuizRun.open(quiz, redraw)
    return lastRun
  }

  async function showOnFlyReport(quiz: RunningQuiz): Promise<void> {
    const run = await runOf(quiz)
    if (run.progress.present && run.progress.attempted.length) return show(run)
    CustomMessage('No active students')
    show(() => quizFrame({ name: quiz.name, back: close, content: noQuizData() }))
  }

  function chartOf(run: QuizRun): TemplateResult {
    const { quiz, progress, elapsed, state } = run
    const controls = { endQuiz: () => run.end(), viewReport: () => showReports(quiz) }
    const content = quizChart({ progress, elapsed, isCompleted: state === 'completed', ...controls })
    return quizFrame({ name: quiz.name, back: state === 'running' ? undefined : close, content })
  }

  listenToQuizEvents(async submitted => currentRun()?.updateOnFlyBarGraph(submitted))

  return {
    fetchPackages: storeTestPackages,
    isRunning: () => runningHere().length > 0,
    isChartShown: () => shown instanceof QuizRun,
    close,
    end: async () => currentRun()?.end(),

    async resume() {
      const quiz = runningHere().at(-1)
      if (quiz) await showOnFlyReport(quiz)
    },

    async launch(test) {
      store.set('inClassScType', 'Test')
      const stored = await requirePackage(test)
      store.set('inClassscheduleid', stored.scheduleId)
      if (test.isQuizCompleted) return showReports({ scheduleId: stored.scheduleId, name: test.name })
      // A second launch would put the results of the first out of reach.
      const unfinished = runningHere().find(({ scheduleId }) => scheduleId === stored.scheduleId)
      await showOnFlyReport(unfinished ?? (await launchQuiz(test, stored)))
    },

    reopenStudentReport: () =>
      quizReports({ scheduleId: store.get('TestId'), name: store.get('TestName') }, { show, close }).showStudWiseReport(),

    view: () =>
      shown && {
        label: 'Teaching Assets - Report',
        content: shown instanceof QuizRun ? chartOf(shown) : shown(),
        locksTabs: shown instanceof QuizRun && shown.state === 'running',
      },

    async endBeforeLeaving() {
      for (const quiz of runningHere()) {
        await (await runOf(quiz)).end()
        forgetQuiz(quiz)
      }
    },

    hear(event) {
      if (event.kind === 'presence') void currentRun()?.updateOnFlyBarGraph()
      if (event.kind === 'endingSent' && event.action === 'exitClassQuiz') void currentRun()?.endingSent()
    },
  }
}

/** Returns the stored test, fetching its package if that failed earlier. */
async function requirePackage(test: PeriodResource) {
  const read = () => readStoredTest(placeOf(test))
  const stored = (await read()) ?? (await storeTestPackages([test]).then(read))
  if (!stored) throw toastedFailure('Please download the resources again')
  return stored
}
