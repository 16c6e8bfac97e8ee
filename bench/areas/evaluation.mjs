import { openPage, signInWithClass, startApp } from '../kit/app.mjs'
import { ms } from '../kit/table.mjs'
import { medians, waitForSpare } from '../kit/timing.mjs'

export async function prepare(page) {
  await startApp(page)
  await signInWithClass(page)
}

export async function measure(page) {
  const downloading = await openPage(page, 'BenchmarkWork')
  // The school has packed the zip by the time that it is asked for.
  const zipRequest = page
    .context()
    .waitForEvent('request', request => request.url().endsWith('.zip'))
    .then(() => performance.now())
  const { count, blocked } = await downloading.evaluate(watchDownload)
  const time = performance.now() - (await zipRequest)
  await downloading.evaluate(() => window.downloadWork('labActivity'))

  const assignment = await openAtRest(page, 'AssignmentEvaluation')
  const { nextTask } = await medians({ nextTask: () => assignment.evaluate(timeNextStudent) }, 9)
  const lab = await openAtRest(page, 'ReviewLabActivity')
  const times = await medians({ nextPack: () => lab.evaluate(timeNextStudent), nextPage: () => lab.evaluate(timeNextPage) }, 9)
  return [
    { what: `download, unpack and store ${count} assignments of 1 MB`, result: ms(time), aim: 'under 3 s' },
    { what: 'longest block of the screen meanwhile', result: ms(blocked), aim: 'under 50 ms' },
    { what: 'next student of a downloaded assignment', result: ms(nextTask), aim: 'under 100 ms' },
    { what: 'next student of a downloaded lab activity', result: ms(times.nextPack), aim: 'under 100 ms' },
    { what: 'next page of a pack, drawn and laid out', result: ms(times.nextPage), aim: 'under 16 ms' },
  ]
}

async function openAtRest(page, name) {
  const frame = await openPage(page, name)
  await frame.waitForSelector('.task-view, .activity-pack')
  await waitForSpare(page)
  return frame
}

/** Runs in the page: downloads the assignments, and returns their number and the longest gap between two timers. */
async function watchDownload() {
  let last = performance.now()
  let blocked = 0
  const timer = setInterval(() => {
    blocked = Math.max(blocked, performance.now() - last)
    last = performance.now()
  })
  const count = await window.downloadWork('assignment')
  clearInterval(timer)
  return { count, blocked }
}

/** Runs in the page: the time from a tap on "Next" until the page is laid out. Waiting for the paint would add up to a frame. */
function timeNextPage() {
  const next = document.querySelector('#btnNext:not([hidden])')
  const begun = performance.now()
  next.click()
  document.body.getBoundingClientRect()
  return performance.now() - begun
}

/** Runs in the page: the time from a tap until the next student's work is painted. */
async function timeNextStudent() {
  const begun = performance.now()
  document.getElementById('nextUserButton').click()
  while (document.documentElement.dataset.state === 'busy') await new Promise(requestAnimationFrame)
  await new Promise(painted => requestAnimationFrame(() => setTimeout(painted)))
  return performance.now() - begun
}
