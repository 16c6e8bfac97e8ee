import { render, type TemplateResult } from 'lit-html'

/** Opens a modal dialog that only code can close, since callers wait for its result. */
export function openModal(className: string, content: TemplateResult): HTMLDialogElement {
  const dialog = document.createElement('dialog')
  dialog.className = className
  dialog.setAttribute('closedby', 'none')
  // Fallback for browsers without `closedby`. On its own it would not stop a second Escape.
  dialog.addEventListener('cancel', event => event.preventDefault())
  render(content, dialog)
  refer(dialog, 'aria-labelledby', 'h2')
  refer(dialog, 'aria-describedby', ':scope > p')
  document.body.append(dialog)
  dialog.showModal()
  keepFocus(dialog)
  return dialog
}

/** Lets a screen reader read this part of the dialog with its first control, which alone may just be "No". */
function refer(dialog: HTMLDialogElement, attribute: string, selector: string): void {
  const part = dialog.querySelector(selector)
  if (!part) return
  part.id ||= crypto.randomUUID()
  dialog.setAttribute(attribute, part.id)
}

/** Keeps the keyboard in the dialog, also after a Tab that was meant for the field whose check has opened it. */
function keepFocus(dialog: HTMLDialogElement): void {
  const focused = document.activeElement as HTMLElement | null
  // If that Tab is still under way, it now focuses the next field.
  setTimeout(() => dialog.contains(document.activeElement) || focused?.focus())
  dialog.addEventListener('keydown', event => {
    const controls = [...dialog.querySelectorAll<HTMLElement>(':is(a, button, input, select, textarea):not(:disabled)')]
    const position = controls.indexOf(event.target as HTMLElement)
    const staysInside = event.shiftKey ? position > 0 : position < controls.length - 1
    if (event.key !== 'Tab' || staysInside) return
    // The browser would go on to its own bar.
    event.preventDefault()
    controls.at(event.shiftKey ? -1 : 0)?.focus()
  })
}
