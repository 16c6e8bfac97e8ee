import { html } from 'lit-html'
import { formulaBlock } from '../markup/formulas'
import { withOwnNodes } from '../markup/ownNodes'
import { sanitise } from '../markup/sanitiser'
import './lessonMarkup.css'

/** Draws the school's markup, sanitised, with its lists, tables, pictures and formulas. */
export const lessonMarkup = (markup: string) => html`<div class="lesson-markup">${lessonBlock(markup, undefined)}</div>`

const lessonBlock = withOwnNodes((markup: string) => ({ node: formulaBlock(sanitise(markup)) }))
