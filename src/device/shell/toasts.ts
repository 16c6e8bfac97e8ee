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
  setTimeout(() => toast.remove(), timeToRead(text))
}

/** Returns the live region for toasts, creating it if needed. It must exist before the first toast, or screen readers miss that one. */
export function toastRegion(): Element {
  const present = document.querySelector('.toasts')
  if (present) return present
  const made = document.createElement('div')
  made.className = 'toasts'
  made.setAttribute('aria-live', 'polite')
  document.body.append(made)
  return made
}
