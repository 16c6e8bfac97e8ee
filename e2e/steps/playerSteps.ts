import { expect } from '@playwright/test'
import type { AppSteps } from './appSteps'

/** Trying out a test in the preview player. */
export function playerSteps({ page, screen, standsOn }: AppSteps) {
  const control = (name: string) => screen.getByRole('button', { name, exact: true })
  const seesQuestion = (number: number) => expect(screen.locator('#questionNo')).toHaveText(String(number))

  return {
    control,
    seesQuestion,
    option: (name: string) => screen.locator('.options').getByLabel(name),
    sequence: screen.locator('#sortable > li'),

    /** From the instructions to the first question. */
    async starts() {
      await standsOn('instruction')
      await control('Start').tap()
      await standsOn('PreviewTest')
    },

    async goesOnTo(number: number) {
      await control('Next').tap()
      await seesQuestion(number)
    },

    /** Swipes across the heading of the question with a real touch, which the browser could take for scrolling. */
    async swipes(direction: 'left' | 'right') {
      const { y = 0 } = (await screen.locator('#questionNo').boundingBox()) ?? {}
      const path = direction === 'left' ? [330, 260, 190, 120] : [120, 190, 260, 330]
      const session = await page.context().newCDPSession(page)
      for (const [index, x] of path.entries()) {
        await session.send('Input.dispatchTouchEvent', { type: index ? 'touchMove' : 'touchStart', touchPoints: [{ x, y }] })
      }
      await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
      await session.detach()
    },

    /** Opens a picture, sound or film, waits until the viewer has loaded it, and closes the viewer. */
    async opensMedia(name: string, element: 'img' | 'audio' | 'video') {
      await control(name).tap()
      const viewer = page.locator('dialog.viewer')
      const sizeOf = (media: HTMLImageElement | HTMLMediaElement) => ('naturalWidth' in media ? media.naturalWidth : media.duration)
      await expect.poll(() => viewer.locator(element).evaluate(sizeOf)).toBeGreaterThan(0)
      await viewer.getByRole('button', { name: 'Back' }).tap()
      await standsOn('PreviewTest')
    },

    /** Collects the requests for test packages from now on. */
    watchesPackageRequests() {
      const sent: string[] = []
      page.context().on('request', request => request.postData()?.includes('<PreviewTests>') && sent.push(request.url()))
      return sent
    },
  }
}
