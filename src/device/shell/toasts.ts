import './toasts.css'

/** Returns how long a toast stays, in milliseconds: longer for longer texts. */
const timeToRead = (text: string) => Math.min(10_000, 2500 + text.length * 40)

/** Shows a toast. It replaces one with the same text, so that repeated failures do not pile up over the page. */
export function showToast(text: string): void {
  const region = toastRegion()
  for (const shown of region.querySelectorAll('.toast')) if (shown.textContent === text) shown.remove()
  const toast = document.createElement('output')
  toast.className = 'toast'
  toast.textContent = text
  region.append(toast)
  placeToasts(region)
  // Meanwhile the teacher may move to another field, student or page.
  const placing = setInterval(placeToasts, 250, region)
  setTimeout(() => {
    toast.remove()
    clearInterval(placing)
  }, timeToRead(text))
}

/** Returns the live region for toasts, creating it if needed. It must exist before the first toast, or screen readers miss that one. */
export function toastRegion(): HTMLElement {
  const present = document.querySelector<HTMLElement>('.toasts')
  if (present) return present
  const made = document.createElement('div')
  made.className = 'toasts'
  made.setAttribute('aria-live', 'polite')
  document.body.append(made)
  // A keyboard that opens or closes moves both the toasts and the field.
  visualViewport?.addEventListener('resize', () => placeToasts(made))
  return made
}

/**
 * Keeps the toasts clear of the keyboard, of the page's footer, and of the field that has the focus, since they often speak of
 * what is typed there.
 */
function placeToasts(region: HTMLElement): void {
  // Some browsers do not resize the page for the keyboard, which then covers its lower part.
  const { offsetTop, height } = visualViewport ?? { offsetTop: 0, height: innerHeight }
  region.style.setProperty('--hidden-above', `${offsetTop}px`)
  region.style.setProperty('--hidden-below', `${innerHeight - offsetTop - height}px`)
  region.classList.remove('at-top')
  region.style.translate = ''
  region.style.setProperty('--footer', '0px')
  for (const { top, bottom } of fixedFooters()) {
    if (bottom > region.getBoundingClientRect().top) region.style.setProperty('--footer', `${offsetTop + height - top}px`)
  }
  const [field, toasts] = [focusedField()?.getBoundingClientRect(), region.getBoundingClientRect()]
  region.classList.toggle('at-top', !!field && field.bottom > toasts.top && field.top < toasts.bottom)
  keepVisible(region, { top: offsetTop, bottom: offsetTop + height }, field)
}

/**
 * A phone held sideways has little room above its keyboard. There the toasts take what is left at an edge, if need be over the
 * field. Without room for all of them, the latest stays visible.
 */
function keepVisible(region: HTMLElement, visible: { top: number; bottom: number }, field?: DOMRect): void {
  const { top, height } = region.getBoundingClientRect()
  const isVisible = (place: number) => place >= visible.top && place + height <= visible.bottom
  const isFree = (place: number) => !field || place + height <= field.top || place >= field.bottom
  const lowest = visible.bottom - height
  const places = [top, visible.top, lowest]
  const place = places.find(each => isVisible(each) && isFree(each)) ?? places.find(isVisible) ?? lowest
  if (place !== top) region.style.translate = `0 ${place - top}px`
}

/** Returns the places of the page's bars of buttons and marks that do not scroll away, the lowest first. */
function fixedFooters(): DOMRect[] {
  const page = document.querySelector<HTMLIFrameElement>('iframe.screen')?.contentDocument
  return [...(page?.querySelectorAll('footer, .marking') ?? [])]
    .filter(bar => ['fixed', 'sticky'].includes(getComputedStyle(bar).position))
    .map(bar => bar.getBoundingClientRect())
    .sort((one, other) => other.bottom - one.bottom)
}

/** Returns the field that has the focus, on the device page or in the screen's frame, which fills it. */
function focusedField(): Element | undefined {
  let focused = document.activeElement
  while (focused instanceof HTMLIFrameElement && focused.contentDocument) focused = focused.contentDocument.activeElement
  return focused?.matches('input, textarea') ? focused : undefined
}
