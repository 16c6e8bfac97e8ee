/*
 * Loads small pages into real frames and checks the scale written to --fit or the frame's height.
 * The frame is attached to an area of known size and awaited first, because the functions under
 * test measure its loaded document. Two tests imitate a page whose script lays it out late, one on
 * real timers and one on fake ones, and expect no scaling once the width has settled.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { fitEachNewWidth, fitWidth, resizeIframe } from './contentFrame'

async function frameWith(page: string, width = '400px') {
  const frame = Object.assign(document.createElement('iframe'), { srcdoc: page, className: 'content-frame' })
  // Assigning a string to style sets its CSS text.
  const area = Object.assign(document.createElement('div'), { style: `width: ${width}; height: 600px` })
  area.append(frame)
  document.body.append(area)
  await new Promise(loaded => frame.addEventListener('load', loaded))
  return frame
}

// The second sheet is placed and sized in percentages, so the page stays twice as wide as its
// frame at any scale: 800 for a frame of 400.
test.each([
  ['laid out for a wider screen is scaled to fit', '<!doctype html><body style="margin: 0; width: 1024px">', 400],
  ['of old markup too', '<body style="margin: 0"><table width="1024"><td>Text</table>', 400],
  [
    'with sheets side by side keeps its size',
    '<!doctype html><body style="margin: 0"><p style="margin-left: 100%; width: 100%">Sheet 2',
    800,
  ],
])('a page %s', async (_, page, width) => {
  const frame = await frameWith(page)
  fitWidth(frame)
  const content = frame.contentDocument?.documentElement
  // The width as it appears: 1024 times 400/1024 gives 400, while the sheets keep scale 1 and give
  // 800.
  expect((content?.scrollWidth ?? 0) * Number(frame.style.getPropertyValue('--fit'))).toBeCloseTo(width, 0)
})

test('a page that its own script lays out keeps its text size on a phone that is turned and turned back', async () => {
  await page.viewport(412, 915)
  const frame = await frameWith('<!doctype html><body style="margin: 0"><p>Text', '100vw')
  const content = frame.contentWindow as Window
  const text = frame.contentDocument?.querySelector('p') as HTMLElement
  const isLaidOut = (width: number) => expect.poll(() => text.style.width).toBe(`${width}px`)
  // Like most such scripts, waits until the turn is over.
  content.addEventListener('resize', () => setTimeout(() => Object.assign(text.style, { width: `${content.innerWidth}px` }), 100))
  fitEachNewWidth(frame)
  await page.viewport(915, 412)
  await isLaidOut(915)
  await page.viewport(412, 915)
  await isLaidOut(412)
  // The script needs 100 ms, well within the wait before fitting. Measured earlier, the text still
  // 915 wide would have caused a scale of about 0.45.
  await expect.poll(() => frame.style.getPropertyValue('--fit')).toBe('1')
  expect(content.innerWidth).toBe(412)
})

test('it also does if its script is slow and the width changes in steps', async () => {
  await page.viewport(915, 412)
  const frame = await frameWith('<!doctype html><body style="margin: 0"><p>Text', '100vw')
  const content = frame.contentWindow as Window
  const text = frame.contentDocument?.querySelector('p') as HTMLElement
  // Only timeouts are faked, so resize events still come from the browser. This must precede the
  // listeners' first timeouts, or these would run on the real clock.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  content.addEventListener('resize', () => setTimeout(() => Object.assign(text.style, { width: `${content.innerWidth}px` }), 600))
  fitEachNewWidth(frame)
  for (const width of [800, 600, 412]) {
    // Listens before the width changes, so that the event cannot be missed.
    const resized = new Promise(resolve => content.addEventListener('resize', resolve, { once: true }))
    await page.viewport(width, 915)
    await resized
    // Long enough for the script's 600 ms but not for the 1000 ms before fitting, which each
    // further step starts anew.
    await vi.advanceTimersByTimeAsync(700)
  }
  // Together with the last 700 ms this passes the wait, so the fitting has run.
  await vi.advanceTimersByTimeAsync(1000)
  vi.useRealTimers()
  expect([frame.style.getPropertyValue('--fit'), content.innerWidth]).toEqual(['1', 412])
})

test('a frame can take the height of its content', async () => {
  const frame = await frameWith('<body style="margin: 0; height: 900px">')
  resizeIframe(frame)
  // The area is only 600 high, so 900 can come only from the content.
  expect(frame.clientHeight).toBe(900)
})
