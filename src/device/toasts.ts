import './toasts.css'

/** Long enough to read the text at an easy pace. */
const timeToRead = (text: string) => Math.min(10_000, 2500 + text.length * 40)

export function showToast(text: string): void {
  const toast = document.createElement('output')
  toast.className = 'toast'
  toast.textContent = text
  shelf().append(toast)
  setTimeout(() => toast.remove(), timeToRead(text))
}

function shelf(): Element {
  const present = document.querySelector('.toasts')
  if (present) return present
  const made = document.createElement('div')
  made.className = 'toasts'
  // Screen readers read a toast out when it comes, without taking the focus.
  made.setAttribute('aria-live', 'polite')
  document.body.append(made)
  return made
}
