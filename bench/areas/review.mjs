/*
 * Measures the review of a test: the change to the next student and to the next question, each
 * until the new text is painted. The preparation goes through the hub to the first student who can
 * be evaluated, and the measuring stays in that page. Each round moves one step on from where the
 * last one stopped.
 */
import { screenOf, signInWithClass, startApp, waitForPage } from '../kit/app.mjs'
import { ms } from '../kit/table.mjs'
import { medians, waitForSpare } from '../kit/timing.mjs'

export async function prepare(page) {
  await startApp(page)
  await signInWithClass(page)
  const screen = screenOf(page)
  await screen.getByRole('button', { name: 'May be later' }).click()
  await screen.getByRole('button', { name: 'Manage Assignment' }).click()
  await waitForPage(page, 'AssignedDataDetails')
  await screen.getByLabel('Class', { exact: true }).selectOption('VII-A')
  await waitForPage(page, 'AssignedDataDetails')
  await screen.getByLabel('Subject', { exact: true }).selectOption('English')
  await screen.getByRole('button', { name: 'Go', exact: true }).click()
  await screen.getByRole('button', { name: 'Half-yearly revision' }).click()
  // Passes over the buttons that are disabled and takes the first that can be tapped.
  await screen.getByRole('button', { name: 'Evaluate: ', disabled: false }).first().click()
  await waitForPage(page, 'Review')
}

export async function measure(page) {
  await waitForSpare(page)
  const frame = await (await page.$('iframe.screen')).contentFrame()
  // Gives back a function for `medians`. The two ids go in one array, because `evaluate` hands
  // over a single argument.
  const time = (button, changing) => () => frame.evaluate(timeUntilChanged, [button, changing])
  const { student } = await medians({ student: time('nextUserButtonImg', 'StudentName') }, 9)
  // A test of 40 questions allows 39 moves, from the first to the last.
  const { question } = await medians({ question: time('nextButton', 'questionNum') }, 39)
  return [
    { what: 'next student of a test with 40 questions', result: ms(student), aim: 'under 300 ms' },
    { what: 'next question', result: ms(question), aim: 'under 50 ms' },
  ]
}

/** Runs in the page: the time from a tap until the new text of an element is painted. */
async function timeUntilChanged([buttonId, changingId]) {
  const text = () => document.getElementById(changingId).textContent
  const before = text()
  const begun = performance.now()
  document.getElementById(buttonId).click()
  // Ends only when the text differs from the one before the tap. The watched element therefore has
  // to change with each step: two students of the same name in a row would keep it waiting.
  while (text() === before) await new Promise(requestAnimationFrame)
  await new Promise(painted => requestAnimationFrame(() => setTimeout(painted)))
  return performance.now() - begun
}
