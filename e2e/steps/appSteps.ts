import { expect, type Page } from '@playwright/test'
import { type PageName, type Pages, pageAddress } from '../../src/base/pages'
import type { StoredKey } from '../../src/base/store/store'

export type AppSteps = ReturnType<typeof appSteps>

export type Keys = Partial<Record<StoredKey, string | number | boolean>>

interface Opening<Name extends PageName> {
  keys?: Keys
  input?: Pages[Name]
}

/** The steps that every area builds on. Only this file knows how to find the screen. */
export function appSteps(page: Page) {
  const screen = page.frameLocator('iframe.screen')
  const standsOn = (pageName: string) => expect(screen.locator(`html[data-page=${pageName}][data-state=ready]`)).toBeAttached()

  return {
    page,
    screen,
    standsOn,
    button: (name: string) => screen.getByRole('button', { name }),

    /** Stores the keys, opens the page as `redirect` would, and waits until it is ready. */
    async opensPage<Name extends PageName>(name: Name, { keys = {}, input }: Opening<Name> = {}) {
      await screen.locator('html').evaluate(
        (root, { keys, address }) => {
          for (const [key, value] of Object.entries(keys)) localStorage.setItem(key, String(value))
          // The old page may have the same name, and must not pass for the new one.
          delete root.dataset.page
          // Deferred, because leaving the page ends this script before it can return.
          setTimeout(() => parent.device?.connect(window).exec(() => {}, reportError, 'App', 'open', [address]))
        },
        { keys, address: pageAddress(name, input) },
      )
      await standsOn(name)
    },

    /** The device's dialogs and notices are outside the screen's frame. */
    reads: (text: string) => expect(page.getByText(text)).toBeVisible(),
    confirms: () => page.getByRole('button', { name: 'OK' }).tap(),
  }
}
