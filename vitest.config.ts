import { playwright } from '@vitest/browser-playwright'
import { defineConfig, mergeConfig } from 'vitest/config'
import { findChromium } from './scripts/chromium.mjs'
import app from './vite.config.ts'

export default mergeConfig(
  app,
  defineConfig({
    server: { port: undefined, strictPort: false },
    test: {
      projects: [
        {
          extends: true,
          test: {
            name: 'app',
            include: ['src/**/*.test.ts'],
            setupFiles: ['src/testing/setup.ts'],
            browser: {
              enabled: true,
              headless: true,
              screenshotFailures: false,
              provider: playwright({ launchOptions: { executablePath: findChromium() } }),
              instances: [{ browser: 'chromium' }],
            },
          },
        },
        { test: { name: 'school', include: ['school/**/*.test.ts'] } },
      ],
    },
  }),
)
