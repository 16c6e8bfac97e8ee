import { withAllowedReferences } from '../../base/wire/xml'

/** Elements that need no end tag, or lose it where a text is cut into pieces. */
const OPEN_ELEMENTS = new Set('audio br col dd div dt hr img li ol p span td th tr ul video wbr'.split(' '))

const END_TAG = /<\/([a-z][\w:.-]*)(?![\w:.-])[^<>]*>/gi

/** A "<" that opens no end tag, comment or declaration. If it may open a start tag, its name and attributes are captured. */
const BRACKET =
  /<(?!\/[a-z][^<>]*>|!--|!\[|!doctype|\?[a-z][^<>]*>)(?:(?=([a-z][\w:.-]*)(?=[\s/>])([^"'<>]*(?:(?:"[^"]*"|'[^']*')[^"'<>]*)*)>)|)/gi

/** The first attribute has a value, or any has a quoted one. In "a<b and c=2, so d>c", none has. */
const VALUE = /^\s+[a-z][\w:.-]*\s*=\s*[^\s=]|\s[a-z][\w:.-]*\s*=\s*["']/i

/**
 * Escapes each "<" that opens no tag, as in "a<b and b>c" or "List<int>". An HTML parser would take it for a tag and drop the
 * text behind it. Numeric references are mended too, since it would not join the halves of an emoji. All markup from outside
 * passes this before it is parsed as HTML, and the sanitiser after it.
 */
export function escapeTextBrackets(text: string): string {
  const markup = withAllowedReferences(text)
  const lastEndTags = new Map([...markup.matchAll(END_TAG)].map(({ 1: name = '', index }) => [name.toLowerCase(), index]))
  return markup.replace(BRACKET, (_, name: string | undefined, attributes: string, index: number) => {
    const isTag =
      name !== undefined && (attributes.endsWith('/') || VALUE.test(attributes) || isPlainTag(name.toLowerCase(), attributes, index))
    return isTag ? '<' : '&lt;'
  })

  /** A start tag without values. "b" and "p" are names of variables too, so nothing may stand behind them. */
  function isPlainTag(name: string, attributes: string, index: number): boolean {
    if (name.length === 1 && attributes.trim()) return false
    return OPEN_ELEMENTS.has(name) || (lastEndTags.get(name) ?? -1) > index
  }
}
