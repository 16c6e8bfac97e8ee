/*
 * Runs a device call inside the page and turns its success and failure callbacks into a promise,
 * so a failed operation rejects in the test.
 */
import type { Page } from '@playwright/test'

type Chosen = string | { name: string; mimeType: string; buffer: Buffer }

/** Calls the device's file operations, as a screen would. */
export function filesOn(page: Page) {
  const ask = (service: string, action: string, args: unknown[]) =>
    page.evaluate(
      call =>
        new Promise<unknown>((resolve, reject) => {
          const device = (window as unknown as { device: { connect(screen: Window): { exec(...call: unknown[]): void } } }).device
          device.connect(window.frames[0] as Window).exec(resolve, reject, ...call)
        }),
      [service, action, args],
    )

  return {
    ask,
    async choose(file: Chosen): Promise<string> {
      // Listening starts before the call, and the answer is awaited only after the file is set, as
      // the call waits for that choice.
      const chooser = page.waitForEvent('filechooser')
      const answer = ask('Test2', 'nativeAction', [])
      await (await chooser).setFiles(file)
      // Cuts a trailing comma and number: `/a/b.png,1200` becomes `/a/b.png`.
      return String(await answer).replace(/,\d+$/, '')
    },
    open: (path: string) => ask('OpenDoc', 'openDoc', [`file://${path}`, '', true]),
  }
}
