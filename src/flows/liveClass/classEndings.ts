// Ending a quiz or the whole class on the students' devices.

import { type ClassChannel, endingMessage } from '../../base/liveClass/endingMessages'
import { isLiveClassOn } from '../../base/settings/configuration'
import { store } from '../../base/store/store'
import { endsWithin } from '../../base/time/endsWithin'
import { busy, showBusyMessage } from '../../frame/lifecycle/busy'
import { readClassChannel } from './classChannel'
import { type EndingSender, sendEnding } from './classSending'

interface EndingQuiz {
  /** Fetches the results if every present student has submitted. */
  CheckAllStudsSubmitted(): Promise<void>
  getInClassQuizReviewData(): Promise<void>
  /** Resolves when a download of the results has ended, for instance after the last submission. That ends the wait early. */
  downloadEnded: Promise<void>
}

const SUBMISSION_TIMEOUT_MS = 30_000

/** Tells the students that the class has stopped. Does nothing if the live class is switched off; never rejects. */
export async function exitCC(channel: ClassChannel, send: EndingSender = sendEnding): Promise<void> {
  if (!isLiveClassOn() || (await send(endingMessage('stopSchedule', channel))) === 'owed') return
  store.set('isInClassQuizOnProgress', 'NO')
  store.set('activeStageId', 'null')
}

const WAITING_FOR_SUBMISSIONS = 'Please wait while all students submit the test'

/**
 * Ends the quiz and waits for its results. If the students cannot be reached it shows a toast, and the quiz runs on. After a phone has
 * slept past the bell, nobody submits any more.
 */
export const endQuiz = (quiz: EndingQuiz) =>
  busy(async () => {
    showBusyMessage(WAITING_FOR_SUBMISSIONS)
    const outcome = await sendEnding(endingMessage('exitClassQuiz', await readClassChannel()))
    if (outcome === 'received') await awaitSubmissions(quiz)
    if (outcome !== 'tooLate') return
    showBusyMessage('')
    await quiz.getInClassQuizReviewData()
  })

/** Blocks the page until the results of an ended quiz have been fetched. Students have 30 seconds to submit. */
export const awaitSubmissions = (quiz: EndingQuiz) =>
  busy(async () => {
    showBusyMessage(WAITING_FOR_SUBMISSIONS)
    await quiz.CheckAllStudsSubmitted()
    if (!(await endsWithin(SUBMISSION_TIMEOUT_MS, quiz.downloadEnded))) await quiz.getInClassQuizReviewData()
  })
