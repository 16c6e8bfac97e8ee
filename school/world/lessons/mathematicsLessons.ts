/*
 * Holds the written lessons for three mathematics chapters, keyed by chapter title. Each entry is
 * a function that `teachingOf` calls with `use`, which swaps resource titles for the chapter's own
 * resources. Stages are put together with `stage`, whose last argument carries what differs from
 * the defaults, such as group work, questions, common errors and further items. The integers
 * chapter is the fullest, with two lessons and a plan of its own; the other two give lessons only
 * and keep the general plan.
 */
import {
  bullets,
  day,
  HOMEWORK,
  NEXT_SESSION,
  PROCEDURE,
  p,
  stage,
  steps,
  table,
  WARM_UP,
  WRAP_UP,
  type WrittenChapters,
} from './lessonDrafts'

/**
 * Texts end up as HTML, so comparisons are written with &lt; and &gt;: a bare < could be read as
 * the start of a tag. Formulas stand between \\( and \\) within a sentence, or between $$ as a
 * block. Their backslashes are doubled because a single one would be taken as an escape by the
 * string literal: '\\frac' yields \frac, while '\frac' would begin with a form feed.
 * `prerequisites` is either a plain sentence or a list from `bullets`, so a reader of that field
 * has to cope with both.
 */
export const mathematicsLessons: WrittenChapters = {
  // The key must match the chapter title letter for letter, and so must each title given to `use`,
  // which throws on one that the chapter lacks. Stage minutes add up to the duration in both
  // lessons: 5 + 25 + 10 is 40, and 5 + 30 + 10 is 45; homework and the preparation for the next
  // session count 0. Change the two together. The sum with the caps also has to come out: for (-7)
  // + 4, seven red and four blue caps make four zero pairs, and three red caps remain, which is
  // −3.
  Integers: use => ({
    lessons: [
      {
        title: 'Numbers below zero',
        duration: 40,
        prerequisites: 'Students can place whole numbers on a line and compare them.',
        skills: ['Representing quantities', 'Reasoning from a model'],
        outcomes: ['Places integers on the number line', 'Compares and orders integers'],
        stages: [
          stage(
            WARM_UP,
            5,
            p("Write today's lowest temperatures on the board: Mysuru 17 °C, Shimla 0 °C, Leh −12 °C. Then show the film."),
            {
              questions: ['Where would you need the thickest coat?', 'What does the minus sign tell us?'],
              resources: use('Below zero in the mountains'),
            },
          ),
          stage(
            PROCEDURE,
            25,
            steps(
              'Chalk a number line from −10 to 10 on the floor.',
              'Two students stand on two numbers. The class says who is further to the right.',
              'Write each result with a sign, and complete the table together.',
            ) + table(['Right of zero', 'Left of zero'], ['3 &lt; 5', '−5 &lt; −3'], ['8 &gt; 1', '−1 &gt; −8']),
            {
              setting: 'Group',
              questions: ['Is there a smallest integer?', 'Which integers are four steps away from −1?'],
              commonErrors: p('Students take −5 to be greater than −3, because 3 &lt; 5. Let them stand on both numbers.'),
              teachingTip: p('Turn the line upright, like a lift or a thermometer: lower down is always less.'),
              resources: use('Walks on the number line', 'The lift game'),
              items: [{ kind: 'material', title: 'Chalk and number cards' }],
            },
          ),
          stage(WRAP_UP, 10, p('Five students draw a card each and line up in order without speaking. The class checks them.'), {
            questions: ['Is zero positive, negative or neither?'],
            items: [{ kind: 'test' }],
          }),
          stage(HOMEWORK, 0, p('Students follow the temperature in Leh for a week, from a newspaper or the radio.'), {
            items: [{ kind: 'activity', title: 'A week of temperatures' }],
          }),
          stage(NEXT_SESSION, 0, bullets('Twenty bottle caps for each pair, in two colours', 'Squared paper')),
        ],
      },
      {
        title: 'Adding integers with bottle caps',
        duration: 45,
        prerequisites: bullets('Integers on the number line', 'Opposites, such as 4 and −4'),
        skills: ['Modelling', 'Finding patterns'],
        outcomes: ['Adds integers of like and unlike signs'],
        stages: [
          stage(WARM_UP, 5, p('Ravi earns ₹5 and spends ₹5. Ask the class to write this as a sum.')),
          stage(
            PROCEDURE,
            30,
            p('A blue cap is +1 and a red cap is −1. Pairs lay out each sum and take away the zero pairs: \\((-7) + 4 = -3\\).'),
            {
              setting: 'Group',
              questions: ['Can you tell the sign of the sum before you count?'],
              commonErrors: p('"Two minuses make a plus" is carried over to sums. Ask for the colour of the caps that are left.'),
              resources: use('Integers: practice book'),
            },
          ),
          stage(WRAP_UP, 10, p('Each pair writes a rule for adding integers and tries it on the sums of another pair.'), {
            items: [{ kind: 'activity', title: 'One number line for all' }],
          }),
        ],
      },
    ],
    plan: {
      objectives: ['To see negative numbers in everyday life', 'To add and subtract integers with understanding'],
      outcomes: ['Orders integers', 'Adds and subtracts integers'],
      days: [
        day('Below zero', 'Introduce negative numbers through temperatures, and order them on a line on the floor.', {
          material: 'Chalk, number cards',
          homework: [{ name: 'A week of temperatures', link: 'https://demo.school/homework/temperatures' }],
        }),
        day('Adding', 'Add integers with bottle caps in two colours, then on the number line.', { material: 'Bottle caps, squared paper' }),
        day('Subtracting', 'Subtract by adding the opposite. End with the chapter test.', {
          homework: [{ name: 'Practice book, page 1' }],
        }),
      ],
    },
  }),
  'Fractions and Decimals': use => ({
    lessons: [
      {
        title: 'A part of a part',
        duration: 40,
        prerequisites: 'Students can name fractions of a strip and find equivalent ones.',
        skills: ['Visualising', 'Generalising'],
        outcomes: ['Multiplies two fractions', 'Explains why the product of two proper fractions is less than both'],
        stages: [
          stage(WARM_UP, 5, p('Half a chikki is left, and three friends share it. Let the class guess what part of the whole each gets.'), {
            resources: use('Sharing a chikki'),
          }),
          stage(
            PROCEDURE,
            25,
            p(
              'Students fold a sheet into thirds one way and into quarters the other way, and shade the overlap.',
              '$$\\frac{2}{3} \\times \\frac{3}{4} = \\frac{6}{12} = \\frac{1}{2}$$',
            ),
            {
              questions: ['Where do you see the 12 on your sheet?', 'Does multiplying always make a number greater?'],
              commonErrors: p('Students look for a common denominator, as they do when adding.'),
              items: [{ kind: 'activity', title: 'Folding fractions' }],
            },
          ),
          stage(HOMEWORK, 0, p('Students solve the worksheet, with a drawing for each answer.'), { resources: use('At the sweet shop') }),
        ],
      },
    ],
  }),
  'Shapes Around Us': use => ({
    lessons: [
      {
        title: 'What rolls, what slides?',
        duration: 35,
        prerequisites: 'The children know circles and squares.',
        skills: ['Sorting', 'Predicting'],
        outcomes: ['Sorts things by their flat and curved faces'],
        stages: [
          stage(WARM_UP, 5, p('Pass round a bag with a ball, a matchbox and a bangle. The children feel and guess.')),
          stage(PROCEDURE, 25, p('Lean a slate on two books. The children predict, and then try, what rolls and what slides.'), {
            questions: ['Can something do both?'],
          }),
          stage(HOMEWORK, 0, p('Find three things in the kitchen that roll, and draw them.'), { resources: use('Roll or slide?') }),
        ],
      },
    ],
  }),
}
