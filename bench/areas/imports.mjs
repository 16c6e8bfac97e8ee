/*
 * Measures how long a plan takes to be read and stored, both for the first time and when it is
 * imported again. The work is done by a function of the benchmark page.
 */
import { openPage, startApp } from '../kit/app.mjs'
import { ms } from '../kit/table.mjs'
import { medians } from '../kit/timing.mjs'

const ROUNDS = 5
const AIM = 'under 100 ms'

export const prepare = startApp

export async function measure(page) {
  // A new page each time, so that the readers have not warmed up.
  async function importPlan(isFirstTime) {
    const frame = await openPage(page, 'BenchmarkImports')
    // The page may be open before its script has set the function.
    await frame.waitForFunction(() => window.importPlan)
    return frame.evaluate(isFirstTime => window.importPlan(isFirstTime), isFirstTime)
  }
  const { first, again } = await medians({ first: () => importPlan(true), again: () => importPlan(false) }, ROUNDS)
  return [
    { what: 'read and store a plan with 15 chapters, 150 resources and 300 questions', result: ms(first), aim: AIM },
    { what: 'import it again', result: ms(again), aim: AIM },
  ]
}
