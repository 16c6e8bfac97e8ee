/*
 * Measures the time from a tap on "Go" in the assignment hub until all schedules of a class and
 * subject are painted as cards. The preparation chooses the class once; each round opens the page
 * again and chooses only the subject, so it relies on the class still being chosen. The cards are
 * counted at the end, which also guards against timing an empty hub.
 */
import { openPage, screenOf, signInWithClass, startApp, waitForPage } from '../kit/app.mjs'
import { ms } from '../kit/table.mjs'
import { medians, waitForSpare } from '../kit/timing.mjs'

const ROUNDS = 3

export async function prepare(page) {
  await startApp(page)
  await signInWithClass(page)
  await screenOf(page).getByRole('button', { name: 'May be later' }).click()
  await screenOf(page).getByRole('button', { name: 'Manage Assignment' }).click()
  await waitForPage(page, 'AssignedDataDetails')
  await screenOf(page).getByLabel('Class', { exact: true }).selectOption('VII-A')
}

export async function measure(page) {
  // A new page each time, as for a teacher: its code has not warmed up.
  async function go() {
    const frame = await openPage(page, 'AssignedDataDetails')
    await frame.getByLabel('Subject', { exact: true }).selectOption('Mathematics')
    await waitForSpare(page)
    return frame.evaluate(timeToCards)
  }
  const times = await medians({ go }, ROUNDS)
  const cards = await screenOf(page).locator('.work-card').count()
  if (!cards) throw new Error('The hub drew no cards, so its time says nothing')
  return [{ what: `"Go" with ${cards} schedules of 40 students`, result: ms(times.go), aim: 'under 400 ms' }]
}

/** All cards come in one drawing, together with the filter. */
async function timeToCards() {
  const begun = performance.now()
  document.querySelector('.course-bar button.main').click()
  await new Promise(drawn => {
    const look = () => document.querySelector('.hub-filter') && drawn()
    // The whole body is watched, because the filter may be added at any depth. Later changes call
    // `drawn` again without effect, since a promise settles only once.
    new MutationObserver(look).observe(document.body, { subtree: true, childList: true })
  })
  await new Promise(painted => requestAnimationFrame(() => setTimeout(painted)))
  return performance.now() - begun
}
