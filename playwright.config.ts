import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/chromium.mjs'

const port = 8099

export default defineConfig({
  testDir: 'e2e',
  forbidOnly: !!process.env.CI,
  fullyParallel: true,
  reporter: 'list',
  use: {
    baseURL: `http://localhost:${port}/`,
    viewport: { width: 412, height: 915 },
    hasTouch: true,
    isMobile: true,
    trace: 'retain-on-failure',
    launchOptions: { executablePath: findChromium() },
  },
  webServer: { command: 'npx vite preview --bypass-lock', env: { PORT: String(port) }, port, reuseExistingServer: false },
})
