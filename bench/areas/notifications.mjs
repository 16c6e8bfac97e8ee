/*
 * Measures how long one more page of notifications takes to appear below a long list, without the
 * time of the request. The list is first filled by the same function that is timed later, and each
 * timed round makes it longer still. One box is ticked at the start, so that every round can check
 * that the new page leaves it alone.
 */
import { openPage, signInWithClass, startApp } from '../kit/app.mjs'
import { ms } from '../kit/table.mjs'
import { medians } from '../kit/timing.mjs'

const LISTED = 500
const ROUNDS = 5

export async function prepare(page) {
  await startApp(page)
  await signInWithClass(page)
}

export async function measure(page) {
  const frame = await openPage(page, 'notification')
  await frame.locator('.notification-list input').first().check()
  while ((await frame.locator('.notification-list > li').count()) < LISTED) await frame.evaluate(timeOfNextPage)
  const times = await medians({ nextPage: () => frame.evaluate(timeOfNextPage) }, ROUNDS)
  return [{ what: `one more page below ${LISTED} notifications, from its reply`, result: ms(times.nextPage), aim: 'under 40 ms' }]
}

/** Scrolls to the end, and times the next page from the end of its reply to its layout. Fails if position or tick move. */
async function timeOfNextPage() {
  const list = document.querySelector('.notification-list')
  const { fetch } = parent
  let replied
  // Wraps the parent's `fetch` to learn when the reply has been read to its end. The text is taken
  // from a clone, because a body can be read only once and the page still needs it.
  parent.fetch = async (...request) => {
    const response = await fetch(...request)
    if ((await response.clone().text()).includes('<PushNotifications ')) replied = performance.now()
    return response
  }
  scrollTo(0, document.body.scrollHeight)
  // Read after scrolling, since the browser stops at the end of the page and not at the height
  // asked for.
  const position = scrollY
  await new Promise(drawn => new MutationObserver(drawn).observe(list, { childList: true }))
  list.getBoundingClientRect()
  const time = performance.now() - replied
  // Put back before the checks below can throw. If no reply was seen, `replied` is undefined and
  // the time is NaN.
  parent.fetch = fetch
  await new Promise(painted => requestAnimationFrame(() => setTimeout(painted)))
  if (Number.isNaN(time)) throw new Error('The reply was not seen')
  if (scrollY !== position || !list.querySelector('input').checked) throw new Error('The scroll position or a tick has moved')
  return time
}
