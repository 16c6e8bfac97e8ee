import DOMPurify from 'dompurify'
import { html } from 'lit-html'
import { unsafeHTML } from 'lit-html/directives/unsafe-html.js'
import { until } from 'lit-html/directives/until.js'
import './formulas.css'

/** Formulas come as MathML, which browsers draw themselves, or in TeX: in a line of their own or, with round brackets, within the text. */
const TEX = /\$\$(.+?)\$\$|\\\[(.+?)\\\]|\\\((.+?)\\\)/s

const safeMarkup = {
  // Style sheets, forms and the names of elements would reach beyond the answer.
  FORBID_TAGS: ['style', 'form'],
  FORBID_ATTR: ['class', 'id', 'name'],
  // The source of a formula, which stands beside the formula.
  ADD_FORBID_CONTENTS: ['annotation'],
}

/** Draws what a student has written, with its styles, pictures and formulas, and with nothing in it that runs. */
export function withFormulas(answer: string) {
  const content = new DOMParser().parseFromString(DOMPurify.sanitize(answer, safeMarkup), 'text/html').body
  // In its own place, a link would put its page where the app is.
  for (const link of content.querySelectorAll('a')) link.setAttribute('target', '_blank')
  const drawn = () => unsafeHTML(content.innerHTML)
  const hasTeX = TEX.test(content.textContent)
  return html`<div class="with-formulas">${hasTeX ? until(drawTeX(content).then(drawn), drawn()) : drawn()}</div>`
}

/** Few answers need it, so the library comes with the first that does. */
async function drawTeX(content: HTMLElement): Promise<void> {
  const { default: temml } = await import('temml')
  const texts = document.createTreeWalker(content, NodeFilter.SHOW_TEXT)
  while (texts.nextNode()) {
    const text = texts.currentNode as Text
    const found = TEX.exec(text.data)
    if (!found) continue
    const [source, dollars, square, round] = found
    const place = text.splitText(found.index)
    place.splitText(source.length)
    const formula = document.createElement('span')
    temml.render(dollars ?? square ?? round ?? '', formula, { displayMode: !round })
    place.replaceWith(formula)
  }
}
