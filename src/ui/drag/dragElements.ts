import './drag.css'

export interface Point {
  left: number
  top: number
}

type Role = 'dragaware' | 'sortable' | 'draggable' | 'droppable' | 'unselectable'

/** Gives an element the class of a role until `destroyRole` takes it away. Listeners that use the returned signal end with the role. */
export function giveRole(element: Element, role: Role): AbortSignal {
  const life = new AbortController()
  element.classList.add(role)
  life.signal.addEventListener('abort', () => element.classList.remove(role))
  element.addEventListener(`destroy.${role}`, () => life.abort(), { once: true })
  return life.signal
}

export const destroyRole = (element: Element, role: Role) => void element.dispatchEvent(new Event(`destroy.${role}`))

/** Sets up the elements that do not have the role yet, or takes the role from all of them. */
export function applyRole<Options>(
  elements: Iterable<HTMLElement>,
  role: Role,
  options: Options | 'destroy',
  setUp: (element: HTMLElement, options: Options) => void,
): void {
  for (const element of elements) {
    if (options === 'destroy') destroyRole(element, role)
    else if (!element.classList.contains(role)) setUp(element, options)
  }
}

type Notification = 'dragstart' | 'dragging' | 'update' | 'drop' | 'dragstop'

export const notify = (element: Element, name: Notification, detail?: HTMLElement) =>
  void element.dispatchEvent(new CustomEvent(name, { bubbles: true, detail }))

export const unselectable = (elements: Iterable<HTMLElement>, command?: 'destroy') =>
  applyRole(elements, 'unselectable', command, element => {
    const signal = giveRole(element, 'unselectable')
    element.setAttribute('unselectable', 'on')
    element.addEventListener('selectstart', event => event.preventDefault(), { signal })
    signal.addEventListener('abort', () => element.removeAttribute('unselectable'))
  })

/** Hides an element and keeps its space. */
export const invisible = (element: Element) => element.classList.add('invisible')

/** Shows an element again, with the yellow look of something that has been dropped. */
export function visible(element: Element): void {
  element.classList.remove('invisible')
  element.classList.add('dropped')
}

const ancestors = ({ parentElement: parent }: Element): HTMLElement[] => (parent ? [...ancestors(parent), parent] : [])

/** The scroll containers among an element and its ancestors, from the outermost on. */
export const scrollParent = (element: HTMLElement) =>
  [...ancestors(element), element].filter(candidate => /auto|scroll/.test(getComputedStyle(candidate).overflow))

export const nestingDepth = (element: Element, selector = '*') => ancestors(element).filter(parent => parent.matches(selector)).length

/** The nearest element that matches, from the target of an event upwards. */
export const closestTo = (target: EventTarget | null, selector: string) =>
  (target instanceof Element && target.closest<HTMLElement>(selector)) || undefined

/** The top left corner of an element, in page coordinates. */
export function cornerOf(element: Element): Point {
  const { left, top } = element.getBoundingClientRect()
  return { left: left + scrollX, top: top + scrollY }
}

/** Shows an element at a point of the page without changing the layout. */
export function moveTo(element: HTMLElement, { left, top }: Point): void {
  element.style.translate = ''
  const corner = cornerOf(element)
  element.style.translate = `${left - corner.left}px ${top - corner.top}px`
}

/** A copy of an element, of the same size and without ids, to follow the finger. */
export function floatingCopy(element: HTMLElement, className: string): HTMLElement {
  const copy = element.cloneNode(true) as HTMLElement
  for (const named of [copy, ...copy.querySelectorAll('[id]')]) named.removeAttribute('id')
  const { width, height } = element.getBoundingClientRect()
  Object.assign(copy.style, { width: `${width}px`, height: `${height}px` })
  copy.classList.add(className)
  copy.inert = true
  return copy
}
