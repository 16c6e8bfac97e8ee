import { applyRole, closestTo, giveRole, notify, type Point } from './dragElements'
import { scrollTowards } from './edgeScroll'

export interface Position {
  pageX: number
  pageY: number
  clientX: number
  clientY: number
  /** The offset in the page from where the drag began. */
  dX: number
  dY: number
}

/** Where something that began at the origin is now. */
export const absolutize = (origin: Point, position?: Position): Point =>
  position ? { left: origin.left + position.dX, top: origin.top + position.dY } : origin

export interface GestureOptions {
  /** Only a press inside an element that matches starts a drag. */
  handle?: string
  /** The descendants that are dragged; without it, the element itself is. */
  delegate?: string
  /** Scrolls the container while the pointer is beyond its edge. */
  scroll?: boolean
  /** Pixels per scroll step. */
  scrollspeed?: number
  /** Milliseconds between scroll steps. */
  scrolltimeout?: number
}

type Callback = (reference: HTMLElement, event: Event, position: Position) => void

interface DragawareOptions extends GestureOptions {
  dragstart?: Callback
  drag?: Callback
  dragstop?: Callback
  /** Runs in place of `dragstop` when the browser or the Escape key breaks the drag off. */
  dragcancel?: Callback
}

/** A press that moves less than this many pixels is a tap. */
const TAP_TOLERANCE = 6

/** The element that a press or a key on the target would drag. */
export function dragReference(element: HTMLElement, target: EventTarget | null, { handle, delegate }: GestureOptions) {
  if (handle && !closestTo(target, handle)) return undefined
  if (!delegate) return element
  const reference = closestTo(target, delegate)
  return reference && element.contains(reference.parentNode) ? reference : undefined
}

/** Tracks drags of touch, pen and mouse on the elements. */
export const dragaware = (elements: Iterable<HTMLElement>, options: DragawareOptions | 'destroy') =>
  applyRole(elements, 'dragaware', options, (element, options) => {
    const signal = giveRole(element, 'dragaware')
    let gesture: Gesture | undefined

    function press(event: PointerEvent): void {
      const reference = dragReference(element, event.target, options)
      if (!reference || !event.isPrimary || event.button !== 0) return
      // Keeps the press from an outer draggable and from the swipes of the page.
      event.stopPropagation()
      gesture?.cancel(event)
      gesture = new Gesture(element, reference, event, options)
    }

    // Otherwise the browser would take the gesture for scrolling, selecting, or its own drag of a picture.
    const keepGesture = (event: Event) => gesture?.isActive && !(event instanceof CustomEvent) && event.cancelable && event.preventDefault()
    for (const name of ['touchmove', 'selectstart', 'dragstart']) element.addEventListener(name, keepGesture, { signal, passive: false })
    element.addEventListener('pointerdown', press, { signal })
    signal.addEventListener('abort', event => gesture?.cancel(event))
  })

/** One press until its release. It becomes a drag once the pointer has moved. */
class Gesture {
  readonly #listeners = new AbortController()
  readonly #start: Position
  #last: PointerEvent
  #isDrag = false
  #scrollTimer?: ReturnType<typeof setTimeout>

  constructor(
    private readonly element: HTMLElement,
    private readonly reference: HTMLElement,
    press: PointerEvent,
    private readonly options: DragawareOptions,
  ) {
    const { pageX, pageY, clientX, clientY, pointerId } = press
    this.#start = { pageX, pageY, clientX, clientY, dX: 0, dY: 0 }
    this.#last = press
    const listening = { signal: this.#listeners.signal, capture: true }
    document.addEventListener('pointermove', event => event.pointerId === pointerId && this.#move(event), listening)
    document.addEventListener('pointerup', event => event.pointerId === pointerId && this.#end(event, options.dragstop), listening)
    document.addEventListener('pointercancel', event => event.pointerId === pointerId && this.cancel(event), listening)
    document.addEventListener('keydown', event => event.key === 'Escape' && this.cancel(event), listening)
  }

  get isActive(): boolean {
    return !this.#listeners.signal.aborted
  }

  cancel(event: Event): void {
    if (this.isActive) this.#end(event, this.options.dragcancel)
  }

  /** Worked out anew each time, because the page may scroll under a resting finger. */
  get #position(): Position {
    const { clientX, clientY } = this.#last
    const [pageX, pageY] = [clientX + scrollX, clientY + scrollY]
    return { pageX, pageY, clientX, clientY, dX: pageX - this.#start.pageX, dY: pageY - this.#start.pageY }
  }

  #move(event: PointerEvent): void {
    this.#last = event
    if (!this.#isDrag) {
      if (Math.hypot(this.#position.dX, this.#position.dY) < TAP_TOLERANCE) return
      this.#isDrag = true
      this.options.dragstart?.(this.reference, event, this.#start)
      this.reference.classList.add('dragging')
      notify(this.reference, 'dragstart')
    }
    this.#follow()
  }

  #follow(): void {
    const { scroll, scrollspeed = 15, scrolltimeout = 50, drag } = this.options
    clearTimeout(this.#scrollTimer)
    if (scroll && scrollTowards(this.element, this.#last, scrollspeed)) this.#scrollTimer = setTimeout(() => this.#follow(), scrolltimeout)
    notify(this.reference, 'dragging')
    drag?.(this.reference, this.#last, this.#position)
  }

  #end(event: Event, callback: Callback | undefined): void {
    this.#listeners.abort()
    clearTimeout(this.#scrollTimer)
    if (!this.#isDrag) return
    ignoreClickOfRelease()
    callback?.(this.reference, event, this.#position)
    this.reference.classList.remove('dragging')
    notify(this.reference, 'dragstop')
  }
}

/** A mouse sends a click after a drag, which must not count as a tap. Clicks from keys and screen readers have no `detail`. */
function ignoreClickOfRelease(): void {
  const waiting = new AbortController()
  const listening = { signal: waiting.signal, capture: true }
  const ignore = (event: MouseEvent) => {
    waiting.abort()
    if (event.detail === 0) return
    event.preventDefault()
    event.stopPropagation()
  }
  addEventListener('click', ignore, listening)
  addEventListener('pointerdown', () => waiting.abort(), listening)
}
