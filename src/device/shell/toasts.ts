import './toasts.css'

/** Long enough to read the text at an easy pace. */
const timeToRead = (text: string) => Math.min(10_000, 2500 + text.length * 40)

export function showToast(text: string): void {
  const toast = document.createElement('output')
  toast.className = 'toast'
  toast.textContent = text
  toastRegion().append(toast)
  setTimeout(() => toast.remove(), timeToRead(text))
}

/** Where toasts come. It is there from the start: screen readers read out only what comes into a region that they know. */
export function toastRegion(): Element {
  const present = document.querySelector('.toasts')
  if (present) return present
  const made = document.createElement('div')
  made.className = 'toasts'
  made.setAttribute('aria-live', 'polite')
  document.body.append(made)
  return made
}
