/*
 * Checks how texts change between platform, database and screen: apostrophes are encoded for
 * storage, character references are resolved, and those that belong to tags or JSON syntax survive
 * `decodeText`. Tables feed pairs of input and expected output to one assertion. The last cases
 * cover HTML encoding, blank fields and numbers shown as text.
 */
import { expect, test } from 'vitest'
import {
  ASCIIToString,
  appendZeroIfSingleDigit,
  convertToRoman,
  decodeText,
  htmlEncode,
  isTextBoxEmpty,
  parseJsonTexts,
  presentAsRank,
  restoreApostrophes,
  StringToASCII,
} from './text'

test.each([`Parents' evening & "tea" <for all>, it's free`, "f''(x) and f'''(x)", 'R&D, a<b && b>c, 100 % &c.'])(
  '%j comes back from the database as it was',
  text => {
    expect(StringToASCII(text)).toBe(text.replaceAll("'", '&#39;'))
    // The encoded form holds no apostrophe, so a second encoding changes nothing and one decoding
    // is enough.
    expect(ASCIIToString(StringToASCII(StringToASCII(text)))).toBe(text)
    expect(restoreApostrophes(StringToASCII(text))).toBe(text)
  },
)

// The two numbers of the emoji are surrogate halves, resolved one by one and joined in the result.
// A name without its semicolon, as in a query string, is no reference, and an unknown name stays
// as it was.
test.each([
  ['&ldquo;Heat&rdquo; &ndash; &quot;A&quot; 20&#176;', `“Heat” – "A" 20°`],
  ['5 &lt; 6 &amp; 7&nbsp;&gt; 6, caf&eacute; &alpha;&Omega; &hearts;', '5 < 6 & 7 > 6, café αΩ ♥'],
  ['&apos;a&apos; &rsquo;b&#8217; &#x27;c&#x27;', "'a' 'b’ 'c'"],
  ['R&amp;amp;D &amp;#39;27', "R&D '27"],
  ['&#55357;&#56832;', '😀'],
  ['5&#150;10 minutes, &#x93;Heat&#X94; &amp;#145;', '5–10 minutes, “Heat” ‘'],
  ['?a=1&copy=2&unknown; AT&T;', '?a=1&copy=2&unknown; AT&T;'],
  ['a<b &ndash; c', 'a<b – c'],
])('the text %j arrives as %j', (sent, text) => {
  expect(decodeText(sent)).toBe(text)
  expect(ASCIIToString(sent)).toBe(text)
})

// Resolving a quotation mark here would end the attribute or the JSON string too early.
test.each(['<b title="&quot;A&quot;">&lt;br&gt; R&amp;D</b>', '{"text":"&quot;A&quot;"}', '[{"text":"&quot;A&quot;"}]'])(
  'the references of %j belong to its syntax',
  text => expect(decodeText(text)).toBe(text),
)

// The parser turns the Unicode escapes into apostrophes, which the callback then encodes; the
// number and null pass through.
test('JSON is parsed before its texts are decoded', () => {
  const json = String.raw`{"a":["f\u0027\u0027(x) &quot;A&quot;",1,null]}`
  expect(parseJsonTexts(json, StringToASCII)).toEqual({ a: ['f&#39;&#39;(x) "A"', 1, null] })
})

test.each([
  ['f&#39;&amp;lsquo;&#39;(x)', "f''(x)"],
  ['&amp;#39;&amp;lsquo;&amp;#39;', "''"],
  ['<p title="&quot;">&lt;b&gt;it&#39;s&lt;/b&gt; &quot;</p>', `<p title="&quot;"><b>it's</b> "</p>`],
  [null, ''],
])('%j, as earlier versions stored it, is read as %j', (stored, text) => {
  expect(ASCIIToString(stored)).toBe(text)
})

test('markup in a question is shown, not run', () => {
  expect(htmlEncode(`<b a="1">5\u00a0&amp; 6's`)).toBe(`&lt;b a="1"&gt;5&nbsp;&amp;amp; 6's`)
})

test('a field with nothing but blanks is empty', () => {
  expect(isTextBoxEmpty(' \n\t')).toBe(true)
  expect(isTextBoxEmpty(' 0 ')).toBe(false)
})

test.each([
  [0, '00'],
  ['5', '05'],
  [10, '10'],
])('%j is shown as %s', (value, text) => {
  expect(appendZeroIfSingleDigit(value)).toBe(text)
})

test.each([
  ['1', '1st'],
  ['02', '02nd'],
  [13, '13th'],
  [21, '21st'],
  [111, '111th'],
  [122, '122nd'],
])('rank %j is %s', (value, rank) => {
  expect(presentAsRank(value)).toBe(rank)
})

// 0, 10 and "ten" lead to the indexes -1, 9 and NaN, which hold no numeral, so "X" is the
// fallback.
test.each([
  [4, 'IV'],
  ['9', 'IX'],
  [10, 'X'],
  [0, 'X'],
  ['ten', 'X'],
])('%j is %s in Roman numerals', (value, numeral) => {
  expect(convertToRoman(value)).toBe(numeral)
})
