/*
 * Measures the way from the hub to a chapter whose sixty cards are all downloaded, once until the
 * cards are drawn and once until the page is ready. The preparation downloads the cards one by
 * one, which the timing relies on: its selector asks for a downloaded last card.
 */
import { openPage, screenOf, signInWithClass, startApp, waitForPage } from '../kit/app.mjs'
import { ms } from '../kit/table.mjs'
import { medians, timeToOpen } from '../kit/timing.mjs'

const CARDS = 60

/** Downloads every card of the large chapter, which is the first of the first subject. */
export async function prepare(page) {
  await startApp(page)
  await signInWithClass(page)
  const screen = screenOf(page)
  await screen.getByRole('button', { name: 'May be later' }).click()
  await screen.getByRole('button', { name: 'English' }).click()
  await screen.getByRole('button', { name: 'Learning Resources' }).click()
  await waitForPage(page, 'LearningResourcedata')
  for (let index = 0; index < CARDS; index++) {
    const card = screen.locator('.resource-card').nth(index)
    await card.getByRole('button').click()
    // Asks for the mark on this very card, and waits for it before the next download starts.
    await card.and(screen.locator('[data-download="1"]')).waitFor()
  }
}

export async function measure(page) {
  const lastCard = `.resource-card[data-download="1"]:nth-child(${CARDS})`
  // Returns a function, because `medians` runs each step itself. The hub is opened again in each
  // run, outside the timed part.
  const fromHub = selector => async () => {
    await openPage(page, 'LessonandLearning')
    return timeToOpen(page, 'LearningResourcedata', selector)
  }
  const { drawn, checked } = await medians({ drawn: fromHub(lastCard), checked: fromHub(`[data-state=ready] ${lastCard}`) })
  return [
    { what: `from the hub to a chapter of ${CARDS} downloaded cards`, result: ms(drawn) },
    { what: 'the same, with the re-check of their files', result: ms(checked), aim: 'under 150 ms' },
  ]
}
