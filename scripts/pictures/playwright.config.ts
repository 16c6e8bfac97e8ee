// `npm run pictures` draws the README's pictures and the app's icons anew, with the steps of the journeys.
import { defineConfig } from '@playwright/test'
import journeys from '../../playwright.config'

export default defineConfig(journeys, {
  testDir: '.',
  outputDir: '../../test-results',
  use: { viewport: { width: 412, height: 840 }, deviceScaleFactor: 1.5 },
})
