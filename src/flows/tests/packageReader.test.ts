/*
 * Checks how the elements of a package become stored columns, and that stored markup reads back as
 * intended. Small XML texts are parsed, passed through the column readers with `/x/` as the
 * package's folder, and compared either as stored or after they have been restored.
 */
import { expect, test } from 'vitest'
import { restoreApostrophes } from '../../base/text/text'
import { readXml } from '../../base/wire/xml'
import { choiceColumns, questionColumns } from './packageReader'
import { restoreEscaped } from './storedMarkup'

const element = (text: string) => readXml(text).documentElement
const question = (attributes: string, content = '') => questionColumns(element(`<Question ${attributes}>${content}</Question>`), '/x/')
const choice = (markup: string) => choiceColumns(element(`<QuestionChoice><![CDATA[${markup}]]></QuestionChoice>`), '/x/')

const MATH = '<math xmlns="http://www.w3.org/1998/Math/MathML"></math>'

// The markup stands in CDATA, so `&lt;` reaches the column readers as four characters and not as a
// tag. Each row runs through a question and a choice, since the two unescape their text with
// different functions.
test.each([
  ['a relative picture', '<img src="MediaResources/1/a.png">', '<img src="/x/MediaResources/1/a.png">'],
  ['a web picture', '<img src="https://a.test/a.png">', '<img src="https://a.test/a.png">'],
  ['matimage beside a namespace', `${MATH}<matimage uri='a.png'></matimage>`, `${MATH}<img src='/x/a.png'></img>`],
  ['an escaped tag', '&lt;mataudio uri=&quot;a.mp3&quot;&gt;', '<mataudio src="/x/a.mp3">'],
  ['escaped tags between real ones', '<p>Is &lt;b&gt;a&lt;/b&gt; bold?</p>', '<p>Is &lt;b&gt;a&lt;/b&gt; bold?</p>'],
  ['a tag that shows nothing', '&lt;br&gt;', '&lt;br&gt;'],
  ['smart apostrophes', 'f&rsquo;&rsquo;(x)', 'f&rsquo;&rsquo;(x)'],
  ['no-break spaces', 'a&nbsp;b&nbsp;c', 'a b c'],
  ['apostrophes', "f'(x), f''(x)", "f'(x), f''(x)"],
])('reads back %s from questions and choices', (_, markup, restored) => {
  expect(restoreEscaped(question('QuestionType="11"', `<![CDATA[${markup}]]>`).QuestionText)).toBe(restored)
  expect(restoreEscaped(choice(markup).ChoiceText)).toBe(restored)
})

test('stores texts escaped, and feedback with only its apostrophes encoded', () => {
  const { ChoiceText, Feedback } = choiceColumns(element(`<C feedback="&lt;b>It's f''&lt;/b>"><![CDATA[<b>It's</b>]]></C>`), '/x/')
  expect(ChoiceText).toBe('&lt;b&gt;It&#39;s&lt;/b&gt;')
  // Only the start is compared as stored. How the doubled apostrophe is encoded stays open, and
  // the next line checks that it comes back.
  expect(Feedback).toContain('<b>It&#39;s')
  expect(restoreApostrophes(Feedback)).toBe("<b>It's f''</b>")
})

// Only types marked by a teacher are split at the marker: `Why?StringBox_150` gives the text
// `Why?` and the limit `150`, and without a marker the limit is null. Type 11 keeps the marker as
// plain text and gets no marks.
test.each([
  ['203', 'Why?StringBox_150', { QuestionText: 'Why?', EssayWord: '150', EssayMark: '4' }],
  ['10', 'Why?', { QuestionText: 'Why?', EssayWord: null, EssayMark: '4' }],
  ['11', 'StringBox_1?', { QuestionText: 'StringBox_1?', EssayWord: null, EssayMark: null }],
])('type %s with the text "%s" gets its word limit and marks', (type, text, columns) => {
  expect(question(`QuestionType="${type}" MaximumMarks="4"`, text)).toMatchObject(columns)
})

// The replacement takes the first match only. In the web address that match is the address itself,
// so the `MediaResources` inside it gets no folder. A type without a picture stores an empty text.
test.each([
  ['217', 'MediaResources/1/a.png', '{"imageData":"/x/MediaResources/1/a.png"}'],
  ['21', 'https://a.test/MediaResources/a.png', '{"imageData":"https://a.test/MediaResources/a.png"}'],
  ['11', 'MediaResources/1/a.png', ''],
])('type %s with the picture %s', (type, path, stored) => {
  expect(question(`QuestionType="${type}" dragDropOptionText='{"imageData":"${path}"}'`).dragDropOptionText).toBe(stored)
})
