import { announce, liveRegion, nameOf } from './announcements'
import { dragReference, type GestureOptions } from './dragaware'
import { notify } from './dragElements'

/** An item that has been taken by a tap or a key and waits for its place. */
export interface Carry {
  /** Moves the item to the tapped place. Returns false when no place was tapped. */
  moveToTap(event: MouseEvent): boolean
  /** Moves the item by one place; one of `x` and `y` is 1 or -1. */
  step(x: number, y: number): void
  drop(event: Event): void
  putBack(): void
}

const ARROWS: Partial<Record<string, [x: number, y: number]>> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
}

let putBackHeld: (() => unknown) | undefined

/** Puts back the item that a tap or a key has taken, so that a drag can begin. */
export const releaseTakenItem = () => void putBackHeld?.()

/** Whether anything is being dragged, or has been taken by a tap or a key. */
export const isDragging = (within: ParentNode = document) => within.querySelector('.dragging, .taken') !== null

/** Dragging without a drag: tap an item and then its place, or take and drop it with Space, move it with the arrows, and put it back with Escape. */
export function pickAndPlace(element: HTMLElement, options: GestureOptions, take: (item: HTMLElement) => Carry, signal: AbortSignal): void {
  function start(event: Event): void {
    const item = dragReference(element, event.target, options)
    if (!item || isDragging()) return
    event.preventDefault()
    hold(item, take(item), signal)
  }

  // A button inside an item keeps Space for itself.
  const isItem = (target: EventTarget | null) =>
    target === dragReference(element, target, options) || (target instanceof Element && options.handle && target.matches(options.handle))

  liveRegion()
  element.addEventListener('click', start, { signal })
  element.addEventListener('keydown', event => event.key === ' ' && !event.repeat && isItem(event.target) && start(event), { signal })
}

function hold(item: HTMLElement, carry: Carry, destroyed: AbortSignal): void {
  const held = new AbortController()
  const focused = document.activeElement instanceof HTMLElement && item.contains(document.activeElement) ? document.activeElement : item

  function end(finish: () => void): void {
    held.abort()
    item.classList.remove('taken')
    finish()
    // A node loses the focus when it is moved.
    if (document.activeElement === document.body) focused.focus({ preventScroll: true })
    notify(item, 'dragstop')
  }

  const drop = (event: Event) => end(() => carry.drop(event))
  const putBack = () => end(() => carry.putBack())

  function tap(event: MouseEvent): void {
    const isOnItem = event.composedPath().includes(item)
    const isPlaced = !isOnItem && item.isConnected && carry.moveToTap(event)
    if (isOnItem || isPlaced) consume(event)
    if (isPlaced) drop(event)
    else putBack()
  }

  function press(event: KeyboardEvent): void {
    const arrow = ARROWS[event.key]
    if (!item.isConnected || event.key === 'Tab') {
      putBack()
    } else if (arrow) {
      consume(event)
      carry.step(...arrow)
      focused.focus({ preventScroll: true })
      notify(item, 'dragging')
    } else if ([' ', 'Enter', 'Escape'].includes(event.key)) {
      consume(event)
      if (event.key === 'Escape') putBack()
      else if (!event.repeat) drop(event)
    }
  }

  const listening = { signal: held.signal, capture: true }
  document.addEventListener('click', tap, listening)
  document.addEventListener('keydown', press, listening)
  putBackHeld = () => held.signal.aborted || putBack()
  destroyed.addEventListener('abort', putBack, listening)
  item.classList.add('taken')
  notify(item, 'dragstart')
  announce(`${nameOf(item)} taken. Tap its place, or move it with the arrow keys and drop it with Space. Escape puts it back.`)
}

function consume(event: Event): void {
  event.preventDefault()
  event.stopPropagation()
}
