import { isDragging } from '../drag/pickAndPlace'
import { type Direction, NEXT, PREVIOUS } from './previousAndNext'

/** The least width of a swipe, in pixels. */
const SWIPE_WIDTH = 60

/**
 * Calls `move` for a swipe on the surface: to the right for the previous question, to the left for the next one. Drags,
 * sideways scrolling and selecting text are no swipes. Returns the function that stops listening.
 */
export function listenForSwipes(surface: HTMLElement, move: (direction: Direction) => unknown): () => void {
  const listeners = new AbortController()
  const { signal } = listeners
  let start: PointerEvent | undefined
  let isSideways = false

  function press(event: PointerEvent): void {
    start = event.isPrimary && event.button === 0 && !isZoomedIn() && !event.composedPath().some(needsSidewaysMoves) ? event : undefined
    isSideways = false
  }

  function follow({ clientX, clientY }: PointerEvent): void {
    if (start) isSideways = Math.abs(clientX - start.clientX) > 1.5 * Math.abs(clientY - start.clientY)
  }

  function release(event: PointerEvent): unknown {
    follow(event)
    const width = start && isSideways ? event.clientX - start.clientX : 0
    start = undefined
    const hasSelected = event.pointerType === 'mouse' && getSelection()?.type === 'Range'
    if (Math.abs(width) < SWIPE_WIDTH || hasSelected || isDragging()) return
    return move(width > 0 ? PREVIOUS : NEXT)
  }

  // A press that a drag keeps for itself never reaches `press`.
  surface.addEventListener('pointerdown', () => (start = undefined), { signal, capture: true })
  surface.addEventListener('pointerdown', press, { signal })
  surface.addEventListener('pointermove', follow, { signal })
  surface.addEventListener('pointerup', release, { signal })
  surface.addEventListener('pointercancel', () => (start = undefined), { signal })
  // Otherwise the browser would take the swipe for scrolling, and cancel the pointer.
  surface.addEventListener('touchmove', event => start && isSideways && event.cancelable && event.preventDefault(), {
    signal,
    passive: false,
  })
  return () => listeners.abort()
}

const isZoomedIn = () => (top?.visualViewport?.scale ?? 1) > 1.01

function needsSidewaysMoves(target: EventTarget): boolean {
  if (!(target instanceof Element)) return false
  if (target.matches('dialog, select, textarea:enabled, input:enabled:not([type=radio], [type=checkbox])')) return true
  return target.scrollWidth > target.clientWidth + 1 && /auto|scroll/.test(getComputedStyle(target).overflowX)
}
