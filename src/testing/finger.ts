import { cdp } from 'vitest/browser'

interface Spot {
  x: number
  y: number
}

export function centreOf(element: Element, offset: Spot = { x: 0, y: 0 }): Spot {
  const { x, y, width, height } = element.getBoundingClientRect()
  return { x: x + width / 2 + offset.x, y: y + height / 2 + offset.y }
}

const nextFrame = () => new Promise(requestAnimationFrame)

/** Sends a real touch through the browser. The test runs in a frame that may be scaled. */
async function touch(type: 'touchStart' | 'touchMove' | 'touchEnd' | 'touchCancel', ...spots: Spot[]): Promise<void> {
  const frame = frameElement?.getBoundingClientRect() ?? new DOMRect(0, 0, innerWidth)
  const scale = frame.width / innerWidth
  const touchPoints = spots.map(({ x, y }) => ({ x: frame.x + x * scale, y: frame.y + y * scale }))
  await cdp().send('Input.dispatchTouchEvent', { type, touchPoints })
  await nextFrame()
}

const STEPS = 4

/** Puts a finger down and moves it. The finger stays down until the test lifts it or the browser takes it away. */
export async function slideFinger(from: Spot, to: Spot) {
  // The browser finds the touched element in the last frame that it has drawn.
  await nextFrame()
  await nextFrame()
  await touch('touchStart', from)
  for (let step = 1; step <= STEPS; step++) {
    await touch('touchMove', { x: from.x + ((to.x - from.x) * step) / STEPS, y: from.y + ((to.y - from.y) * step) / STEPS })
  }
  return { lift: () => touch('touchEnd'), cancel: () => touch('touchCancel') }
}

export const dragFinger = async (from: Spot, to: Spot) => (await slideFinger(from, to)).lift()
