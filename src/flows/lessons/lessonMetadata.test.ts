/*
 * Checks how `readLessonMetadata` turns stored metadata text into stages and a duration. The
 * inputs range from proper XML through escaped markup to text that only the HTML fallback can
 * read. Most cases wrap one or more stages with `withStages` and compare only the fields they are
 * about.
 */
import { expect, test } from 'vitest'
import { StringToASCII } from '../../base/text/text'
import { readLessonMetadata } from './lessonMetadata'

const withStages = (stages: string) => `<metadata><noofhours/><resourcecategory>${stages}</resourcecategory></metadata>`
/**
 * Follows the stage under test. If faulty markup swallowed it, the expected E0015 record would be
 * missing.
 */
const LAST = '<E0015>End</E0015>'

// Decoding happens after parsing: `3 &amp;lt; 5` leaves the XML parser as `3 &lt; 5`, and `finish`
// makes it `3 < 5`.
test.each([
  ['an empty element', '<E0011/>', ''],
  ['an open paragraph', '<e0011>&lt;p&gt;Open</e0011>', '<p>Open'],
  ['a comparison sign', '<E0011>3 &amp;lt; 5</E0011>', '3 < 5'],
  ['no-break spaces', '<E0011>a&nbsp;b&amp;nbsp;c&amp;amp;nbsp;d</E0011>', 'a b c d'],
  ['a star and an apostrophe', '<E0011>~%!~ Tara&#39;s</E0011>', "* Tara's"],
  ['markup that is not escaped', '<E0011><b>Bold</b><![CDATA[<i>!</i>]]></E0011>', '<b>Bold</b><i>!</i>'],
  ['tags that it speaks of', '<E0011>&lt;p>Write &amp;lt;h1&amp;gt;Sale&lt;/p></E0011>', '<p>Write &lt;h1&gt;Sale</p>'],
  ['such tags beside elements', '<E0011><p>Write &lt;h1&gt;</p> or &lt;h2&gt;</E0011>', '<p>Write &lt;h1&gt;</p> or &lt;h2&gt;'],
  [
    'all of it escaped once more',
    '<E0011>&amp;lt;p&amp;gt;Not &amp;amp;lt;h1&amp;amp;gt;&amp;lt;/p&amp;gt;</E0011>',
    '<p>Not &lt;h1&gt;</p>',
  ],
  ['attributes in escaped apostrophes', '<E0011 duration=&#39;5&#39;/>', ''],
  ['a document that is no XML', '<E0011>a<br>b</E0011>', 'a<br>b'],
  ['a "<" before a letter', '<E0011>\\(0<x<1\\)</E0011>', '\\(0<x<1\\)'],
])('a stage with %s keeps its text and the stage after it', (_, stage, description) => {
  // The code is expected in upper case even for the `<e0011>` row and for rows read as HTML, whose
  // parser lower-cases element names.
  expect(readLessonMetadata(withStages(stage + LAST)).stages).toMatchObject([
    { code: 'E0011', description },
    { code: 'E0015', description: 'End' },
  ])
})

test.each([
  ['XML', `<E0011 questionsasked="f''(0)?">f''(x)<b>g''</b></E0011>`],
  ['XML with its markup escaped', '<E0011 questionsasked="f&amp;#39;&amp;#39;(0)?">f&amp;#39;&amp;#39;(x)&lt;b>g\'\'&lt;/b></E0011>'],
  ['XML with quoting apostrophes', `<E0011 duration='' questionsasked="f''(0)?">f''(x)<b>g''</b></E0011>`],
  ['HTML', `<E0011 duration='' questionsasked="f''(0)?">f''(x)<b>g''</b><br></E0011>`],
])('a document stored as %s keeps two apostrophes in a row', (_, stage) => {
  // `StringToASCII` puts the document in its stored form, where the apostrophes that quote
  // `duration=''` are encoded too and must be restored before the attribute can be parsed.
  const [read] = readLessonMetadata(StringToASCII(withStages(stage))).stages
  // The pattern is open at its end because the HTML row has a trailing `<br>`.
  expect(read).toMatchObject({ description: expect.stringMatching(/^f''\(x\)<b>g''<\/b>/), questions: "f''(0)?" })
})

test.each([
  [withStages(LAST), ''],
  ['<metadata><noofhours> 40 </noofhours></metadata>', '40'],
  [null, ''],
])('the duration of %s is "%s"', (text, duration) => expect(readLessonMetadata(text).duration).toBe(duration))

// A blank stage needs a duration that is present but only whitespace. With `duration=""` the first
// condition already fails, and "Group" is visible text.
test.each([
  ['<E0011 duration=" " questionsasked=" "> </E0011>', true],
  ['<E0011 duration=""/>', false],
  ['<E0011 duration=" " classsetting="Group"/>', false],
])('%s is blank: %s', (stage, isBlank) => expect(readLessonMetadata(withStages(stage)).stages).toMatchObject([{ isBlank }]))

// The reader asks for `questionsasked`, `CommonErrors` and `TeachwithExcellence`, so each name
// here differs in case from the one looked up.
test('attributes are found in any letter case, and decoded', () => {
  const stage = '<E0011 QuestionsAsked="&lt;ol&gt;" commonerrors="&lt;a href=&quot;x&quot;&gt;" TEACHWITHEXCELLENCE="Tip"/>'
  expect(readLessonMetadata(withStages(stage)).stages).toMatchObject([
    { questions: '<ol>', commonErrors: '<a href="x">', teachWithExcellence: 'Tip' },
  ])
})
