import { mkdir } from 'node:fs/promises'
import { type BrowserContext, test as base, expect, type Page } from '@playwright/test'
import { SETTINGS_COOKIE } from '../school/web/settings'
import type { Settings } from '../src/base/settings/settings'
import { accountSteps } from './steps/accountSteps'
import { appSteps } from './steps/appSteps'
import { classSteps } from './steps/classSteps'
import { schoolSteps } from './steps/schoolSteps'
import { withProfileCopy } from './support/browserProfiles'

interface Options {
  /** Replace those of settings.json for this browser. */
  settings: Partial<Settings>
  /**
   * Begins on the dashboard, signed in as `teacher`, with this class downloaded: "VII", or "none" for the classic theme,
   * which needs no download. Without it, the device is new.
   */
  classOnDevice: string | undefined
  /** What every text for people from the school ends with, names and remarks included. */
  textEnding: string
}

type SchoolOptions = Pick<Options, 'settings' | 'textEnding'>

/** Gives each journey its own device and its own, unchanged school. A request that the school refuses fails the journey. */
export const testOnDevice = base.extend<Options>({
  settings: [{}, { option: true }],
  classOnDevice: [undefined, { option: true }],
  textEnding: ['', { option: true }],

  async context({ context, playwright, browserName, classOnDevice, settings, textEnding }, use, { project }) {
    if (!classOnDevice) return use(context)
    await mkdir(project.outputDir, { recursive: true })
    const prepare = (profile: BrowserContext) => setUpDevice(profile, classOnDevice, { settings, textEnding })
    await withProfileCopy(playwright[browserName], { folder: project.outputDir, key: [classOnDevice, settings, textEnding], prepare }, use)
  },

  async page({ context, classOnDevice, settings, textEnding }, use, testInfo) {
    const page = await newVisitor(context, { settings, textEnding })
    const refused: string[] = []
    context.on('response', reply => {
      if (reply.status() === 400) refused.push(reply.url())
    })
    if (classOnDevice) {
      await page.goto('/')
      await classSteps(appSteps(page)).reachesDashboard()
    }
    await use(page)
    if (refused.length || testInfo.status !== testInfo.expectedStatus) {
      const log = await (await context.request.get('/school/log')).text()
      console.warn(`The school's latest log lines, of all journeys:\n${log.split('\n').slice(-10).join('\n')}`)
    }
    expect(refused, 'requests that the school refused').toEqual([])
  },
})

/** Opens a tab that the school knows as a new visitor, whose changes and faults hold for nobody else. */
async function newVisitor(context: BrowserContext, { settings, textEnding }: SchoolOptions): Promise<Page> {
  const page = context.pages()[0] ?? (await context.newPage())
  await context.clearCookies()
  await context.addCookies([{ name: SETTINGS_COOKIE, value: encodeURIComponent(JSON.stringify(settings)), domain: 'localhost', path: '/' }])
  const school = schoolSteps(appSteps(page))
  await school.meets()
  await school.skipsMidnight()
  if (textEnding) await school.changes('textEnding', { ending: textEnding })
  return page
}

/** Sets the device up as a teacher does, under the journey's own settings. */
async function setUpDevice(context: BrowserContext, className: string, options: SchoolOptions): Promise<void> {
  const app = appSteps(await newVisitor(context, options))
  const { opensApp, signsIn } = accountSteps(app)
  const { reachesDashboard, setsUpClass } = classSteps(app)
  await opensApp()
  await signsIn()
  await (className === 'none' ? reachesDashboard() : setsUpClass(className))
  await app.page.evaluate(() => navigator.serviceWorker.ready)
}
