import type { Page } from '@playwright/test'
import { expect, type Teacher } from '../teacher'

interface Place {
  top: number
  tabs: string[]
}

declare global {
  interface Window {
    readPlace(): Place
    /** By page: how it stood at the tap that led away from it. Undefined if something else did. */
    placesLeft?: Record<string, Place | undefined>
  }
}

/** Has every page that opens from now on note its place when it is left. */
export const watchPlaces = (page: Page) =>
  page.addInitScript(() => {
    if (parent === window) return
    let atLastTap: Place | undefined
    window.readPlace = () => ({
      top: Math.round(scrollY),
      tabs: [...document.querySelectorAll('[role=tab][aria-selected=true]')].map(({ textContent }) => textContent.trim()),
    })
    addEventListener('pointerdown', () => (atLastTap = window.readPlace()), { capture: true })
    addEventListener('pagehide', () => {
      const { page = '' } = document.documentElement.dataset
      parent.window.placesLeft = { ...parent.window.placesLeft, [page]: atLastTap }
    })
  })

/** Expects the shown page to stand as it did when it was left. */
export async function expectSamePlace({ page, screen }: Teacher, name: string): Promise<void> {
  const left = await page.evaluate(name => window.placesLeft?.[name], name)
  if (left) await expect.poll(() => screen.locator('html').evaluate(() => window.readPlace()), `place on ${name}`).toEqual(left)
}
