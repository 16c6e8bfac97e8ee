import { announce, nameOf } from './announcements'
import { absolutize, type GestureOptions, type Position } from './dragaware'
import { applyRole, closestTo, cornerOf, floatingCopy, giveRole, invisible, moveTo, notify, type Point, visible } from './dragElements'
import { allowMoves, type Move } from './itemMoves'

interface DraggableOptions extends GestureOptions {
  /** The item goes back to its place after the drop. */
  revert?: boolean
  /** The item stays visible in its place while a copy is dragged. */
  placeholder?: boolean
  /** Selects the drop targets. */
  droptarget?: string
  /** Where the dragged copy is put; by default into the item's parent. */
  container?: Element
  /** Runs after every release. */
  update?(item: HTMLElement, event: Event): void
  /** Runs after a release over a target. */
  drop?(item: HTMLElement, event: Event, target: HTMLElement): void
  /** Runs after a release over no target. */
  onrevert?(item: HTMLElement, event: Event): void
}

/** How many pixels an arrow key moves an item that has no drop targets. */
const KEY_STEP = 16

/** Lets the elements, or their `delegate` descendants, be dragged onto drop targets. */
export const draggable = (elements: Iterable<HTMLElement>, options: DraggableOptions | 'destroy') =>
  applyRole(elements, 'draggable', options, (element, options) => {
    allowMoves(element, options, item => new ItemMove(item, options), giveRole(element, 'draggable'))
  })

class ItemMove implements Move {
  readonly #origin: Point
  readonly #translateBefore: string
  #place: Point
  #copy?: HTMLElement
  #target?: HTMLElement

  constructor(
    private readonly item: HTMLElement,
    private readonly options: DraggableOptions,
  ) {
    this.#origin = cornerOf(item)
    this.#place = this.#origin
    this.#translateBefore = item.style.translate
  }

  /** Makes the copy that follows the pointer, where the options ask for one. */
  lift(): void {
    const { placeholder, revert, container = this.item.parentElement } = this.options
    if (!placeholder && !revert) return
    this.#copy = floatingCopy(this.item, 'draggable_clone')
    container?.append(this.#copy)
    if (!placeholder) invisible(this.item)
  }

  follow(position: Position): void {
    this.#show(absolutize(this.#origin, position))
    const below = document.elementsFromPoint(position.clientX, position.clientY).find(element => !this.item.contains(element))
    this.#hover(this.#targetAround(below ?? null))
  }

  moveToTap({ target, pageX, pageY }: MouseEvent): boolean {
    const { droptarget, delegate } = this.options
    // A tap on another item takes that one instead.
    if (closestTo(target, delegate ? `.draggable :is(${delegate})` : '.draggable')) return false
    this.#hover(this.#targetAround(target))
    if (droptarget && !this.#target) return false
    this.#place = this.#target ? cornerOf(this.#target) : { left: pageX, top: pageY }
    return true
  }

  step(x: number, y: number): void {
    const { droptarget } = this.options
    if (droptarget) this.#stepToTarget([...document.querySelectorAll<HTMLElement>(droptarget)], x + y)
    else this.#show({ left: this.#place.left + x * KEY_STEP, top: this.#place.top + y * KEY_STEP })
  }

  #stepToTarget(targets: HTMLElement[], by: number): void {
    const current = this.#target ?? this.#targetAround(this.item)
    const from = current ? targets.indexOf(current) : Math.min(0, -by)
    const next = targets.at((from + by) % targets.length)
    if (!next) return
    next.scrollIntoView({ block: 'nearest', inline: 'nearest' })
    this.#hover(next)
    this.#place = cornerOf(next)
    const content = next.textContent.trim()
    announce(next.ariaLabel ? `${next.ariaLabel}, ${content ? `holds ${content}` : 'empty'}.` : nameOf(next))
  }

  drop(event: Event): void {
    const { item, options } = this
    const target = this.#target
    this.#copy?.remove()
    if (options.placeholder || options.revert) visible(item)
    if (options.revert) item.style.translate = this.#translateBefore
    else moveTo(item, this.#place)
    options.update?.(item, event)
    notify(item, 'update')
    if (target) {
      options.drop?.(item, event, target)
      notify(target, 'drop', item)
    } else {
      options.onrevert?.(item, event)
    }
    this.#hover(undefined)
    this.#announceDrop(target)
  }

  putBack(): void {
    this.#copy?.remove()
    this.#hover(undefined)
    this.item.classList.remove('invisible')
    this.item.style.translate = this.#translateBefore
    announce(`${nameOf(this.item)} put back.`)
  }

  /** An item that reverts is where the `drop` callback has put it, which may have refused it. */
  #announceDrop(target: HTMLElement | undefined): void {
    const hasReturned = this.options.revert && !target?.contains(this.item)
    const outcome = hasReturned ? 'put back' : target ? `dropped on ${nameOf(target)}` : 'dropped'
    announce(`${nameOf(this.item)} ${outcome}.`)
  }

  #show(place: Point): void {
    this.#place = place
    moveTo(this.#copy ?? this.item, place)
  }

  #targetAround(element: EventTarget | null): HTMLElement | undefined {
    return this.options.droptarget ? closestTo(element, this.options.droptarget) : undefined
  }

  #hover(target: HTMLElement | undefined): void {
    this.#target?.classList.remove('hovering')
    target?.classList.add('hovering')
    this.#target = target
  }
}
