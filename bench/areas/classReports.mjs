/*
 * Measures how long the stored class reports take to open from their tiles, next to the time of
 * the page with the tiles itself. The preparation chooses class and subject and opens both reports
 * once, so that their data is stored. Each report is then reached by a tap on its tile on a
 * freshly opened home page.
 */
import { openPage, screenOf, signInWithClass, startApp, waitForPage } from '../kit/app.mjs'
import { ms } from '../kit/table.mjs'
import { medians, timeToOpen } from '../kit/timing.mjs'

const HOME = 'ReportsLandingPage'
const SCHEDULES = 150
const STUDENTS = 60
const AIM = 'under 100 ms'

/** Fetches the tests of Mathematics and the cumulative report of VII-A. */
export async function prepare(page) {
  await startApp(page)
  await signInWithClass(page)
  await openPage(page, HOME)
  for (const [name, label] of Object.entries({ Class: 'VII-A', Subject: 'Mathematics' })) {
    await screenOf(page).getByRole('combobox', { name }).selectOption({ label })
    await waitForPage(page, HOME)
  }
  await screenOf(page).getByRole('button', { name: 'Test Report' }).click()
  await waitForPage(page, 'AllReports')
  await openPage(page, 'CumulativeReport')
}

export async function measure(page) {
  async function timeOfTile(position, drawn) {
    await openPage(page, HOME)
    // The home page is opened before the timing, which covers only the tap and what follows. The
    // prefix makes the time end when the page is ready, not at a first drawing.
    return timeToOpen(page, { tap: `.report-tiles button:${position}` }, `[data-state=ready] ${drawn}`)
  }
  const times = await medians({
    home: () => timeToOpen(page, HOME, '[data-state=ready] .report-tiles'),
    // The selector matches only when the 150th schedule is in the list, so a partly drawn list
    // does not end the time.
    schedules: () => timeOfTile('first-child', `.reported-schedules li:nth-child(${SCHEDULES})`),
    cumulative: () => timeOfTile('last-child', `.cumulative-report tbody tr:nth-child(${STUDENTS})`),
  })
  return [
    { what: 'open the page with the tiles, for comparison', result: ms(times.home) },
    { what: `open the stored reports of ${SCHEDULES} schedules`, result: ms(times.schedules), aim: AIM },
    { what: `open the stored cumulative report of ${STUDENTS} students`, result: ms(times.cumulative), aim: AIM },
  ]
}
