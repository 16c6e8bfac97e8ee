import { rememberQuiz } from '../../base/liveClass/launchedQuizzes'
import { changeStartedClass, type LaunchedQuiz, periodEnd, startedClass, startedClasses } from '../../base/liveClass/startedClasses'
import { store } from '../../base/store/store'
import { removeValue, storedValue } from '../storage/storedValues'
import { recordEnding } from './endings'

/** Earlier versions kept the started classes, the quizzes and the unsent endings in three lists, without a class's end. */
export function adoptEarlierRecords(): void {
  // A class that is still taught is in the slot whose keys are stored. All others are over.
  const endsAt = store.get('ResSharMode') === 'Launch' ? periodEnd() : 0
  for (const started of startedClasses())
    if (started.endsAt === undefined) changeStartedClass({ ...started, endsAt }, { class: 'running', quizzes: [] })

  const quizzes: LaunchedQuiz[] = JSON.parse(store.get('runningQuizzes') || '[]')
  for (const quiz of quizzes) {
    rememberQuiz(quiz)
    const started = startedClass(quiz.scheduleDetailId)
    if (started?.class) changeStartedClass(started, { quiz: 'running' })
  }
  store.remove('runningQuizzes')

  for (const text of storedValue('unsentEndings') ?? []) recordEnding(text)
  removeValue('unsentEndings')
}
