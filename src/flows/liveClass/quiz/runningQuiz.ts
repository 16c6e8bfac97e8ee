// The quizzes that were launched and whose results are not yet stored. They are kept in the store, so that a reload finds them.
import { store } from '../../../base/store/store'
import type { QuizPlace } from './quizPackages'

export interface RunningQuiz extends QuizPlace {
  name: string
  scheduleId: string
  /** The server's time of the launch, in milliseconds. */
  startedAt: number
}

const runningQuizzes = (): RunningQuiz[] => JSON.parse(store.get('runningQuizzes') || '[]')

/** Oldest first. A period has several only if results could not be fetched. */
export const runningQuizzesOf = (scheduleDetailId: string) => runningQuizzes().filter(quiz => quiz.scheduleDetailId === scheduleDetailId)

export const rememberQuiz = (quiz: RunningQuiz) => store.set('runningQuizzes', JSON.stringify([...runningQuizzes(), quiz]))

export const forgetQuiz = ({ scheduleId }: RunningQuiz) =>
  store.set('runningQuizzes', JSON.stringify(runningQuizzes().filter(quiz => quiz.scheduleId !== scheduleId)))
