import { html, render } from 'lit-html'
import './dialogs.css'

interface Question {
  title: string
  message: string
  /** From the cautious choice to the one that goes on. */
  buttons: readonly string[]
}

/** Answers with the number of the chosen button, from 1; 0 when the dialog was dismissed. */
export function showDialog({ title, message, buttons }: Question): Promise<number> {
  const dialog = document.createElement('dialog')
  const choose = (choice: number) => dialog.close(String(choice))
  render(
    html`
      <h2>${title}</h2>
      <p>${message}</p>
      <footer>
        ${buttons.map(
          (label, index) =>
            html`<button class=${index === buttons.length - 1 ? 'main' : ''} @click=${() => choose(index + 1)}>${label}</button>`,
        )}
      </footer>
    `,
    dialog,
  )
  document.body.append(dialog)
  dialog.showModal()
  return new Promise(resolve =>
    dialog.addEventListener('close', () => {
      dialog.remove()
      resolve(Number(dialog.returnValue))
    }),
  )
}
