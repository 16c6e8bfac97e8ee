import { readdirSync } from 'node:fs'
import type { Locator } from '@playwright/test'
import axe from 'axe-core'
import { expect, test } from '../teacher'
import { unvisitedPages, visitEveryPage } from './visitEveryPage'
import { ways } from './ways'

test.use({ viewport: { width: 320, height: 640 }, reducedMotion: 'reduce' })

test('every page name has a screen, every screen has a name, and a tour visits it', () => {
  const folders = readdirSync('src/screens').flatMap(area => readdirSync(`src/screens/${area}`, { withFileTypes: true }))
  const screens = folders.filter(entry => entry.isDirectory()).map(({ name }) => name)
  expect(screens.sort()).toEqual(Object.keys(ways).sort())
  expect(unvisitedPages()).toEqual([])
})

visitEveryPage(async ({ screen }, name) => {
  const root = screen.locator('html')
  // The content security policy refuses a script element, but not the debugger.
  await root.evaluate(axe.source)
  // A page may still be drawing or fading in when it is ready.
  await expect.soft.poll(() => accessibilityFindings(root), `accessibility of ${name}`).toEqual([])
  await expect.soft.poll(() => sidewaysOverflow(root), `sideways scrolling of ${name}`).toBe(0)
})

const sidewaysOverflow = (root: Locator) => root.evaluate(html => html.scrollWidth - html.clientWidth)

/** Runs all default rules of axe-core in the screen. Documents in inner frames, such as books, are the school's and are left out. */
async function accessibilityFindings(root: Locator): Promise<string[]> {
  const { violations } = await root.evaluate(() => window.axe.run({ iframes: false, resultTypes: ['violations'] }))
  return violations.flatMap(({ id, nodes }) => nodes.map(({ target, failureSummary }) => `${id} at ${target}: ${failureSummary}`))
}

declare global {
  interface Window {
    axe: typeof axe
  }
}
