import type { QuestionDraft } from '../types/testQuestionTypes'
import type { Test } from '../types/testTypes'
import { blanks, essay, fraction, numberedQuestions, oneChoice, trueFalse, withHints } from './drafts'
import { nutritionInPlants } from './nutritionInPlants'

const test = (id: string, title: string, questions: readonly QuestionDraft[]): Test => ({
  id,
  title,
  minutes: 20,
  questions: numberedQuestions(id, questions),
})

/** Marks the document if any of it runs. */
const SCRIPTS = `<script>document.title = 'hacked'</script><img src="none.png" alt="" onerror="document.title = 'hacked'">`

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

/** Unusual and hostile content, apart from the chapters' tests. */
export const oddTests = [
  test('9900701', 'Imported from the old question bank', importedQuestions),
  test('9900702', 'Exit ticket', [trueFalse('Light travels in straight lines.', true)]),
  test('9900703', 'Revision (draft)', []),
]

/** For the benchmark of the review: 40 questions, of all types. */
export const longReviewTest = test('9900705', 'Half-yearly revision', [1, 2, 3, 4].flatMap(() => nutritionInPlants).slice(0, 40))

/** For the benchmark: 100 questions, 400 choices, 30 pictures. */
export const longTest = test(
  '9900704',
  'A hundred sums',
  Array.from({ length: 100 }, (_, index) => {
    const picture = index % 10 < 3 ? '<img src="MediaResources/chikki.png" alt="A chikki">' : ''
    const pieces = (index + 2) * 8
    return oneChoice(
      `<p>A chikki has 8 pieces. How many pieces have ${index + 2} chikkis?</p>${picture}`,
      `${pieces - 8}`,
      `*${pieces}`,
      `${pieces + 2}`,
      `${pieces + 8}`,
    )
  }),
)
