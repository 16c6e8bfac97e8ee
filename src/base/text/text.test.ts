import { expect, test } from 'vitest'
import {
  ASCIIToString,
  appendZeroIfSingleDigit,
  convertToRoman,
  escapeApostrophes,
  htmlEncode,
  isTextBoxEmpty,
  presentAsRank,
  restoreApostrophes,
  StringToASCII,
  unescapeText,
} from './text'

test('a text comes back from the database as it was', () => {
  const text = `Parents' evening & "tea" <for all>, it's free`
  expect(StringToASCII(text)).toBe('Parents&#39; evening & "tea" <for all>, it&#39;s free')
  expect(ASCIIToString(StringToASCII(text))).toBe(text)
})

test.each([
  ["f''(x) and f'''(x)", "f''(x) and f'''(x)"],
  ["''''", "''''"],
  ['f&#39;&#39;(x)', "f''(x)"],
  ["f&amp;#39;&amp;#39;(x), f&rsquo;'(x)", "f''(x), f''(x)"],
])('the apostrophes of %j come back as %j', (text, restored) => {
  expect(ASCIIToString(StringToASCII(text))).toBe(restored)
  expect(ASCIIToString(StringToASCII(StringToASCII(text)))).toBe(restored)
  expect(unescapeText(text)).toBe(restored)
})

test.each(["f''(x), it's f'''", 'a &amp; b <c>'])('%j is sent as it was typed', text => {
  expect(restoreApostrophes(StringToASCII(text))).toBe(text)
  // Rows of earlier versions hold each apostrophe as one reference, or as it is.
  expect(restoreApostrophes(escapeApostrophes(text))).toBe(text)
  expect(restoreApostrophes(text)).toBe(text)
})

test.each([
  ['&amp;#39;', "'"],
  ['&rsquo;&lsquo;x', "'x"],
  ["''''", "''"],
  ['&lt;b&gt;', '<b>'],
  [null, ''],
])('%j is read as %j', (stored, text) => {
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

test.each([
  [4, 'IV'],
  ['9', 'IX'],
  [10, 'X'],
  [0, 'X'],
  ['ten', 'X'],
])('%j is %s in Roman numerals', (value, numeral) => {
  expect(convertToRoman(value)).toBe(numeral)
})
