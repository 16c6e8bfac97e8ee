// The quizzes that were launched in class and whose results are not stored yet. They belong to the records of the started classes.
import { changeStartedClass, type LaunchedQuiz, startedClass, startedClasses, storeStartedClasses } from './startedClasses'

/** Oldest first. A period has several only if results could not be fetched. */
export const launchedQuizzesOf = (scheduleDetailId: string) => startedClass(scheduleDetailId)?.quizzes ?? []

/** Whether the students may still write it. A period's latest quiz is the one that an "exitClassQuiz" ends. */
export function isOnDevices({ scheduleDetailId, scheduleId }: LaunchedQuiz): boolean {
  const started = startedClass(scheduleDetailId)
  return started?.quiz !== undefined && started.quizzes.at(-1)?.scheduleId === scheduleId
}

export function rememberQuiz(quiz: LaunchedQuiz): void {
  const { scheduleDetailId } = quiz
  const period = startedClass(scheduleDetailId) ?? { businessIdentifier: '', lessonPlanAssetId: '', scheduleDetailId, endsAt: 0 }
  changeStartedClass(period, { quizzes: [...launchedQuizzesOf(scheduleDetailId), quiz] })
}

/** Forgets the quizzes of periods that are no longer on the device. */
export const forgetQuizzesOf = (periodIds: readonly string[]) =>
  storeStartedClasses(
    startedClasses().map(started => (periodIds.includes(started.scheduleDetailId) ? { ...started, quizzes: [] } : started)),
  )

/** Forgets a quiz whose results are stored, or that nobody has handed in. */
export function forgetQuiz(quiz: LaunchedQuiz): void {
  const started = startedClass(quiz.scheduleDetailId)
  if (!started) return
  const quizzes = started.quizzes.filter(({ scheduleId }) => scheduleId !== quiz.scheduleId)
  changeStartedClass(started, { quizzes, ...(isOnDevices(quiz) ? { quiz: undefined } : {}) })
}
