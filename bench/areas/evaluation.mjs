import { openPage, signInWithClass, startApp } from '../kit/app.mjs'
import { ms } from '../kit/table.mjs'
import { medians, waitForSpare } from '../kit/timing.mjs'

export async function prepare(page) {
  await startApp(page)
  await signInWithClass(page)
}

export async function measure(page) {
  const downloading = await openPage(page, 'BenchmarkWork')
  await downloading.waitForFunction(() => window.downloadWork)
  const { time, blocked } = await downloading.evaluate(timeDownload)
  const frame = await openPage(page, 'AssignmentEvaluation')
  await frame.waitForSelector('.task-view')
  await waitForSpare(page)
  const { student } = await medians({ student: () => frame.evaluate(timeNextStudent) }, 9)
  return [
    { what: 'download 40 assignments of 1 MB, packing at the school included', result: ms(time), aim: 'under 3 s to unpack and store' },
    { what: 'longest block of the screen meanwhile', result: ms(blocked), aim: 'under 50 ms' },
    { what: 'next student of a downloaded assignment', result: ms(student), aim: 'under 100 ms' },
  ]
}

/** Runs in the page: the download's time, and the longest gap between two timers. */
async function timeDownload() {
  let last = performance.now()
  let blocked = 0
  const timer = setInterval(() => {
    blocked = Math.max(blocked, performance.now() - last)
    last = performance.now()
  })
  const time = await window.downloadWork()
  clearInterval(timer)
  return { time, blocked }
}

/** Runs in the page: the time from a tap until the next student's work is painted. */
async function timeNextStudent() {
  const begun = performance.now()
  document.getElementById('nextUserButton').click()
  while (document.documentElement.dataset.state === 'busy') await new Promise(requestAnimationFrame)
  await new Promise(painted => requestAnimationFrame(() => setTimeout(painted)))
  return performance.now() - begun
}
