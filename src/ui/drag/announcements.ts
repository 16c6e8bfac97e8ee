/** Has screen readers read a message out. */
export function announce(message: string): void {
  liveRegion().textContent = message
}

/** Screen readers notice changes only in a region that was there before, so the kit creates it at set-up. */
export function liveRegion(): Element {
  const existing = document.querySelector('.drag-announcement')
  if (existing) return existing
  const region = document.createElement('div')
  region.className = 'drag-announcement'
  region.ariaLive = 'assertive'
  region.ariaAtomic = 'true'
  return document.body.appendChild(region)
}

/** What a screen reader calls an item or a place. */
export const nameOf = (element: Element) => element.ariaLabel || element.textContent.trim() || element.querySelector('img')?.alt || 'Item'
