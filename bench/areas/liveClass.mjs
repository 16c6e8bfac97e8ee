/*
 * Measures the way from "Take Class" on the dashboard to the stage of a period that is already
 * stored. Preparing and measuring share one function, whose first run does the download.
 */
import { openPage, signInWithClass, startApp, waitForPage } from '../kit/app.mjs'
import { ms } from '../kit/table.mjs'
import { medians, timeToOpen } from '../kit/timing.mjs'

const TAKE_CLASS = { tap: '[aria-label^="Take Class"]' }

export async function prepare(page) {
  await startApp(page)
  await signInWithClass(page)
  // The first opening downloads the period.
  await takeClass(page)
}

export async function measure(page) {
  const { opening } = await medians({ opening: () => takeClass(page) }, 7)
  return [{ what: '"Take Class" to the stage of a stored period', result: ms(opening), aim: 'under 150 ms' }]
}

async function takeClass(page) {
  const dashboard = await openPage(page, 'Dashboard')
  await dashboard.waitForSelector(TAKE_CLASS.tap)
  const time = await timeToOpen(page, TAKE_CLASS, '.stage-area .resource-rows')
  // Comes after the timing, so that the page is ready before the next round leaves it.
  await waitForPage(page, 'TeachingConectResoursceSharing')
  return time
}
