import { sanitise } from './sanitiser'

/** The text of markup for an option of a list. Fractions, powers and roots are spelt out, or a half would read "12". */
export const oneLineText = (markup: string) => textOf(sanitise(markup)).replace(/\s+/g, ' ').trim()

function textOf(node: Node): string {
  if (node instanceof Text) return node.data
  const operands = () => (node instanceof Element ? [...node.children].map(child => grouped(textOf(child))) : [])
  const content = () => [...node.childNodes].map(textOf).join('')
  switch (node.nodeName.toLowerCase()) {
    case 'mfrac':
      return operands().join('/')
    case 'msup':
      return operands().join('^')
    case 'sup':
      return `^${grouped(content())}`
    case 'msqrt':
      return `√${grouped(content())}`
    case 'br':
      return ' '
    case 'p':
    case 'div':
    case 'li':
    case 'td':
    case 'th':
      return ` ${content()} `
    default:
      return content()
  }
}

const grouped = (text: string) => (/^(?:[\p{L}\d.]*|\([^()]*\))$/u.test(text.trim()) ? text.trim() : `(${text.trim()})`)
