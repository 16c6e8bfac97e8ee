import DOMPurify from 'dompurify'
import renderMathInElement from 'katex/contrib/auto-render'
import { html } from 'lit-html'
import { unsafeHTML } from 'lit-html/directives/unsafe-html.js'
import './formulas.css'

/** Formulas come as MathML, which browsers draw themselves, or in the notation of TeX. */
const delimiters = [
  { left: '$$', right: '$$', display: true },
  { left: '\\[', right: '\\]', display: true },
  { left: '\\(', right: '\\)', display: false },
]

const options = {
  // Style sheets, forms and the names of elements would reach beyond the answer.
  FORBID_TAGS: ['style', 'form'],
  FORBID_ATTR: ['class', 'id', 'name'],
  // The source of a formula, which stands beside the formula.
  ADD_FORBID_CONTENTS: ['annotation'],
}

/** Draws what a student has written, with its styles, pictures and formulas, and with nothing in it that runs. */
export function withFormulas(answer: string) {
  const content = new DOMParser().parseFromString(DOMPurify.sanitize(answer, options), 'text/html').body
  renderMathInElement(content, { delimiters, output: 'mathml', throwOnError: false })
  // In its own place, a link would put its page where the app is.
  for (const link of content.querySelectorAll('a')) link.setAttribute('target', '_blank')
  return html`<div class="with-formulas">${unsafeHTML(content.innerHTML)}</div>`
}
