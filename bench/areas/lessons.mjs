/*
 * Measures the lesson preview with twelve classes stored: the way from "Preview" to the first
 * stage, and the change to another stage. The preparation downloads the classes one after another
 * and opens a preview once, which brings the lesson images. The stage taps need the preview that
 * the opening step leaves on the screen.
 */
import { openPage, screenOf, signInWithClass, startApp, waitForPage } from '../kit/app.mjs'
import { ms } from '../kit/table.mjs'
import { medians, timeToOpen, waitForSpare } from '../kit/timing.mjs'

/**
 * The ids run from '11' to '22'.
 */
const CLASS_IDS = Array.from({ length: 12 }, (_, index) => String(11 + index))

/** Downloads all twelve classes and the lesson images. */
export async function prepare(page) {
  await startApp(page)
  await signInWithClass(page)
  const screen = screenOf(page)
  // Leaves out '11' and downloads '12' to '22'. They must run in turn, because all of them pass
  // their id through the same key of localStorage.
  for (const classId of CLASS_IDS.slice(1)) await downloadClass(page, classId)
  // The dashboard may offer its survey.
  await page.addLocatorHandler(screen.getByRole('button', { name: 'May be later' }), later => later.click())
  await screen.getByRole('button', { name: 'Science' }).click()
  // Higher secondary classes call them concept plans.
  await screen.getByRole('button', { name: /(Lesson|Concept) Plans/ }).click()
  await screen.getByRole('button', { name: 'Preview' }).click()
  await waitForPage(page, 'LessonPreview')
}

async function downloadClass(page, classId) {
  await page.evaluate(id => localStorage.setItem('ClassIdToDownload', id), classId)
  await openPage(page, 'DownloadSubjectData')
  await waitForPage(page, 'DashboardNew')
}

export async function measure(page) {
  async function preview() {
    await openPage(page, 'LessonPlans')
    return timeToOpen(page, { tap: '.lesson-plans .main' }, '.stage .resource-rows')
  }
  const times = await medians({ preview, stage: () => timeOfSecondStage(page) })
  return [
    { what: 'from "Preview" to the first stage with its resources, twelve classes', result: ms(times.preview), aim: 'under 120 ms' },
    { what: 'from a tap on a stage to its text and resources, laid out', result: ms(times.stage), aim: 'under 16 ms' },
  ]
}

/** Ends after the layout; waiting for the paint would measure the display's frame rate. */
async function timeOfSecondStage(page) {
  // Waits before the clock starts, so that preparing the spare does not compete with the tap.
  await waitForSpare(page)
  return screenOf(page)
    .locator('.stage-area')
    .evaluate(area => {
      const begun = performance.now()
      area.querySelectorAll('nav button')[1].click()
      // The eighth row has to exist as soon as the click returns, otherwise this line throws. So
      // the stage must draw its rows within the click, not in a later task.
      area.querySelector('.resource-rows > :nth-child(8)').getBoundingClientRect()
      return performance.now() - begun
    })
}
