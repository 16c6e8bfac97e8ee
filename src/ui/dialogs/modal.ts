import { render, type TemplateResult } from 'lit-html'

/** Lays content over the whole page. Nobody can close it but the app itself: whatever waits for it would wait for ever. */
export function openModal(className: string, content: TemplateResult): HTMLDialogElement {
  const dialog = document.createElement('dialog')
  dialog.className = className
  dialog.setAttribute('closedby', 'none')
  // For browsers that do not know the attribute. The others let a second Escape pass.
  dialog.addEventListener('cancel', event => event.preventDefault())
  render(content, dialog)
  document.body.append(dialog)
  dialog.showModal()
  return dialog
}
