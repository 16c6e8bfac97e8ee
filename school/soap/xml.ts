import { type Element, parseXmlDocument } from 'slimdom'
import { Refusal } from '../Refusal'

/** A piece of XML whose values are escaped. */
export class Xml {
  constructor(readonly text: string) {}
}

type Value = string | number | Xml | readonly Xml[]

/** Template tag for XML: values are escaped, nested `xml` fragments are not. */
export const xml = (parts: TemplateStringsArray, ...values: readonly Value[]) =>
  new Xml(parts.reduce((text, part, index) => text + written(values[index - 1] ?? '') + part))

function written(value: Value): string {
  if (value instanceof Xml) return value.text
  return typeof value === 'object' ? value.map(piece => piece.text).join('') : escaped(String(value))
}

// A line break in an attribute would be read as a blank.
const references: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', '\n': '&#10;' }

const escaped = (text: string) => text.replace(/[&<>"\n]/g, character => references[character] ?? character)

/** Parses XML strictly, so that a bare "&" shows up as a bug in the app even if a platform would accept it. */
export function readXml(text: string, what: string): Element {
  const { documentElement, doctype } = parse(text, what)
  if (!documentElement || doctype) throw new Refusal(`${what} may not declare a document type`)
  return documentElement
}

function parse(text: string, what: string) {
  try {
    return parseXmlDocument(text)
  } catch (error) {
    // Logs only the position: the parser's message quotes the input, which may contain a password.
    const [position = 'somewhere'] = /line \d+, character \d+/.exec(String(error)) ?? []
    throw new Refusal(`${what} is no well-formed XML (${position})`)
  }
}
