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
  setTimeout(() => toast.remove(), timeToRead(text))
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

/** Keeps the toasts clear of the keyboard and of the field that has the focus, since they often speak of what is typed there. */
function placeToasts(region: HTMLElement): void {
  // Some browsers do not resize the page for the keyboard, which then covers its lower part.
  const { offsetTop, height } = visualViewport ?? { offsetTop: 0, height: innerHeight }
  region.style.setProperty('--hidden-above', `${offsetTop}px`)
  region.style.setProperty('--hidden-below', `${innerHeight - offsetTop - height}px`)
  region.classList.remove('at-top')
  const [field, toasts] = [focusedField()?.getBoundingClientRect(), region.getBoundingClientRect()]
  region.classList.toggle('at-top', !!field && field.bottom > toasts.top && field.top < toasts.bottom)
}

/** Returns the field that has the focus, on the device page or in the screen's frame, which fills it. */
function focusedField(): Element | undefined {
  let focused = document.activeElement
  while (focused instanceof HTMLIFrameElement && focused.contentDocument) focused = focused.contentDocument.activeElement
  return focused?.matches('input, textarea') ? focused : undefined
}
