import { isIos } from '../../../../base/settings/settings'
import { store } from '../../../../base/store/store'
import { busy } from '../../../../frame/lifecycle/busy'
import { closeApplication } from '../../../../plugin/app'
import { askToConfirm } from '../../../../plugin/dialogs'
import { networkCheck } from '../../../../plugin/network'
import { CustomMessage, toastedFailure } from '../../../../plugin/toast'
import type { LoadedTest } from '../../../../screens/testPlayer/PreviewTest/PreviewTest.data'
import { latestSummary, recordedAnswers, storeSubmission, updateSpentTimeToTestMetaData } from './attempt.data'
import { showResultAndLeave } from './attemptResult'
import { initCurrentTime, type TestClock } from './testCountdown'

// Timing and submitting an attempt. Not used by the app.

export interface Attempt {
  test: LoadedTest
  clock: TestClock
}

/** Begins an attempt. For a timed test it starts the countdown, whose end submits without asking. */
export function startAttempt(test: LoadedTest, showRemaining: (time: string) => void): Attempt {
  const { timing } = test.settings
  const attempt = { test, clock: { currentTime: timing?.spent ?? 0, TestEndTime: timing?.duration ?? 0 } }
  if (timing) {
    initCurrentTime(attempt.clock, {
      show: showRemaining,
      saveSpentTime: () => saveSpentTime(attempt),
      timeIsUp: () => TestEndTimeReached(attempt),
    })
  }
  return attempt
}

const saveSpentTime = ({ test, clock }: Attempt) => updateSpentTimeToTestMetaData(test.id, clock.currentTime)

function TestEndTimeReached(attempt: Attempt): Promise<void> {
  CustomMessage('Test End Time Reached')
  return submitStep1(attempt)
}

export async function submitTest(attempt: Attempt): Promise<void> {
  if (await askToConfirm('Are you sure you want to submit the test?')) await submitStep1(attempt)
}

async function submitStep1(attempt: Attempt): Promise<void> {
  await busy(() => submitOnDevice(attempt))
  await showResultAndLeave(attempt.test.id)
}

async function submitOnDevice(attempt: Attempt): Promise<void> {
  const { test, clock } = attempt
  await saveSpentTime(attempt)
  const answers = await recordedAnswers(test.id)
  if (!answers.length && clock.currentTime < clock.TestEndTime) throw toastedFailure('Please attend atleast one question to submit')
  await storeSubmission(test, answers, clock.currentTime)
  store.set('testReportID', (await latestSummary(test.id))?.Id ?? '')
  if (!(await networkCheck())) store.set('TestStatus', 'Submitted')
}

/** Asks whether to submit the test, then shows the result and leaves. It submits nothing. */
export async function navigateToTestreview({ test }: Attempt): Promise<void> {
  const buttons = isIos() ? { yes: 'Yes', no: 'No' } : {}
  if (await askToConfirm('Do you want to submit the test?', buttons)) await showResultAndLeave(test.id)
}

/** Saves the time spent and closes the app; on iOS it shows the result and leaves. */
export async function navigateToDashboard(attempt: Attempt): Promise<void> {
  await saveSpentTime(attempt)
  await (isIos() ? showResultAndLeave(attempt.test.id) : closeApplication())
}
