import { escapeXml, NOT_XML, UnreadableXml } from '../../base/wire/xml'

// Declaration, comments and document type
const PROLOG = /^(?:\s|<\?(?:(?!\?>).)*\?>|<!--(?:(?!-->).)*-->|<!DOCTYPE[^>[]*(?:\[[^\]]*\]\s*)?>)*/s
const START_TAG = /^<([^\s>/!?]+)(?:"[^"]*"|'[^']*'|[^>"'])*>/

/** Inserts elements at the start of the root element without parsing the document, which may be many megabytes long. */
export function withElements(document: string, elements: Record<string, string>): string {
  const added = Object.entries(elements).map(([name, text]) => `<${name}>${escapeXml(text)}</${name}>`)
  const prolog = PROLOG.exec(document)?.[0] ?? ''
  const rest = document.slice(prolog.length)
  const [tag, root] = START_TAG.exec(rest) ?? []
  if (!tag) throw new UnreadableXml(NOT_XML)
  const [start, end] = tag.endsWith('/>') ? [`${tag.slice(0, -2)}>`, `</${root}>`] : [tag, '']
  return [prolog, start, ...added, end, rest.slice(tag.length)].join('')
}
