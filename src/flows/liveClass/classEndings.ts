// Ending a quiz or the whole class on the students' devices.
import { isLiveClassOn } from '../../base/settings/configuration'
import { store } from '../../base/store/store'
import { busy, showBusyMessage } from '../../frame/lifecycle/busy'
import { type ClassChannel, readClassChannel } from './classChannel'
import { endingMessage } from './classMessages'
import { sendEnding } from './classSending'

interface RunningQuiz {
  /** Fetches the results if every present student has submitted. */
  CheckAllStudsSubmitted(): Promise<void>
  getInClassQuizReviewData(): Promise<void>
  /** Resolves once the results are stored, for instance after the last submission. That ends the wait early. */
  resultsStored: Promise<void>
}

const SUBMISSION_TIMEOUT_MS = 30_000

/** Tells the students that the class has stopped. Does nothing if the live class is switched off; never rejects. */
export async function exitCC(channel: ClassChannel): Promise<void> {
  if (!isLiveClassOn() || !(await sendEnding(endingMessage('stopSchedule', channel)))) return
  store.set('isInClassQuizOnProgress', 'NO')
  store.set('activeStageId', 'null')
}

/** Ends the quiz, and blocks the page until its results are stored. Students have 30 seconds to submit. */
export const endQuiz = (quiz: RunningQuiz) =>
  busy(async () => {
    showBusyMessage('Please wait while all students submit the test')
    if (!(await exitQuiz(await readClassChannel(), quiz))) return
    if (!(await endsWithin(SUBMISSION_TIMEOUT_MS, quiz.resultsStored))) await quiz.getInClassQuizReviewData()
  })

async function exitQuiz(channel: ClassChannel, quiz: RunningQuiz): Promise<boolean> {
  const isSent = await sendEnding(endingMessage('exitClassQuiz', channel))
  if (isSent) await quiz.CheckAllStudsSubmitted()
  return isSent
}

function endsWithin(milliseconds: number, work: Promise<void>): Promise<boolean> {
  let timer: ReturnType<typeof setTimeout>
  const timeout = new Promise<boolean>(resolve => {
    timer = setTimeout(resolve, milliseconds, false)
  })
  return Promise.race([work.then(() => true), timeout]).finally(() => clearTimeout(timer))
}
