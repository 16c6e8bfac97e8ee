/*
 * Collects tests that are hard to show, import or export: markup with scripts, escaped tags,
 * encoded file names, formulas from other editors, a test without questions and two very long
 * ones. The drafts are built first, and the helper test then numbers them under the id of their
 * test. The long review test repeats the plant questions by reference, which works because
 * numbering makes a new object for each place in the list. The hundred sums are computed from
 * their index, so they come out the same on each run.
 */
import type { QuestionDraft } from '../types/testQuestionTypes'
import type { Test } from '../types/testTypes'
import { blanks, essay, fraction, match, numberedQuestions, oneChoice, oneOf, sequence, trueFalse, withHints } from './drafts'
import { nutritionInPlants } from './nutritionInPlants'

/**
 * An empty list is allowed and gives a test with an empty `questions`, as in the revision draft.
 * The time is 20 minutes whatever the length.
 */
const test = (id: string, title: string, questions: readonly QuestionDraft[]): Test => ({
  id,
  title,
  minutes: 20,
  questions: numberedQuestions(id, questions),
})

/** Marks the document if any of it runs. */
const SCRIPTS = `<script>document.title = 'hacked'</script><img src="none.png" alt="" onerror="document.title = 'hacked'">`

/**
 * SCRIPTS stands in a question, a right option, a hint and a feedback, so each of these places is
 * tried. The star stays in front of the option's text, or it would not count. The blanks keep the
 * spaces around ' 5 dollars ' and are sensitive to case, so the key 'Na' differs from 'na'. "$5"
 * and "f''(x)" hold characters that have a special meaning in the replacement strings of
 * JavaScript, and "]]>" is what ends a CDATA section in XML.
 */
const importedQuestions = [
  withHints(oneChoice(`Which gas do plants give off by day?${SCRIPTS}`, `*Oxygen${SCRIPTS}`, 'Helium'), `We breathe it in.${SCRIPTS}`),
  oneChoice("Which&nbsp;is&nbsp;the&nbsp;second derivative, f''(x), in Lagrange's notation?", "f'(x)", "*f''(x)"),
  oneChoice(
    '<p>Which one shows a part of a plant?</p><img src="https://demo.school/pictures/banyan.png" alt="A banyan tree">',
    '*<matimage uri="MediaResources/stomata.png"></matimage>',
    `${fraction(5, 8)} of <matimage uri='MediaResources/chikki.png'></matimage>`,
    'What you hear <mataudio uri="MediaResources/statement.mp3"></mataudio> here',
    '&lt;matvideo uri="MediaResources/bubbles.mp4"&gt;&lt;/matvideo&gt;',
  ),
  {
    ...blanks('Five US dollars are written ___. The symbol of sodium is ___.', ['$5', ' 5 dollars '], 'Na'),
    isCaseSensitive: true,
    marks: 2.5,
    negativeMarks: -0.5,
  },
  essay('What does a computer keep in /var, and what does "]]>" end?', `A student's own words will do.${SCRIPTS}`),
  withHints(oneChoice('If a&lt;b and b&lt;c, which is true?', '*a&lt;c', 'c&lt;a', 'b<a and a>c'), 'Try it with numbers for a<b.'),
]

/**
 * The content goes in as markup, not as text, so callers pass whole MathML elements.
 */
const mathml = (content: string) => `<math xmlns="http://www.w3.org/1998/Math/MathML">${content}</math>`
/**
 * The name is not encoded here, so a name with special characters has to arrive encoded, as
 * ENCODED_NAME does. The size is in the style, in pixels, and not in attributes.
 */
const picture = (name: string, width: number, height: number) =>
  `<img src="MediaResources/${name}" alt="" style="height:${height}px; width:${width}px">`

/** Names the picture "chikki.png" by a longer one, encoded as in a web address. */
const ENCODED_NAME = `${encodeURIComponent('चित्र #1+2 & ')}chikki.png`

/** A circle in a student's answer, which brings its picture along. */
const DRAWING = `<img src="data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 4 3"><circle cx="2" cy="1.5" r="1.4"/></svg>',
)}" alt="" style="height:450px; width:600px">`

