/*
 * Runs the page on which a class goes through its periods and their resources, while a quiz or the
 * attendance panel can take the place of the resources. The module variables hold the page's
 * state, and a change to them shows once redraw passes a fresh view() to draw. ready loads the
 * timetable and hands openPeriod to the selection. openPeriod waits for the countdown before it
 * loads content, because a launched class whose time is over must not start. Class events reach
 * the live class and the quiz first, and then either redraw the page or refresh the attendance.
 */
import type { Pages } from '../../../base/pages'
import { store } from '../../../base/store/store'
import { calculateRunningClassTime, classRemainingTime } from '../../../flows/liveClass/classCountdown'
import type { ClassEvent } from '../../../flows/liveClass/classEvents'
import { classHeading, isTaughtLive } from '../../../flows/liveClass/classHeading'
import { stopIfLeaving } from '../../../flows/liveClass/classSending'
import { classStart } from '../../../flows/liveClass/classStart'
import { exitClass, leaveClass } from '../../../flows/liveClass/leaveClass'
import { periodSelection } from '../../../flows/liveClass/periodSelection'
import { inClassQuiz } from '../../../flows/liveClass/quiz/inClassQuiz'
import { fecthtimeTableSchedules } from '../../../flows/liveClass/slot'
import { fetchMissingPictures } from '../../../flows/resources/lessonImages'
import { statusOfLessonPlan } from '../../../flows/timetable/periodStatus'
import { getCurrentServerTimeInMillis } from '../../../frame/clock/serverClock'
import { busy } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { refreshInBackground } from '../../../frame/lifecycle/refreshInBackground'
import { redirect } from '../../../frame/navigation/navigation'
import { type ClassTab, classPage } from '../../../ui/liveClass/classBar'
import { attendancePanel } from './attendancePanel'
import { loadPeriodContent, type PeriodContent, refreshPeriodContent, selectPeriodContent } from './periodContent'
import { resourceRow } from './periodResourceTaps'
import { noPeriodView, periodView, quizView } from './TeachingConectResoursceSharing.view'

const quiz = inClassQuiz({ redraw })
const liveClass = classStart()
const attendance = attendancePanel({ redraw, relaunch: liveClass.startScheduleMessCon })

let selection: ReturnType<typeof periodSelection> | undefined
let content: PeriodContent | 'offline' | undefined
let openedAt = 0
let timeLeft = ''
let showsQuiz = false
/** True while the page reopens after the review of a student's quiz: the class runs, and is not started again. */
let isBackFromReview = false

// The back key does nothing here: pressed by accident, it would end the class.
page('TeachingConectResoursceSharing', { view, ready, on: { onClassEvent, onBackKey() {} } })

async function ready(input: Pages['TeachingConectResoursceSharing']): Promise<void> {
  store.set('isInClassQuizOnProgress', 'NO')
  fetchMissingPictures()
  const [periods, now] = await Promise.all([fecthtimeTableSchedules(), getCurrentServerTimeInMillis()])
  // Opening a period would store its course over the chosen one, which leaving restores.
  stopIfLeaving()
  // Period marks are reckoned from this server time, so they do not move on while the page stays
  // open.
  openedAt = now
  selection = periodSelection(periods, openPeriod)
  // openPeriod, the selection's callback, reads this flag, so it is set before selectScheduleId
  // and cleared only after the report is open again.
  isBackFromReview = input.view === 'studentReport'
  await selection.selectScheduleId()
  if (isBackFromReview) await quiz.reopenStudentReport()
  isBackFromReview = false
  if (input.view === 'attendance' && isTaughtLive()) await attendance.delayAndShowStudAttendence()
  redraw()
}

