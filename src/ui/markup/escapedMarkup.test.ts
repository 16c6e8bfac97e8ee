/*
 * Checks un-escaping by its visible result: each text goes through one of the three un-escaping
 * functions, is drawn as question markup, and the text content of the page is compared. Tags that
 * took effect are therefore missing from the expected text, and tags meant to be read appear in
 * it.
 */
import { render } from 'lit-html'
import { expect, test } from 'vitest'
import { element, freshMain } from '../../testing/testPage'
import { unescapeAnswer, unescapeMarkup, unescapeOption } from './escapedMarkup'
import { questionMarkup } from './questionMarkup'

const media = { addressOf: (path: string) => path, open: () => undefined }

function shown(markup: string): string {
  render(questionMarkup(markup, media), freshMain())
  return element('main').textContent
}

const asQuestion = (text: string) => shown(unescapeMarkup(text))
const asAnswer = (text: string) => shown(unescapeAnswer(text))
const asOption = (text: string) => shown(unescapeOption(text))

// In the first row one level of escaping goes: "&amp;lt;" becomes "&lt;", which the browser then
// shows as "<", and the sub tags become real. The same escaped b tag stays readable in an answer
// but would be formatting in a question, hence the separate readers.
test.each([
  ['a question that was escaped once more', asQuestion, 'CO&lt;sub&gt;2&lt;/sub&gt; &amp;amp; 5 &amp;lt; 6', 'CO2 & 5 < 6'],
  ['a question about tags', asQuestion, '<p>What is &lt;b&gt;x&lt;/b&gt;?</p>', 'What is <b>x</b>?'],
  ['an answer that was escaped once more', asAnswer, '&lt;p&gt;It is &lt;b&gt;bold&lt;/b&gt;.&lt;/p&gt;', 'It is bold.'],
  ['an answer with its references escaped once more', asAnswer, 'Salt &amp;amp; 5 &amp;lt; 6', 'Salt & 5 < 6'],
  ['an answer about tags', asAnswer, '<p>I write &lt;b&gt;Sale&lt;/b&gt; &lt;br&gt;.</p>', 'I write <b>Sale</b> <br>.'],
  ['an answer about tags that has none', asAnswer, 'I write &lt;b&gt;Sale&lt;/b&gt; &lt;br&gt;.', 'I write <b>Sale</b> <br>.'],
  ['an answer that is a tag', asAnswer, '&lt;b&gt;Sale&lt;/b&gt;', '<b>Sale</b>'],
  ['the option br', asOption, '&lt;br&gt;', '<br>'],
  ['the option hr', asOption, '<hr/>', '<hr/>'],
  ['the option img', asOption, '&lt;img&gt;', '<img>'],
  ['an option that is a film', asOption, '&lt;matvideo src=&quot;a.mp4&quot;/&gt;', 'Click to Play'],
])('%s reads as it was meant', (_, read, text, expected) => {
  expect(read(text)).toBe(expected)
})

test('what was un-escaped does not run', async () => {
  for (const read of [asQuestion, asAnswer, asOption])
    read('&lt;img src=x onerror=&quot;hacked = true&quot;&gt;&lt;script&gt;hacked = true&lt;/script&gt;')
  // An image reports its failed loading only later, so a handler that had survived would set
  // `hacked` after the drawing. Checking at once would miss it.
  await new Promise(resolve => setTimeout(resolve, 20))
  expect(window).not.toHaveProperty('hacked')
})
