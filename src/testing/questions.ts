/*
 * Builds question objects from short descriptions, so that a sample states only what sets it
 * apart. The builder lays each choice over shared defaults and the extra fields over the question.
 * The samples are built once, when the module loads, and all have id 7, so a test that changes one
 * changes it for later users of the module.
 */
import type { Choice, Question } from '../ui/questions/question'

/**
 * Marks and orders are strings here, so samples give them as strings too.
 */
const emptyChoice = { text: '', marks: '0', negativeMarks: '', questionMarks: '0', answerOrder: '0', correctChoiceIdent: ' ', feedback: '' }

/** A question whose choices have the ids 101, 102 … and the keys "1", "2" … unless they bring their own. */
export const question = (type: number, choices: Partial<Choice>[], more: Partial<Question> = {}): Question => ({
  id: 7,
  type,
  text: 'Which?',
  maxChoices: 1,
  choices: choices.map((choice, index) => ({ ...emptyChoice, id: 101 + index, key: String(index + 1), ...choice })),
  ...more,
})

/**
 * Both picture questions share this object and have two choices, as many as there are zones. One x
 * is negative.
 */
const picture = {
  path: 'plant.png',
  width: 800,
  height: 600,
  zones: [
    { ident: 'top', x: 50, y: 10 },
    { ident: 'bottom', x: -3, y: 60 },
  ],
}

/**
 * Lower-cases the whole text for the ident, markup included: "Bud" gets "bud".
 */
const listOf = (...texts: string[]) => JSON.stringify(texts.map(text => ({ ident: text.toLowerCase(), text })))

/**
 * In `match`, Root and Stem both name key A (Water), and Leaf names B (Food). In `sequence`,
 * `(index + 1) % 3` gives the idents 1, 2 and 0.
 */
export const sampleQuestions = {
  oneChoice: question(11, [{ text: 'Half', marks: '2', negativeMarks: '-1' }, { text: 'Third', negativeMarks: '-1' }, { text: 'Fifth' }]),
  trueFalse: question(23, [
    { key: 'F', text: 'False' },
    { key: 'T', text: 'True', marks: '1' },
  ]),
  manyChoices: question(
    12,
    [
      { text: 'Light', marks: '0.1' },
      { text: 'Salt', negativeMarks: '-0.5' },
      { text: 'Water', marks: '0.2' },
      { text: 'Air', marks: '0.1' },
    ],
    { maxChoices: 2 },
  ),
  blanks: question(20, [{ key: 'g_1//g_2', text: 'Paris || paris city//US$', marks: '1//1.5', negativeMarks: '0//-0.5' }], {
    text: 'The&nbsp;city&nbsp;is StringDashline_6, the money StringDashline_3.',
  }),
  match: question(61, [
    { key: 'B', text: 'Food', answerOrder: '2' },
    { key: 'g_1', text: 'Root', answerOrder: '-1', correctChoiceIdent: 'A', marks: '1' },
    { key: 'g_2', text: 'Stem', answerOrder: '-1', correctChoiceIdent: 'A', marks: '1' },
    { key: 'g_3', text: 'Leaf', answerOrder: '-1', correctChoiceIdent: 'B', marks: '1', negativeMarks: '-0.25' },
    { key: 'A', text: '<b>Water</b>', answerOrder: '1' },
  ]),
  sequence: question(
    180,
    ['Flower', 'The "fruit"', 'Seed'].map((text, index) => ({
      text,
      correctChoiceIdent: String((index + 1) % 3),
      questionMarks: '2.5',
      negativeMarks: '-0.5',
    })),
  ),
  listsOnPicture: question(
    21,
    [
      { text: listOf('Flower', 'Bud'), marks: '1' },
      { text: listOf('Root', '<i>Stem</i> &amp; leaf, CO<sub>2</sub>'), marks: '2' },
    ],
    { picture },
  ),
  labelsOnPicture: question(
    217,
    [
      { text: 'Flower', marks: '1' },
      { text: 'Root', marks: '1' },
    ],
    { picture },
  ),
  written: question(10, [{ feedback: 'Mention <b>light</b>.' }], { essayMark: '5', wordLimit: '150' }),
}
