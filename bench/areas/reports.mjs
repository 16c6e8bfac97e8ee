import { openPage, startApp } from '../kit/app.mjs'
import { ms } from '../kit/table.mjs'
import { medians } from '../kit/timing.mjs'

const ROUNDS = 5
const AIM = 'under 250 ms'

export const prepare = startApp

export async function measure(page) {
  // A new page each time, as for a teacher: the reader's code has not warmed up.
  async function store(isFirstTime) {
    const frame = await openPage(page, 'BenchmarkReports')
    await frame.waitForFunction(() => window.storeReports)
    return frame.evaluate(isFirstTime => window.storeReports(isFirstTime), isFirstTime)
  }
  const { first, again } = await medians({ first: () => store(true), again: () => store(false) }, ROUNDS)
  return [
    { what: 'store a report of 150 schedules with 40 students each', result: ms(first), aim: AIM },
    { what: 'store it again', result: ms(again), aim: AIM },
  ]
}
