import { html } from 'lit-html'
import { formulaBlock } from '../markup/formulas'
import { withOwnNodes } from '../markup/ownNodes'
import { sanitise } from '../markup/sanitiser'
import './lessonMarkup.css'

/** Draws the school's markup, sanitised, with its lists, tables, pictures and formulas. */
export const lessonMarkup = (markup: string) => html`<div class="lesson-markup">${lessonBlock(markup, undefined)}</div>`

const lessonBlock = withOwnNodes((markup: string) => {
  const node = formulaBlock(sanitise(markup))
  // A wide table scrolls by itself, which a keyboard can do only if the table takes the focus.
  for (const table of node.querySelectorAll('table')) table.tabIndex = 0
  return { node }
})
