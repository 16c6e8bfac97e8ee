import { scrollParent } from './dragElements'

/** A finger cannot leave the screen, so the page scrolls this near its upper and lower edge, where header and footer lie. */
const PAGE_EDGE = 80

/** Scrolls the container of an element one step towards a pointer that has left it. Returns whether it did. */
export function scrollTowards(element: HTMLElement, { clientX, clientY }: { clientX: number; clientY: number }, step: number): boolean {
  const containers = scrollParent(element)
  const [container = document.documentElement] = containers
  const box = containers.length ? container.getBoundingClientRect() : new DOMRect(0, PAGE_EDGE, innerWidth, innerHeight - 2 * PAGE_EDGE)
  const { scrollLeft, scrollTop, scrollWidth, scrollHeight, clientWidth, clientHeight } = container
  const rules = [
    { applies: clientX < box.left && scrollLeft > 0, left: scrollLeft - step },
    { applies: clientX > box.right && Math.ceil(scrollLeft) < scrollWidth - clientWidth, left: scrollLeft + step },
    { applies: clientY < box.top && scrollTop > 0, top: scrollTop - step },
    { applies: clientY > box.bottom && Math.ceil(scrollTop) < scrollHeight - clientHeight, top: scrollTop + step },
  ]
  const offset = rules.find(({ applies }) => applies)
  if (offset) for (const scrolled of new Set([container, ...containers])) scrolled.scrollTo(offset)
  return offset !== undefined
}
