// The quizzes that were launched and whose results are not yet stored. They are kept in the store, so that a reload finds them.
import { store } from '../../../base/store/store'
import type { QuizPlace } from './quizPackages'

export interface RunningQuiz extends QuizPlace {
  name: string
  scheduleId: string
  /** The server's time of the launch, in milliseconds. */
  startedAt: number
}

export const runningQuizzes = (): RunningQuiz[] => JSON.parse(store.get('runningQuizzes') || '[]')

/** The quiz that was launched last in this period. */
export const runningQuizOf = (scheduleDetailId: string) => runningQuizzes().findLast(quiz => quiz.scheduleDetailId === scheduleDetailId)

export const hasRunningQuiz = (scheduleDetailId: string) => runningQuizOf(scheduleDetailId) !== undefined

export const rememberQuiz = (quiz: RunningQuiz) => store.set('runningQuizzes', JSON.stringify([...runningQuizzes(), quiz]))

export const forgetQuiz = ({ scheduleId }: RunningQuiz) =>
  store.set('runningQuizzes', JSON.stringify(runningQuizzes().filter(quiz => quiz.scheduleId !== scheduleId)))
