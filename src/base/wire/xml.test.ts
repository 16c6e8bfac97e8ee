/*
 * Checks writing and reading XML together: what the template escapes must come back unchanged, and
 * damaged text must be mended or refused. Reading tries the text as it stands and repairs it if
 * that fails, or at once if it holds a windows-1252 reference.
 */
import { expect, test } from 'vitest'
import { attributeOf, elementsOf, markupAttributeOf, readXml, textOf, UnreadableXml, xml } from './xml'

// The tab and the line break are written as references, because a parser would turn them into
// spaces in the attribute.
test('what a teacher types reaches the reader unchanged and never becomes markup', () => {
  const typed = `"Tom" & <b>Jerry</b>'s ]]> 5 > 3\n\tand a new line`
  const written = xml`<remark by="${typed}">${typed}</remark>`
  expect(written.text).not.toContain(']]>')
  const remark = readXml(written.text).documentElement
  expect([remark.textContent, remark.getAttribute('by'), remark.childElementCount]).toEqual([typed, typed, 0])
})

test('a character that XML forbids does not spoil the document', () => {
  expect(readXml(xml`<remark>${'pasted\u000b from elsewhere'}</remark>`.text).documentElement.textContent).toBe('pasted from elsewhere')
})

test('pieces nest', () => {
  const names = ['Asha', 'R&D'].map(name => xml`<name>${name}</name>`)
  expect(xml`<names count="${names.length}">${names}</names>`.text).toBe('<names count="2"><name>Asha</name><name>R&amp;D</name></names>')
})

// XML does not define &nbsp;, so its ampersand is escaped and the reference survives as literal
// text.
test.each([
  ['a bare ampersand', '<a>Arts & Crafts</a>', 'Arts & Crafts'],
  ['a bare ampersand beside a written one', '<a>A & B &amp; C</a>', 'A & B & C'],
  ['a reference that only HTML knows', '<a>1&nbsp;000</a>', '1&nbsp;000'],
  ['a reference in capitals', '<a>A &AMP; B</a>', 'A &AMP; B'],
])('reads %s', (_, text, content) => {
  expect(readXml(text).documentElement.textContent).toBe(content)
})

// These still fail after the repair, which mends characters and ampersands but no tags.
test.each(['', 'Sign in to use this network', '<html><br></html>', '<a>'])('refuses %j', text => {
  expect(() => readXml(text)).toThrow(UnreadableXml)
})

// The exact spelling is tried first; StatusCode finds statusCode only through the fallback.
test('finds elements and attributes by name, with any prefix and in any letter case', () => {
  const reply = readXml(
    '<s:Body xmlns:s="urn:s"><Topic TopicID="7">Light</Topic><Topic>Sound</Topic><s:statusCode>S001</s:statusCode></s:Body>',
  )
  expect(textOf(reply, 'StatusCode')).toBe('S001')
  expect(textOf(reply, 'Topic')).toBe('LightSound')
  expect(elementsOf(reply, 'Topic').map(topic => attributeOf(topic, 'TopicId'))).toEqual(['7', ''])
})

// If the comment were not skipped, its "<![CDATA[" would open a section that runs to the first
// "]]>", and the ampersand in "R & D" would stay bare.
test('mending a bare ampersand leaves CDATA as it is', () => {
  const document = readXml('<q><!-- <![CDATA[ --><t>R & D</t><c><![CDATA[a & b\n&times;]]></c><t> & more</t></q>')
  expect([textOf(document, 't'), textOf(document, 'c')]).toEqual(['R & D & more', 'a & b\n&times;'])
})

// 55357 and 56832 are the two halves of one character and must be joined before forbidden
// characters are dropped, or both would be lost.
test.each([
  ['a control character', 'one\u000btwo', 'onetwo'],
  ['a reference to one', '&#xB;two &#11;&amp;', 'two &'],
  ['an emoji as two references', '&#55357;&#56832; &#xD83D;&#xDE00;', '😀 😀'],
  ['references of an old office document', '5&#150;10 &#x93;', '5–10 “'],
  ['half an emoji', 'a&#55357;b \ud83d c&#xFFFF;\uffff', 'ab  c'],
  ['an emoji beside a control character', '😀\u0001 हिन्दी', '😀 हिन्दी'],
])('keeps the rest of a text with %s', (_, written, text) => {
  // In the CDATA section the reference is plain text and stays, while the raw control character
  // goes.
  const document = readXml(`<a b="${written}"><c>${written}</c><d><![CDATA[&#xB;\u000b]]></d></a>`)
  expect([attributeOf(document.documentElement, 'b'), textOf(document, 'c'), textOf(document, 'd')]).toEqual([text, text, '&#xB;'])
})

test('an attribute is read as a text, or as the markup that it holds', () => {
  // The parser resolves one layer, &amp;ldquo; to &ldquo;, and attributeOf resolves the second.
  const { documentElement } = readXml('<a b="&amp;ldquo;Heat&amp;rdquo; &amp;lt;br&amp;gt;"/>')
  expect([attributeOf(documentElement, 'b'), markupAttributeOf(documentElement, 'b')]).toEqual([
    '“Heat” <br>',
    '&ldquo;Heat&rdquo; &lt;br&gt;',
  ])
})
