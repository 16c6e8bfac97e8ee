import { html, type TemplateResult } from 'lit-html'

export interface Notice {
  picture?: TemplateResult
  title: string
  text?: string
  /** Button handlers by label. The first one is the primary button. */
  actions?: Record<string, () => unknown>
}

/** A full-page message with optional buttons. */
export const notice = ({ picture, title, ...more }: Notice) =>
  html`<section class="notice">${picture}<h1>${title}</h1>${textAndButtons(more)}</section>`

/** The placeholder for an empty list. */
export const emptyState = ({ picture, title, ...more }: Notice) =>
  html`<section class="empty-state">${picture}<h2>${title}</h2>${textAndButtons(more)}</section>`

const textAndButtons = ({ text, actions = {} }: Pick<Notice, 'text' | 'actions'>) => html`
  ${text && html`<p>${text}</p>`}
  ${Object.entries(actions).map(([label, go], index) => html`<button class=${index === 0 ? 'main' : ''} @click=${go}>${label}</button>`)}`
