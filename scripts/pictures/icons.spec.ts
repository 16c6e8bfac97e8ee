/*
 * Draws the app's SVG icon in a browser page at three sizes and saves each as a PNG.
 */
import { readFile } from 'node:fs/promises'
import { test } from '@playwright/test'

// At a scale factor of 1, a viewport 192 wide gives a picture 192 pixels wide.
test.use({ isMobile: false, deviceScaleFactor: 1 })

/** 180 is the size for iOS, which takes no SVG. */
for (const size of [180, 192, 512])
  test(`icon of ${size} pixels`, async ({ page }) => {
    await page.setViewportSize({ width: size, height: size })
    // Without the zero margin, the body's default margin would push the icon out of place.
    await page.setContent(`<body style="margin: 0; display: grid">${await readFile('public/icon.svg', 'utf8')}`)
    await page.screenshot({ path: `public/icon-${size}.png` })
  })
