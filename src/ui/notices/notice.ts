import { html, type TemplateResult } from 'lit-html'

export interface Notice {
  picture?: TemplateResult
  title: string
  text?: string
  /** What the teacher can do now, from the likeliest on: the labels of the buttons, and what they do. */
  actions?: Record<string, () => unknown>
}

/** A page that has only one thing to say. */
export const notice = ({ picture, title, ...more }: Notice) =>
  html`<section class="notice">${picture}<h1>${title}</h1>${textAndButtons(more)}</section>`

/** Stands on a page where there is nothing to list. */
export const emptyState = ({ picture, title, ...more }: Notice) =>
  html`<section class="empty-state">${picture}<h2>${title}</h2>${textAndButtons(more)}</section>`

const textAndButtons = ({ text, actions = {} }: Pick<Notice, 'text' | 'actions'>) => html`
  ${text && html`<p>${text}</p>`}
  ${Object.entries(actions).map(([label, go], index) => html`<button class=${index === 0 ? 'main' : ''} @click=${go}>${label}</button>`)}`
