/*
 * Draws simple markup by parsing it into a document of its own and rebuilding the permitted
 * elements as lit-html templates. Attributes are not copied, and text is passed on as a value, so
 * it cannot become markup again.
 */
import { html, type TemplateResult } from 'lit-html'
import { escapeTextBrackets } from './textBrackets'

type Drawn = string | TemplateResult | readonly Drawn[]

/** Renders HTML keeping only line breaks, paragraphs, bold and italics. Other elements are reduced to their text. */
export const plainMarkup = (text: string): Drawn => childrenOf(new DOMParser().parseFromString(escapeTextBrackets(text), 'text/html').body)

const childrenOf = (parent: Node): Drawn => [...parent.childNodes].map(drawn)

function drawn(node: Node): Drawn {
  switch (node.nodeName) {
    case '#text':
      return node.textContent ?? ''
    case 'BR':
      return html`<br />`
    case 'B':
    case 'STRONG':
      return html`<strong>${childrenOf(node)}</strong>`
    case 'I':
    case 'EM':
      return html`<em>${childrenOf(node)}</em>`
    case 'P':
    case 'DIV':
    case 'LI':
      return html`<p>${childrenOf(node)}</p>`
    // Their code is a text node as well, which the default branch would show.
    case 'SCRIPT':
    case 'STYLE':
      return ''
    default:
      return childrenOf(node)
  }
}
