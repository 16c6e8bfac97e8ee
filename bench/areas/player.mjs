import { openPage, signInWithClass, startApp, waitForPage } from '../kit/app.mjs'
import { ms } from '../kit/table.mjs'
import { medians, timeToOpen } from '../kit/timing.mjs'

const ROUNDS = 7

export async function prepare(page) {
  await startApp(page)
  await signInWithClass(page)
}

export async function measure(page) {
  async function timeToFirstQuestion(isStored) {
    await openPage(page, `BenchmarkTest?isStored=${Number(isStored)}`)
    return timeToOpen(page, 'PreviewTest', '#questionText')
  }
  const { fetched, stored } = await medians({ fetched: () => timeToFirstQuestion(false), stored: () => timeToFirstQuestion(true) }, ROUNDS)
  await waitForPage(page, 'PreviewTest')
  const frame = await (await page.$('iframe.screen')).contentFrame()
  const { next } = await medians({ next: () => frame.evaluate(answerAndTimeNext) }, 30)
  return [
    { what: 'open a test of 100 questions, first visit', result: ms(fetched), aim: 'under 700 ms' },
    { what: 'open it when stored', result: ms(stored), aim: 'under 120 ms' },
    { what: 'Next, until the question is painted', result: ms(next), aim: 'under 30 ms' },
  ]
}

/** Runs in the page. Answers first, so that the move has a write to the database behind it. */
async function answerAndTimeNext() {
  const number = document.getElementById('questionNo').textContent
  document.getElementById('mcqRadioButton0').click()
  const begun = performance.now()
  document.getElementById('nextButton').click()
  await new Promise(painted => requestAnimationFrame(() => setTimeout(painted)))
  if (document.getElementById('questionNo').textContent === number) throw new Error('Next did not move on.')
  return performance.now() - begun
}
