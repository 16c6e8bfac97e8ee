/*
 * Builds two quizzes on fractions as finished Test values. The short forms of ./drafts write each
 * question and mark the right options by a leading "*", and the helper quiz numbers them by their
 * place in the list. Moving or inserting a question therefore changes the ids of those after it.
 * Where a question is not worth its usual marks, the draft is spread into a new object and `marks`
 * comes after the spread; placed before it, the default would win.
 */
import type { QuestionDraft } from '../types/testQuestionTypes'
import type { Test } from '../types/testTypes'
import { blanks, essay, fraction, manyChoices, numberedQuestions, oneChoice, trueFalse } from './drafts'

/**
 * The id serves twice, for the test and as the prefix of its question ids, so the two cannot drift
 * apart: '8701' with twelve drafts gives 8701001 to 8701012.
 */
const quiz = (id: string, title: string, minutes: number, questions: readonly QuestionDraft[]): Test => ({
  id,
  title,
  minutes,
  questions: numberedQuestions(id, questions),
})

/** The tests that lesson plans offer for a launch in class. */
export const classQuizzes = [
  quiz('8701', 'Fractions: Class Quiz', 10, [
    oneChoice(
      '<p>What fraction of this chikki is pale?</p><img src="MediaResources/chikki.png" alt="A chikki of eight pieces, three of them pale">',
      `*${fraction(3, 8)}`,
      fraction(5, 8),
      fraction(3, 5),
    ),
    manyChoices(`Which of these are equal to ${fraction(2, 5)}?`, '*0.4', '2.5', `*${fraction(4, 10)}`, fraction(5, 2)),
    { ...blanks(`In ${fraction(7, 9)} the numerator is ___ and the denominator is ___.`, ['7', 'seven'], ['9', 'nine']), marks: 0.5 },
    trueFalse('An improper fraction is always less than 1.', false),
    { ...oneChoice(`What is ${fraction(1, 2)} + ${fraction(1, 3)}?`, fraction(2, 5), fraction(1, 6), `*${fraction(5, 6)}`), marks: 1.5 },
    blanks(`${fraction(3, 4)} of an hour is ___ minutes.`, '45'),
    trueFalse(`The reciprocal of ${fraction(2, 7)} is ${fraction(7, 2)}.`, true),
    manyChoices('Which of these are greater than one half?', '0.45', '*0.6', fraction(3, 7), `*${fraction(5, 9)}`),
    oneChoice('Meera cuts 3 m of ribbon into pieces of a quarter metre. How many pieces does she get?', '7', '*12', '4'),
    trueFalse('0.50 is greater than 0.5.', false),
    oneChoice('What is 0.2 × 0.3?', '0.6', '*0.06', '0.5'),
    {
      ...essay(`Explain why ${fraction(1, 3)} is greater than ${fraction(1, 4)}.`, 'Fewer equal parts of one whole are larger parts.', [
        'If three friends share a roti, each gets more than if four share it.',
        'One third is 4 twelfths and one fourth is only 3 twelfths.',
      ]),
      marks: 2,
    },
  ]),
  quiz('8702', 'Exit Ticket: Fractions', 3, [
    oneChoice(`What is ${fraction(6, 8)} in its lowest terms?`, fraction(2, 3), `*${fraction(3, 4)}`, fraction(1, 2)),
    trueFalse('Dividing by one half doubles a number.', true),
    blanks(`${fraction(1, 4)} of 60 is ___.`, '15'),
  ]),
]
