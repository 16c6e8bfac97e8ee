/*
 * Holds the questions for mathematics chapters, grouped under the chapter title by which the
 * question bank finds them. Formulas come in as MathML from the helper fraction or as plain HTML
 * such as <sup>, so the texts are markup and not bare strings. The helpers of ./drafts turn each
 * call into a draft with its usual marks, and withHints goes around the finished draft because it
 * adds the hints to a copy of it.
 */
import {
  blanks,
  caseBased,
  fraction,
  longAnswer,
  manyChoices,
  match,
  oneChoice,
  sequence,
  trueFalse,
  veryShortAnswer,
  withHints,
} from './drafts'

/**
 * A star has to be the very first character of an option, so it stands before the whole formula:
 * `*${fraction(5, 8)}` is the second option for the chikki, which makes `right` 1. Lists in blanks
 * are for answers that can be written in more than one way: (−4) × (−7) accepts '28' or '+28', and
 * the second gap '4' or '+4'. Negative numbers in the texts use the minus sign "−", not the hyphen
 * of the keyboard.
 */
export const mathematicsQuestions = {
  Integers: [
    withHints(
      oneChoice(
        'At midnight it is −6 °C in Leh. By noon it is 10 degrees warmer. What is the temperature at noon?',
        '−16 °C',
        '−4 °C',
        '*4 °C',
        '16 °C',
      ),
      'Begin at −6 on the number line.',
      'Six steps take you to zero. How many are left?',
    ),
    sequence('Order the integers from the smallest to the greatest.', '−12', '−5', '0', '3'),
    withHints(blanks('(−4) × (−7) = ___ and (−36) ÷ (−9) = ___', ['28', '+28'], ['4', '+4']), 'Two negative signs give a positive result.'),
    trueFalse('The sum of two negative integers is always negative.', true),
    caseBased(
      'A quiz gives 5 marks for a right answer and −2 for a wrong one. Kabir answers 10 questions, 6 of them rightly. Work out his score.',
      '6 × 5 + 4 × (−2) = 22',
    ),
  ],
  'Fractions and Decimals': [
    withHints(
      oneChoice(
        '<p>Asha has eaten the pale pieces of this chikki. What fraction is left?</p><img src="MediaResources/chikki.png" alt="A chikki of eight pieces, three of them pale">',
        fraction(3, 8),
        `*${fraction(5, 8)}`,
        fraction(3, 5),
        fraction(1, 2),
      ),
      'Count all the pieces first.',
      `One piece is ${fraction(1, 8)} of the chikki.`,
    ),
    manyChoices(`Which of these are equal to ${fraction(3, 4)}?`, '*0.75', '0.34', `*${fraction(9, 12)}`, fraction(4, 3)),
    match('Match each fraction with its decimal.', [fraction(1, 2), '0.5'], [fraction(1, 5), '0.2'], [fraction(1, 8), '0.125']),
    blanks('A laddu costs ₹12.50, so six laddus cost ₹ ___.', ['75', '75.00']),
    longAnswer(
      `Explain with a drawing why ${fraction(1, 2)} × ${fraction(1, 3)} is less than either fraction.`,
      'Half of a third is a sixth: a part of a part.',
    ),
  ],
  'Lines and Angles': [
    withHints(
      oneChoice('What is the complement of an angle of 35°?', '45°', '*55°', '65°', '145°'),
      'Complementary angles add up to a right angle.',
    ),
    trueFalse('Vertically opposite angles are always equal.', true),
    blanks('The angles of a linear pair add up to ___ degrees.', '180'),
    veryShortAnswer('Can two obtuse angles be supplementary? Give a reason.', 'No: their sum is more than 180°.'),
  ],
  'Number Systems': [
    manyChoices('Which of these numbers are irrational?', '*√2', '√9', '*π', fraction(22, 7)),
    trueFalse('Every integer is a rational number.', true),
    longAnswer('Write 0.333… as a fraction, and show your steps.', `If x = 0.333…, then 10x − x = 3, so x = ${fraction(1, 3)}.`),
  ],
  Polynomials: [
    oneChoice('What is the degree of 4x<sup>3</sup> − x + 7?', '1', '*3', '4', '7'),
    blanks('The zero of the polynomial 2x − 6 is ___.', '3'),
    longAnswer('Factorise x<sup>2</sup> + 5x + 6 by splitting the middle term.', '(x + 2)(x + 3)'),
  ],
}
