/*
 * Runs two sets of tests on top of the app's Vite config. Those under `src` inherit that config
 * through `extends` and run in headless Chromium, while those under `school` inherit nothing and
 * run in Vitest's default Node environment.
 */
import { playwright } from '@vitest/browser-playwright'
import { defineConfig, mergeConfig } from 'vitest/config'
import { StuckRun } from './build/stuckRun.ts'
import { findChromium } from './scripts/chromium.mjs'
import app from './vite.config.ts'

// Imports are evaluated first, so the plugins in `app` already exist here, and only code that
// reads the variable later sees it.
process.env.SCHOOL_QUIET = '1'

/**
 * With `strictPort` off, a port in use makes the server try the next one instead of failing.
 */
export default mergeConfig(
  app,
  defineConfig({
    server: { port: undefined, strictPort: false },
    test: {
      silent: 'passed-only',
      reporters: ['default', new StuckRun()],
      // Otherwise every test that waits for the browser is listed as slow.
      slowTestThreshold: 30_000,
      projects: [
        {
          extends: true,
          test: {
            name: 'app',
            include: ['src/**/*.test.ts'],
            setupFiles: ['src/testing/setup.ts'],
            // Generous, so that tests pass on a loaded machine.
            testTimeout: 90_000,
            hookTimeout: 90_000,
            expect: { poll: { timeout: 30_000 } },
            browser: {
              enabled: true,
              headless: true,
              screenshotFailures: false,
              provider: playwright({ launchOptions: { executablePath: findChromium() } }),
              instances: [{ browser: 'chromium' }],
            },
          },
        },
        { test: { name: 'school', include: ['school/**/*.test.ts'], testTimeout: 60_000, hookTimeout: 60_000 } },
      ],
    },
  }),
)
