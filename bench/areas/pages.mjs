/*
 * Measures how long the dashboard and a list of chapters take to open, each compared with an empty
 * document. The empty document is the yardstick, so the aims hold on a slow machine too. The
 * preparation fills the database before the list is opened.
 */
import { openPage, signInWithClass, startApp } from '../kit/app.mjs'
import { ms, msAndRatio } from '../kit/table.mjs'
import { medians, timeOfEmptyDocument, timeToOpen } from '../kit/timing.mjs'

export async function prepare(page) {
  await startApp(page)
  await signInWithClass(page)
  const frame = await openPage(page, 'BenchmarkDatabase')
  await frame.evaluate(() => window.benchmark.fill())
}

export async function measure(page) {
  const { empty, dashboard, list } = await medians({
    empty: () => timeOfEmptyDocument(page),
    dashboard: () => timeToOpen(page, 'DashboardNew', '.tile'),
    list: () => timeToOpen(page, 'BenchmarkChapters?subjectId=1', 'main li'),
  })
  return [
    { what: 'an empty document', result: ms(empty) },
    { what: 'open the dashboard', result: msAndRatio(dashboard, empty), aim: 'at most 1.5× the empty document, 2× slowed' },
    { what: 'open a list of chapters', result: msAndRatio(list, empty), aim: 'the same' },
  ]
}
