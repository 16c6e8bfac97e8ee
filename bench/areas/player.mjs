/*
 * Measures a test of a hundred questions: opening it up to the first question, and moving on with
 * "Next". Each opening starts from the benchmark page. The moves then all happen in the test that
 * the last opening left on the screen.
 */
import { openPage, signInWithClass, startApp, waitForPage } from '../kit/app.mjs'
import { ms } from '../kit/table.mjs'
import { medians, timeToOpen } from '../kit/timing.mjs'

const ROUNDS = 7

export async function prepare(page) {
  await startApp(page)
  await signInWithClass(page)
}

export async function measure(page) {
  async function timeToFirstQuestion() {
    await openPage(page, 'BenchmarkTest')
    return timeToOpen(page, 'PreviewTest', '#questionText')
  }
  const { first } = await medians({ first: timeToFirstQuestion }, ROUNDS)
  await waitForPage(page, 'PreviewTest')
  const frame = await (await page.$('iframe.screen')).contentFrame()
  // The rounds walk on through one open test, so they must stay fewer than its questions.
  const { next } = await medians({ next: () => frame.evaluate(answerAndTimeNext) }, 30)
  return [
    { what: 'open a test of 100 questions', result: ms(first), aim: 'under 700 ms' },
    { what: 'Next, until the question is painted', result: ms(next), aim: 'under 30 ms' },
  ]
}

/** Runs in the page. Answers first, so that the move has a write to the database behind it. */
async function answerAndTimeNext() {
  const number = document.getElementById('questionNo').textContent
  // The answer is given before the clock starts; only what it leaves to be done can slow the move.
  document.getElementById('mcqRadioButton0').click()
  const begun = performance.now()
  document.getElementById('nextButton').click()
  await new Promise(painted => requestAnimationFrame(() => setTimeout(painted)))
  // An unchanged number means that the tap did nothing, and its short time would look like a good
  // result.
  if (document.getElementById('questionNo').textContent === number) throw new Error('Next did not move on.')
  return performance.now() - begun
}
