/*
 * Measures how long the assign page takes to open from the list of tests for a full class, and how
 * fast it answers a tap on one student and on the box that selects all. The preparation visits the
 * page once, so the measured openings find its keys stored. The two taps open nothing themselves:
 * they act on the assign page that is on the screen.
 */
import { openPage, screenOf, signInWithClass, startApp, waitForPage } from '../kit/app.mjs'
import { ms } from '../kit/table.mjs'
import { medians, timeToOpen } from '../kit/timing.mjs'

const STUDENTS = 60

/** Opens the assign page once from a list, which writes its keys. */
export async function prepare(page) {
  await startApp(page)
  await signInWithClass(page)
  const tap = name => screenOf(page).getByRole('button', { name }).first().click()
  await tap('May be later')
  await tap('English')
  await waitForPage(page, 'LessonandLearning')
  await openPage(page, 'Tests')
  await tap('Assign')
  await waitForPage(page, 'AssignActivity')
}

/** The time from a tap until the page has drawn and laid out its result. */
const timeOfTap = (page, selector) =>
  screenOf(page)
    .locator(selector)
    .first()
    .evaluate(box => {
      const begun = performance.now()
      box.click()
      // Reading the rectangle forces the pending layout, so the time includes it. Without this
      // line the clock would stop before the browser had laid out the change.
      box.getBoundingClientRect()
      return performance.now() - begun
    })

export async function measure(page) {
  const { opening, student, all } = await medians({
    async opening() {
      await openPage(page, 'Tests')
      return timeToOpen(page, 'AssignActivity', `[data-state=ready] .choice-list li:nth-child(${STUDENTS})`)
    },
    student: () => timeOfTap(page, '.choice-list li input'),
    all: () => timeOfTap(page, '.choice-list header input'),
  })
  return [
    { what: `from a list to the assign page with ${STUDENTS} students`, result: ms(opening), aim: 'under 300 ms' },
    { what: 'a tap on a student', result: ms(student), aim: 'under 16 ms' },
    { what: '"Select All"', result: ms(all), aim: 'under 16 ms' },
  ]
}
