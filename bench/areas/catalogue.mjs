/*
 * Measures a stored catalogue of assets: opening it, hiding and showing its whole list with a
 * filter, and typing and deleting a letter in the search field. The preparation chooses class,
 * subject and type once, which fetches the assets. The filter and search steps work on the
 * catalogue that the opening leaves on the screen.
 */
import { openPage, screenOf, signInWithClass, startApp, waitForPage } from '../kit/app.mjs'
import { ms } from '../kit/table.mjs'
import { medians, timeToOpen } from '../kit/timing.mjs'

const PAGE = 'TopicCurriculumPrompt'
const ASSETS = 500
const AIM = 'under 16 ms'

/** Fetches the assignments of Social Studies in VII-A. */
export async function prepare(page) {
  await startApp(page)
  await signInWithClass(page)
  await openPage(page, PAGE)
  for (const [name, label] of Object.entries({ Class: 'VII-A', Subject: 'Social Studies', Type: 'Assignment' })) {
    await screenOf(page).getByRole('combobox', { name }).selectOption({ label })
    // The next choice is made only when the page is ready again after the last one.
    await waitForPage(page, PAGE)
  }
}

/** The time from a tap on the element, or a new text in it, until the page has drawn and laid out its result. */
const timeOfInput = (element, text) =>
  element.evaluate(async (control, text) => {
    // Lets a frame pass first, so that drawing left over from the step before is not counted.
    await new Promise(painted => requestAnimationFrame(() => setTimeout(painted)))
    const begun = performance.now()
    // Only a missing text means a tap: the empty string is a text too, and clears the field.
    // Setting the value from code fires no event, so the next line sends one.
    if (text === undefined) control.click()
    else Object.assign(control, { value: text }).dispatchEvent(new Event('input'))
    document.querySelector('.assets').getBoundingClientRect()
    return performance.now() - begun
  }, text)

export async function measure(page) {
  const tab = name => screenOf(page).locator('.asset-filters .tabs').first().getByText(name, { exact: true })
  const search = screenOf(page).locator('.search-field input')
  // The steps undo each other: "All" brings back what "Assigned" hides, and the empty text removes
  // the "d".
  const times = await medians({
    opening: () => timeToOpen(page, PAGE, `[data-state=ready] .assets li:nth-child(${ASSETS})`),
    hiding: () => timeOfInput(tab('Assigned')),
    showing: () => timeOfInput(tab('All')),
    letter: () => timeOfInput(search, 'd'),
    clearing: () => timeOfInput(search, ''),
  })
  return [
    { what: `open a stored catalogue of ${ASSETS} assets`, result: ms(times.opening) },
    { what: 'a filter that hides them all', result: ms(times.hiding), aim: AIM },
    { what: 'a filter that shows them all again', result: ms(times.showing), aim: AIM },
    { what: 'a typed letter', result: ms(times.letter), aim: AIM },
    { what: 'deleting it', result: ms(times.clearing), aim: AIM },
  ]
}
