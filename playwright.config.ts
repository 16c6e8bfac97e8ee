import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/chromium.mjs'

const port = Number(process.env.E2E_PORT) || 8099

export default defineConfig({
  testDir: 'e2e',
  forbidOnly: !!process.env.CI,
  fullyParallel: true,
  // Generous, because many journeys share a few processors and each begins with the app's slow first start.
  timeout: 120_000,
  // Longer than the app itself waits, such as for the last answers of a quiz.
  expect: { timeout: 45_000 },
  reporter: 'list',
  use: {
    baseURL: `http://localhost:${port}/`,
    viewport: { width: 412, height: 915 },
    actionTimeout: 45_000,
    hasTouch: true,
    isMobile: true,
    // A trace would cost a third of all the work; `--trace on` records one.
    screenshot: 'only-on-failure',
    launchOptions: { executablePath: findChromium() },
  },
  webServer: {
    command: 'npx vite preview --bypass-lock',
    cwd: import.meta.dirname,
    env: { PORT: String(port), SCHOOL_QUIET: '1' },
    port,
    reuseExistingServer: false,
  },
})
