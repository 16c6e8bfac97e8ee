export interface Scrolling {
  top: number
  /** The list item in the middle of the screen: its position among all of the page, and its distance from the upper edge. */
  item: { index: number; top: number }
  /** The areas within the page that are scrolled themselves. */
  areas: { selector: string; left: number; top: number }[]
}

const scroller = document.documentElement
const listItems = () => [...document.querySelectorAll('#mainpage :is(li, tr)')]
const topOf = (element: Element) => element.getBoundingClientRect().top

/** Reads how far the page is scrolled. */
export function readScrolling(): Scrolling {
  const tops = listItems().map(topOf)
  const index = tops.findLastIndex(top => top < innerHeight / 2)
  const areas = [...document.querySelectorAll('#mainpage *')].filter(({ scrollLeft, scrollTop }) => scrollLeft || scrollTop)
  return {
    top: scroller.scrollTop,
    item: { index, top: tops[index] ?? 0 },
    areas: areas.map(area => ({ selector: selectorOf(area), left: area.scrollLeft, top: area.scrollTop })),
  }
}

/** Finds the element again in a new document, by its classes and those of the elements around it. */
function selectorOf({ localName, classList, parentElement }: Element): string {
  const own = [localName, ...[...classList].map(name => CSS.escape(name))].join('.')
  return parentElement ? `${selectorOf(parentElement)} > ${own}` : own
}

/** Fonts and pictures may still move the content after it was drawn. */
const SETTLE_MS = 1000

/**
 * Scrolls back as far as the content allows, and again at each change of its size, until all has stayed in place for a moment or
 * the teacher takes over.
 */
export function restoreScrolling(scrolling: Scrolling): void {
  const isReady = () => scroller.dataset.state === 'ready'
  const watching = new AbortController()
  const endIfReady = () => isReady() && watching.abort()
  let timer: ReturnType<typeof setTimeout>
  const observer = new ResizeObserver(() => {
    clearTimeout(timer)
    if (scrollBack(scrolling)) timer = setTimeout(endIfReady, SETTLE_MS)
  })
  observer.observe(document.getElementById('mainpage') ?? document.body)
  const options = { capture: true, signal: watching.signal }
  watching.signal.addEventListener('abort', () => observer.disconnect())
  for (const type of ['wheel', 'touchmove', 'keydown']) addEventListener(type, () => watching.abort(), options)
  // A busy page ignores taps, such as the second one of a double tap on "Back".
  addEventListener('click', endIfReady, options)
}

/** Returns whether everything is in place. */
function scrollBack({ top, item, areas }: Scrolling): boolean {
  scroller.scrollTo({ top, behavior: 'instant' })
  const shown = listItems()[item.index]
  // The device may have been turned since, to a screen that is less high.
  const itemTop = Math.min(item.top, innerHeight * 0.6)
  // Something may have appeared above the list, or the text may have another size by now.
  if (shown && top > 0) scroller.scrollBy({ top: topOf(shown) - itemTop, behavior: 'instant' })
  const isItemInPlace = shown ? isClose(topOf(shown), itemTop) : item.index < 0 && isClose(scroller.scrollTop, top)
  return areas.map(scrollArea).every(Boolean) && (top === 0 || isItemInPlace)
}

function scrollArea({ selector, left, top }: Scrolling['areas'][number]): boolean {
  const area = document.querySelector(selector)
  area?.scrollTo({ left, top, behavior: 'instant' })
  return !!area && isClose(area.scrollLeft, left) && isClose(area.scrollTop, top)
}

/** Browsers round scroll positions. */
const isClose = (position: number, wanted: number) => Math.abs(position - wanted) < 2
