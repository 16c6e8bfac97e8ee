/*
 * Measures a live quiz with a class of sixty: how soon the chart is right after the last of the
 * students' messages, how long the screen is blocked meanwhile, and how fast the report changes to
 * another question. The preparation turns live classes on and opens the stage with the quiz. The
 * measuring puts the students online, starts a watcher in the page and only then launches the
 * quiz; it ends the quiz and opens the report when the burst is over.
 */
import { openPage, screenOf, signInWithClass, startApp, waitForPage } from '../kit/app.mjs'
import { ms } from '../kit/table.mjs'
import { medians } from '../kit/timing.mjs'

const PAGE = 'TeachingConectResoursceSharing'
/** Two of the sixty students answer only half of the twenty questions, and do not hand in. */
const MESSAGES = 58 * 21 + 2 * 10

const setOnline = (page, ids) => page.request.post('/school/classroom', { data: ids })
const tap = (page, name) => screenOf(page).getByRole('button', { name }).first().click()

/** The school numbers a section's students from 01. */
const sectionStudents = page =>
  page.evaluate(() => Array.from({ length: 60 }, (_, place) => localStorage.ClassSectionId + String(place + 1).padStart(2, '0')))

export async function prepare(page) {
  await startApp(page)
  await signInWithClass(page)
  const value = encodeURIComponent(JSON.stringify({ isLiveClassRequired: true }))
  // The setting travels in a cookie, so the page has to be loaded again to send it.
  await page.context().addCookies([{ name: 'school-settings', value, url: page.url() }])
  await page.reload()
  await waitForPage(page, 'DashboardNew')
  await openPage(page, 'Dashboard')
  await tap(page, 'Take Class')
  await waitForPage(page, PAGE)
  await screenOf(page).getByRole('navigation', { name: 'Stages' }).getByRole('button').nth(2).click()
}

/** Runs in the page. Resolves when all messages have come and the chart shows every attempt that they report. */
const watchBurst = (root, expected) =>
  new Promise(resolve => {
    // The page's own handler is kept and still gets each message, so the watcher counts without
    // changing what is shown.
    const receive = window.onDataReceived
    const seen = { messages: 0, attempts: 0, lastAt: 0, longestFrame: 0 }
    window.onDataReceived = message => {
      if (['questionResponseSubmitted', 'classQuizSubmitted'].includes(message.action)) seen.messages += 1
      if (message.action === 'questionResponseSubmitted') seen.attempts += message.value[2]
      seen.lastAt = performance.now()
      return receive(message)
    }
    // Adds up the bars by the number in their label: one that ends in ": 12" counts as 12.
    const drawn = () =>
      [...root.querySelectorAll('[aria-label^="Attempted,"]')].reduce((sum, bar) => sum + Number(bar.ariaLabel.split(': ')[1]), 0)
    const check = previous => {
      const now = performance.now()
      // Frames count only once a message has come, so the waiting before the launch is left out.
      // The first call passes 0 as the previous time, which does no harm for the same reason.
      if (seen.messages) seen.longestFrame = Math.max(seen.longestFrame, now - previous)
      // Both conditions are needed: between two messages the chart can be right for those that
      // have come, though more will follow.
      if (seen.messages >= expected && drawn() === seen.attempts) resolve({ delay: now - seen.lastAt, blocked: seen.longestFrame })
      else requestAnimationFrame(() => check(now))
    }
    check(0)
  })

function timeOfTile(tile) {
  const begun = performance.now()
  tile.click()
  tile.getBoundingClientRect()
  return performance.now() - begun
}

export async function measure(page) {
  const screen = screenOf(page)
  const students = await sectionStudents(page)
  await setOnline(page, students)
  // Not awaited here, because the promise resolves only at the end of the burst, and the launch
  // below starts it. The watcher expects 58 × 21 + 2 × 10 = 1238 messages: twenty answers and one
  // handing in from each of 58 students, and ten answers from each of the other two. A lost
  // message would leave it waiting.
  const burst = screen.locator('html').evaluate(watchBurst, MESSAGES)
  await screen.locator('li').filter({ hasText: 'Quiz of twenty' }).getByRole('button', { name: 'Launch' }).click()
  const { delay, blocked } = await burst

  // The eighth student never hands in, and would be waited for.
  await setOnline(page, students.toSpliced(7, 1))
  for (const name of ['End Quiz', 'View Report', 'Question Wise Report']) await tap(page, name)
  await screen.getByRole('tab', { name: 'Details' }).click()
  const { question } = await medians({
    // Picks a question that is not shown yet, so that each tap has something to change.
    question: () => screen.locator('.question-tiles [aria-pressed=false]').first().evaluate(timeOfTile),
  })
  return [
    { what: `from the last of ${MESSAGES} messages to the right chart`, result: ms(delay), aim: 'under 300 ms' },
    { what: 'the longest frame during that burst', result: ms(blocked), aim: 'under 50 ms' },
    { what: `another question in the report of ${students.length} students`, result: ms(question), aim: 'under 50 ms' },
  ]
}