/** What editors for formulas, pictures and rich text write, and what a computer teacher asks. */
const fromEditors = [
  oneChoice(
    `<p>What is ${mathml('<msup><mfenced><mrow><mi>a</mi><mo>+</mo><mi>b</mi></mrow></mfenced><mn>2</mn></msup>')}?</p>${picture('photosynthesis.png', 600, 600)}`,
    `*${mathml('<mi>f</mi><mfenced><mi>x</mi></mfenced>')}`,
    mathml('<mfenced open="|" close="|"><mrow><mo>−</mo><mn>5</mn></mrow></mfenced>'),
    mathml('<mfenced><mn>2</mn><mn>3</mn></mfenced>'),
    '<m:math xmlns:m="http://www.w3.org/1998/Math/MathML"><m:mfrac><m:mn>1</m:mn><m:mn>2</m:mn></m:mfrac></m:math>',
  ),
  oneChoice('<p>Which tag ends a line, and not &lt;b&gt;?</p>', '*&lt;br&gt;', '&lt;hr&gt;', '&lt;img&gt;', '<p>&lt;/p&gt;</p>'),
  blanks('A cook needs ___. Water is ___.', 'salt &amp; pepper', 'H<sub>2</sub>O'),
  match(
    'Match each word with its picture.',
    ['Sweet', picture('chikki.png', 300, 225)],
    ['Plant', picture('plant.png', 480, 480)],
    ['Leaf', picture(ENCODED_NAME, 300, 225)],
    ['Air', 'CO<sub>2</sub>'],
  ),
  sequence('Put the pictures in order.', picture('chikki.png', 300, 225), picture('plant.png', 480, 480), 'The end'),
  {
    kind: 'listsOnPicture',
    text: 'What does the leaf take in?',
    marks: 1,
    picture: { path: 'MediaResources/photosynthesis.png', width: 340, height: 340 },
    zones: [
      { x: 2, y: 40, ...oneOf('*CO<sub>2</sub>', 'Sugar &amp; starch') },
      { x: 58, y: 82, ...oneOf('CO<sub>2</sub>', '*Sugar &amp; starch') },
    ],
  },
  {
    kind: 'labelsOnPicture',
    text: 'Label the plant.',
    marks: 1,
    picture: { path: 'MediaResources/plant.png', width: 480, height: 480 },
    zones: [
      { x: 70, y: 10, label: picture('chikki.png', 300, 225) },
      { x: 70, y: 60, label: 'Salt &amp; H<sub>2</sub>O' },
    ],
  },
  essay('How do you write the word "Sale" in bold?', 'With <b>b</b>.', [
    'I write &lt;b&gt;Sale&lt;/b&gt; &lt;br&gt;.',
    `<p>I write &lt;b&gt;Sale&lt;/b&gt; &lt;br&gt;. And ${mathml('<mi>f</mi><mfenced><mi>x</mi></mfenced>')}</p>${DRAWING}`,
  ]),
] satisfies QuestionDraft[]

/** Unusual and hostile content, apart from the chapters' tests. */
export const oddTests = [
  test('9900701', 'Imported from the old question bank', importedQuestions),
  test('9900702', 'Exit ticket', [trueFalse('Light travels in straight lines.', true)]),
  test('9900703', 'Revision (draft)', []),
  test('9900706', 'Written in other editors', fromEditors),
]

/** For the benchmark of the review: 40 questions, of all types. */
export const longReviewTest = test('9900705', 'Half-yearly revision', [1, 2, 3, 4].flatMap(() => nutritionInPlants).slice(0, 40))

/** For the benchmark: 100 questions, 400 choices, 30 pictures. */
export const longTest = test(
  '9900704',
  'A hundred sums',
  Array.from({ length: 100 }, (_, index) => {
    // The last digit of the index decides: 0, 1 and 2 get a picture, which makes 30 in 100
    // questions. Inside this callback the name hides the helper picture above.
    const picture = index % 10 < 3 ? '<img src="MediaResources/chikki.png" alt="A chikki">' : ''
    // Starts at two chikkis, so the plural in the question fits: index 0 gives 16 pieces, index 99
    // gives 808.
    const pieces = (index + 2) * 8
    // The four options differ for each index and the second is right: for 16 pieces they are 8,
    // 16, 18 and 24.
    return oneChoice(
      `<p>A chikki has 8 pieces. How many pieces have ${index + 2} chikkis?</p>${picture}`,
      `${pieces - 8}`,
      `*${pieces}`,
      `${pieces + 2}`,
      `${pieces + 8}`,
    )
  }),
)
