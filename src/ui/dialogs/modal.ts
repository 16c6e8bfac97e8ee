import { render, type TemplateResult } from 'lit-html'

/** Opens a modal dialog that only code can close, since callers wait for its result. */
export function openModal(className: string, content: TemplateResult): HTMLDialogElement {
  const dialog = document.createElement('dialog')
  dialog.className = className
  dialog.setAttribute('closedby', 'none')
  // Fallback for browsers without `closedby`. On its own it would not stop a second Escape.
  dialog.addEventListener('cancel', event => event.preventDefault())
  render(content, dialog)
  document.body.append(dialog)
  dialog.showModal()
  return dialog
}
