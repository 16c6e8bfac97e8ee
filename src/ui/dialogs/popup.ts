import { html, type TemplateResult } from 'lit-html'
import { openModal } from './modal'
import './popup.css'

interface Popup<Answer extends string> {
  title: string
  content: TemplateResult
  /** Button labels by answer. The last one is the primary button. */
  choices: Record<Answer, string>
}

/** Shows a modal dialog and resolves with the answer of the chosen button. */
export function popup<Answer extends string>({ title, content, choices }: Popup<Answer>): Promise<Answer> {
  const answers = Object.keys(choices) as Answer[]
  return new Promise(resolve => {
    const choose = (answer: Answer) => {
      // Gives the focus back to the control that had it.
      dialog.close()
      dialog.remove()
      resolve(answer)
    }
    const button = (answer: Answer) =>
      html`<button class=${answer === answers.at(-1) ? 'main' : ''} @click=${() => choose(answer)}>${choices[answer]}</button>`
    const dialog = openModal('popup', html`<h2>${title}</h2>${content}<footer>${answers.map(button)}</footer>`)
  })
}
