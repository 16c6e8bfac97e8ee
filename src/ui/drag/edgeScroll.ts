import { scrollParent } from './dragElements'

/** A finger cannot leave the screen, so the page scrolls this near its upper and lower edge, where header and footer lie. */
const PAGE_EDGE = 80

type Pointer = Pick<PointerEvent, 'clientX' | 'clientY'>

/** Scrolls the container of an element, or else the page, one step towards a pointer that has left it. Returns whether it did. */
export function scrollTowards(element: HTMLElement, pointer: Pointer, step: number): boolean {
  const containers = scrollParent(element)
  const [container] = containers
  const offset = container && offsetTowards(pointer, container, container.getBoundingClientRect(), step)
  if (offset) for (const scrolled of containers) scrolled.scrollTo(offset)
  return offset !== undefined || scrollPageTowards(pointer, step)
}

function scrollPageTowards(pointer: Pointer, step: number): boolean {
  const page = document.documentElement
  const offset = offsetTowards(pointer, page, new DOMRect(0, PAGE_EDGE, innerWidth, innerHeight - 2 * PAGE_EDGE), step)
  if (offset) page.scrollTo(offset)
  return offset !== undefined
}

function offsetTowards({ clientX, clientY }: Pointer, container: Element, box: DOMRect, step: number): ScrollToOptions | undefined {
  const { scrollLeft, scrollTop, scrollWidth, scrollHeight, clientWidth, clientHeight } = container
  const rules = [
    { applies: clientX < box.left && scrollLeft > 0, left: scrollLeft - step },
    { applies: clientX > box.right && Math.ceil(scrollLeft) < scrollWidth - clientWidth, left: scrollLeft + step },
    { applies: clientY < box.top && scrollTop > 0, top: scrollTop - step },
    { applies: clientY > box.bottom && Math.ceil(scrollTop) < scrollHeight - clientHeight, top: scrollTop + step },
  ]
  return rules.find(({ applies }) => applies)
}
