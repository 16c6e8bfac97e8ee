import { readdirSync } from 'node:fs'
import type { Locator } from '@playwright/test'
import axe from 'axe-core'
import { expect, test } from '../teacher'
import { SENT_ENDING, spoiltEndings } from './schoolTexts'
import { unvisitedPages, visitEveryPage } from './visitEveryPage'
import { ways } from './ways'

const narrowPhone = { width: 320, height: 640 }

const otherSizes = {
  'on a small phone held sideways': { width: 640, height: 360 },
  'on a phone held sideways': { width: 768, height: 412 },
  // Text of 200 % leaves as much room as half the width, here of a phone of 360 pixels.
  'with large text': { width: 180, height: 400 },
}

test.use({ viewport: narrowPhone, reducedMotion: 'reduce', textEnding: SENT_ENDING })

test('every page name has a screen, every screen has a name, and a tour visits it', () => {
  const folders = readdirSync('src/screens').flatMap(area => readdirSync(`src/screens/${area}`, { withFileTypes: true }))
  const screens = folders.filter(entry => entry.isDirectory()).map(({ name }) => name)
  expect(screens.sort()).toEqual(Object.keys(ways).sort())
  expect(unvisitedPages()).toEqual([])
})

visitEveryPage(async ({ page, screen }, name) => {
  const root = screen.locator('html')
  // The content security policy refuses a script element, but not the debugger.
  await root.evaluate(axe.source)
  // A page may still be drawing or fading in when it is ready.
  await expect.soft.poll(() => accessibilityFindings(root), `accessibility of ${name}`).toEqual([])
  await expect.soft.poll(() => spoiltEndings(root), `texts that ${name} shows differently from how the school wrote them`).toEqual([])
  // What names itself so leaves the page, and must do that while the page waits, too. A notice never waits.
  const waysOut = screen.locator('#mainpage').getByRole('button', { name: /^(Back|Close|Exit|Cancel)$/ })
  await expect.soft(waysOut.and(screen.locator(':not(.way-out, .notice *)')), `dead ways out of ${name}`).toHaveCount(0)
  for (const [situation, size] of Object.entries({ 'on a narrow phone': narrowPhone, ...otherSizes })) {
    if (size !== narrowPhone) await page.setViewportSize(size)
    await expect.soft.poll(() => layoutOf(root), `layout of ${name} ${situation}`).toEqual({ contentWidth: size.width, cutShort: [] })
    expect.soft(await jumpsAt(root), `controls in view of ${name} ${situation} whose focus scrolls the page`).toEqual([])
  }
  await page.setViewportSize(narrowPhone)
})

/**
 * `contentWidth` is more than the width of the screen if the page scrolls sideways. `cutShort` lists the classes and dates that
 * a control has no room for: "VII-A" and "VII-B" would look the same.
 */
const layoutOf = (root: Locator) =>
  root.evaluate(html => {
    const contentWidth = html.scrollWidth
    const controls = html.querySelectorAll<HTMLInputElement>('select[aria-label=Class], .page-controls input[type=date]')
    const cutShort = [...controls].flatMap(control => {
      const { clientWidth, style } = control
      style.cssText = 'position: absolute; width: max-content; field-sizing: content'
      const needed = control.clientWidth
      style.cssText = ''
      return clientWidth < needed ? `${control.value} needs ${needed} pixels, and has ${clientWidth}` : []
    })
    return { contentWidth, cutShort }
  })

/** Returns the controls of bars that stay on the screen for which the page scrolls when they get the focus. */
const jumpsAt = (root: Locator) =>
  root.evaluate(html => {
    const topAt = (control: Element, scrolled: number) => {
      scrollTo(0, scrolled)
      return control.getBoundingClientRect().top
    }
    const bars = [...html.querySelectorAll('body *')].filter(element => getComputedStyle(element).position === 'sticky')
    const jumping = bars
      .flatMap(bar => [...bar.querySelectorAll<HTMLElement>('button, input')])
      .filter(control => {
        const stays = topAt(control, 80) === topAt(control, 100) && control.getBoundingClientRect().bottom <= innerHeight
        const before = scrollY
        control.focus()
        control.blur()
        return stays && scrollY !== before
      })
    scrollTo(0, 0)
    return jumping.map(({ ariaLabel, textContent }) => ariaLabel ?? textContent.trim())
  })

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