async function openPeriod(): Promise<void> {
  // Cleared before the redraw, so that the resources of the previous period do not stay on the
  // page while the new ones load.
  content = undefined
  liveClass.cancel()
  redraw()
  await startCountdown()
  // The countdown is already leaving a class that is over.
  if (store.get('ResSharMode') === 'Launch' && classRemainingTime() <= 0) return
  if (!isTaughtLive() || isBackFromReview) return showSharedResources()
  // Without a running quiz, the start gets showSharedResources as its callback. With one, the
  // resources load first, then the quiz resumes, and the class is rejoined last.
  if (!quiz.isRunning()) return liveClass.start(showSharedResources)
  await showSharedResources()
  await quiz.resume()
  await liveClass.rejoin()
}

const startCountdown = () =>
  calculateRunningClassTime({
    show(time) {
      // A report with the same text would change nothing on the page, so it costs no redraw.
      if (time === timeLeft) return
      timeLeft = time
      redraw()
    },
    timeIsUp: () => leaveClass({ endQuiz: quiz.endBeforeLeaving }),
    isQuizChartShown: quiz.isChartShown,
    endQuiz: quiz.end,
  })

async function showSharedResources(): Promise<void> {
  content = await loadPeriodContent(quiz.fetchPackages)
  redraw()
  refreshInBackground(showCorrections)
}

async function showCorrections(): Promise<void> {
  const corrected = await refreshPeriodContent(quiz.fetchPackages)
  // Nothing was outdated, the download failed or another period is shown by now, so the present
  // content stays.
  if (!corrected) return
  content = corrected
  redraw()
}

function onClassEvent(event: ClassEvent): void {
  liveClass.hear(event)
  quiz.hear(event)
  // These two kinds do not read the students again. For the others, refresh does so only while the
  // panel is open, and redraws once they are read.
  if (event.kind === 'connection' || event.kind === 'endingSent') redraw()
  else void attendance.refresh()
}

const exit = () => exitClass({ endQuiz: quiz.endBeforeLeaving })

const chooseTab = (tab: ClassTab) =>
  busy(async () => {
    // Returns before quiz.close, so this tab leaves the quiz and the attendance panel as they are.
    if (tab === 'eyes') return redirect('EyesOnTeacher')
    quiz.close()
    if (tab === 'attendance') await attendance.delayAndShowStudAttendence()
    else attendance.close()
    redraw()
  })

function openStage(code: string): void {
  store.set('activeStageId', code)
  redraw()
}

function redraw(): void {
  const didShowQuiz = showsQuiz
  // Updated before showQuizStatus runs, whose own redraw then finds no quiz before or after and so
  // does not start another read.
  showsQuiz = !!quiz.view()
  draw(view())
  if (didShowQuiz && !showsQuiz) void busy(showQuizStatus)
}

/** Reads the rows again, since a finished quiz offers its report. */
async function showQuizStatus(): Promise<void> {
  content = await selectPeriodContent()
  redraw()
}

function view() {
  const shown = selection?.shown()
  // The body stays undefined until ready has made the selection, so the notice about a missing
  // period does not appear during loading.
  if (!shown?.period) return classPage({ heading: 'Teaching Assets', when: '', timeLeft, exit }, selection && noPeriodView)
  const { period } = shown
  const shownQuiz = quiz.view()
  const panel = attendance.view()
  const tabs = { selected: panel ? 'attendance' : 'resources', isLocked: !!shownQuiz?.locksTabs, choose: chooseTab } as const
  const bar = { ...classHeading(), timeLeft, exit, tabs: isTaughtLive() ? tabs : undefined }
  // A quiz comes before the attendance panel, even if both have something to show.
  if (shownQuiz) return classPage(bar, quizView(shownQuiz))
  return classPage(
    bar,
    panel ??
      periodView({
        ...shown,
        period,
        mark: statusOfLessonPlan({ ...period, isMarked: period.IsMarked }, openedAt).mark,
        step: direction => selection?.step(direction),
        content,
        stageCode: store.get('activeStageId'),
        openStage,
        rowOf: resource => resourceRow(resource, quiz),
      }),
  )
}
