import { html } from 'lit-html'
import { withFormulas } from '../markup/formulas'
import './lessonMarkup.css'

/** Draws the school's markup, sanitised, with its lists, tables, pictures and formulas. */
export const lessonMarkup = (markup: string) => html`<div class="lesson-markup">${withFormulas(markup)}</div>`
