// One launched quiz, from its first chart to its stored results.
import { isOnDevices } from '../../../base/liveClass/launchedQuizzes'
import type { LaunchedQuiz } from '../../../base/liveClass/startedClasses'
import { store } from '../../../base/store/store'
import { endGeneralTimer, initTimer } from '../../../base/time/generalTimer'
import { keepScreenOn } from '../../../base/wakeLock'
import { getCurrentServerTimeInMillis } from '../../../frame/clock/serverClock'
import { busy } from '../../../frame/lifecycle/busy'
import { CustomMessage } from '../../../plugin/toast'
import { armAutomaticQuizEnd } from '../classCountdown'
import { awaitSubmissions, endQuiz } from '../classEndings'
import { readQuizProgress } from './quizProgress'
import { fetchFinalResults, sendTestWSForInClassQuiz } from './quizResults'

export class QuizRun {
  /**
   * "resultsMissing": a download has failed or found nothing; End Quiz tries again. "interim": there are results, but a
   * student who went offline may still be writing.
   */
  state: 'running' | 'resultsMissing' | 'interim' | 'completed' = 'running'
  elapsed = ''
  private ending?: Promise<void>
  private download?: Promise<void>
  private onDownloadEnded = () => {}
  private letScreenSleep = keepScreenOn()

  private constructor(
    readonly quiz: LaunchedQuiz,
    public progress: Awaited<ReturnType<typeof readQuizProgress>>,
    private readonly redraw: () => void,
  ) {}

  /** Reads what the students have done so far and starts the clock, at a launch and after a reload alike. */
  static async open(quiz: LaunchedQuiz, redraw: () => void): Promise<QuizRun> {
    store.set('inClassscheduleid', quiz.scheduleId)
    store.set('inclassQuizStatus', '')
    store.set('isInClassQuizOnProgress', 'YES')
    const seconds = Math.max(0, (await getCurrentServerTimeInMillis()) - quiz.startedAt) / 1000
    const run = new QuizRun(quiz, await readQuizProgress(quiz.scheduleId), redraw)
    armAutomaticQuizEnd()
    initTimer(seconds, time => {
      run.elapsed = time
      redraw()
    })
    return run
  }

  /** Counts again and draws. After a submission of this quiz it also checks whether that was the last one. */
  async updateOnFlyBarGraph(submitted: readonly string[] = []): Promise<void> {
    this.progress = await readQuizProgress(this.quiz.scheduleId)
    this.redraw()
    if (submitted.some(id => this.progress.scheduleUserIds.includes(id))) await this.CheckAllStudsSubmitted()
  }

  /** End Quiz. Once the students' devices have ended the quiz, it only fetches the results. */
  async end(): Promise<void> {
    if (this.state === 'completed') return
    await this.endOnce(() => (isOnDevices(this.quiz) ? endQuiz(this.steps()) : this.getInClassQuizReviewData()))
  }

  /** Goes on with an End Quiz whose message could only be sent after a reconnection. */
  async endingSent(): Promise<void> {
    // The message may have ended the quiz of another section.
    if (this.state !== 'completed' && !isOnDevices(this.quiz)) await this.endOnce(() => awaitSubmissions(this.steps()))
  }

  private endOnce(end: () => Promise<void>): Promise<void> {
    this.ending ??= end().finally(() => {
      this.ending = undefined
    })
    return this.ending
  }

  private steps = () => ({
    CheckAllStudsSubmitted: async () => {
      await this.updateOnFlyBarGraph()
      await this.CheckAllStudsSubmitted()
    },
    getInClassQuizReviewData: () => this.getInClassQuizReviewData(),
    downloadEnded: new Promise<void>(resolve => {
      this.onDownloadEnded = resolve
    }),
  })

  /** Fetches the results if all who are online have submitted. Never call it for a mere change of presence: 0 of 0 counts as all. */
  private async CheckAllStudsSubmitted(): Promise<void> {
    const { submitted, online } = this.progress
    if (submitted !== online || this.download) return
    CustomMessage(`${submitted}/${online} Student(s) have submitted the test`)
    await this.getInClassQuizReviewData()
  }

  /** Downloads the results unless they are stored. Calls during a download share it. */
  private async getInClassQuizReviewData(): Promise<void> {
    if (this.state === 'completed') return
    this.download ??= busy(() => this.downloadResults()).finally(() => {
      this.download = undefined
      this.onDownloadEnded()
      this.redraw()
    })
    await this.download
  }

  /** The quiz is over once it has ended on the students' devices, or everybody who began has handed in. */
  private async downloadResults(): Promise<void> {
    const isOver = !isOnDevices(this.quiz) || this.progress.writing === 0
    if (this.state === 'running') this.state = 'resultsMissing'
    this.letScreenSleep()
    const outcome = await (isOver ? fetchFinalResults(this.quiz) : sendTestWSForInClassQuiz(this.quiz.scheduleId))
    if (outcome !== 'stored') return
    this.state = isOver ? 'completed' : 'interim'
    if (isOver) endGeneralTimer()
  }
}
