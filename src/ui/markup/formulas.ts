import DOMPurify from 'dompurify'
import { html } from 'lit-html'
import { unsafeHTML } from 'lit-html/directives/unsafe-html.js'
import { until } from 'lit-html/directives/until.js'
import './formulas.css'

/** Matches TeX formulas: `$$…$$` and `\[…\]` as blocks, `\(…\)` inline. MathML needs no conversion. */
const TEX = /\$\$(.+?)\$\$|\\\[(.+?)\\\]|\\\((.+?)\\\)/s

const safeMarkup = {
  // Style sheets, forms, classes and ids could affect the page outside the answer.
  FORBID_TAGS: ['style', 'form'],
  FORBID_ATTR: ['class', 'id', 'name'],
  // Drops a formula's source text, which MathML carries next to the formula.
  ADD_FORBID_CONTENTS: ['annotation'],
}

/** Renders a student's HTML answer with its styles, images and formulas, sanitised so that nothing in it runs. */
export function withFormulas(answer: string) {
  const content = new DOMParser().parseFromString(DOMPurify.sanitize(answer, safeMarkup), 'text/html').body
  // Links open in a new tab; otherwise they would replace the app's page.
  for (const link of content.querySelectorAll('a')) link.setAttribute('target', '_blank')
  const drawn = () => unsafeHTML(content.innerHTML)
  const hasTeX = TEX.test(content.textContent)
  return html`<div class="with-formulas">${hasTeX ? until(drawTeX(content).then(drawn), drawn()) : drawn()}</div>`
}

/** Replaces TeX with MathML in place. The library is loaded lazily, since few answers need it. */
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
