/*
 * Measures the database from inside a benchmark page: one small query, reading many rows and
 * inserting them. The rows are filled in once, before the query and the read, which both need
 * them.
 */
import { openPage, startApp } from '../kit/app.mjs'
import { ms } from '../kit/table.mjs'
import { medians } from '../kit/timing.mjs'

export const prepare = startApp

export async function measure(page) {
  const frame = await openPage(page, 'BenchmarkDatabase')
  const time = step => frame.evaluate(timeOfStep, step)
  await time('fill')
  const { query } = await medians({ query: () => time('smallQuery') })
  const { read } = await medians({ read: () => time('read') })
  // Each insert starts from a cleared table. The time of the clearing is dropped, because `then`
  // returns only that of the insert.
  const { insert } = await medians({ insert: () => time('clear').then(() => time('insert')) })
  return [
    { what: 'one small query', result: ms(query) },
    { what: 'read 10,000 rows', result: ms(read), aim: 'under 25 ms' },
    { what: 'insert 10,000 rows', result: ms(insert), aim: 'under 150 ms' },
  ]
}

/** Runs in the page. */
async function timeOfStep(step) {
  const begun = performance.now()
  await window.benchmark[step]()
  return performance.now() - begun
}
