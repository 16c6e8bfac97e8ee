/*
 * Provides the sample chapter that shows every kind of question, with pictures, sound, video,
 * formulas, hints and students' answers. Most drafts come from the short forms; the two kinds that
 * work on a picture have none and are written out as objects, with oneOf supplying `options` and
 * `right` for each list. Marks and negative marks that differ from the defaults follow the spread
 * of the draft. The science chapters and the long review test use this same array, so a change
 * here reaches both: four rounds of thirteen make 52 questions, of which the review test keeps 40.
 */
import type { QuestionDraft } from '../types/testQuestionTypes'
import {
  blanks,
  caseBased,
  essay,
  longAnswer,
  manyChoices,
  match,
  oneChoice,
  oneOf,
  sequence,
  sourceBased,
  trueFalse,
  veryShortAnswer,
  withHints,
} from './drafts'
import { plantAnswers } from './studentAnswers'

/**
 * Writes a symbol with a number below it: formula('CO', 2) has the whole of "CO" as its base and 2
 * as its subscript, so one call cannot write H₂O, where another symbol follows the number. A
 * single letter in <mi> is set in italics by default; mathvariant="normal" keeps the O of oxygen
 * upright, like the two letters of CO. The element goes into the markup as it is, without
 * escaping. As a const, this has to stand above the array below, which calls it while the module
 * loads. In a starred option the star comes first, ahead of any formula.
 */
export const formula = (element: string, atoms: number) =>
  `<math xmlns="http://www.w3.org/1998/Math/MathML"><msub><mi mathvariant="normal">${element}</mi><mn>${atoms}</mn></msub></math>`

/** One question of each of the thirteen types. */
export const nutritionInPlants: QuestionDraft[] = [
  withHints(
    oneChoice(
      `<p>This is the underside of a leaf, seen through a microscope. What are the tiny pores called?</p>
       <img src="MediaResources/stomata.png" alt="Pores of a leaf">`,
      'Veins',
      '*Stomata',
      'Chloroplasts',
      'Root hairs',
    ),
    'The leaf takes in air through them.',
    'Each lies between two <b>guard cells</b>.',
    'Their name comes from the Greek word for "mouth".',
    'It begins with an S.',
  ),
  withHints(
    {
      ...manyChoices(
        'Which of these does a leaf take in to make its food?',
        '*Water',
        `Oxygen, ${formula('O', 2)}`,
        `*Carbon dioxide, ${formula('CO', 2)}`,
        'Starch',
      ),
      negativeMarks: -0.5,
    },
    'One comes from the soil, one from the air.',
  ),
  withHints(
    trueFalse('<p>Listen to the statement. Is it true or false?</p><audio src="MediaResources/statement.mp3"></audio>', false),
    'Think of where mushrooms grow. Are they green?',
  ),
  withHints(
    blanks("A leaf's green pigment is called ___. It captures the energy of ___.", 'chlorophyll', ['sunlight', 'light', 'the sun']),
    '"Chloros" is Greek for "pale green".',
  ),
  withHints(
    match(
      'Match each living thing with the way it feeds.',
      ['Mango tree', 'Autotroph'],
      ['Cuscuta (amarbel)', 'Parasite'],
      ['Mushroom', 'Saprotroph'],
      ['Pitcher plant', 'Insect eater'],
    ),
    '"Auto" means "self".',
  ),
  withHints(
    {
      ...sequence(
        'Put the steps of testing a leaf for starch in order.',
        'Keep the plant in sunlight',
        'Boil a leaf in water for 1/2 minute',
        'Warm the leaf in alcohol: 60/70 °C',
        'Add a few drops of iodine',
      ),
      marks: 2.5,
    },
    'The green colour must be gone before you can see the blue.',
  ),
  {
    kind: 'listsOnPicture',
    text: 'What goes into the leaf, and what comes out? Choose a word for each arrow.',
    hints: ['The gas that we breathe out is the one that the leaf needs.'],
    marks: 1,
    picture: { path: 'MediaResources/photosynthesis.png', width: 340, height: 340 },
    zones: [
      { x: 2, y: 40, ...oneOf('Oxygen', '*Carbon dioxide', 'Nitrogen') },
      { x: 60, y: 8, ...oneOf('*Oxygen', 'Nitrogen', 'Smoke') },
      { x: 58, y: 82, ...oneOf('Starch', 'Sugar', '*Water') },
    ],
  },
  {
    kind: 'labelsOnPicture',
    text: 'Label the parts of the plant.',
    hints: ['Begin with the part that takes up water.'],
    marks: 0.5,
    picture: { path: 'MediaResources/plant.png', width: 480, height: 480 },
    zones: [
      { x: 70, y: 10, label: 'Flower' },
      { x: 70, y: 33, label: 'Leaf' },
      { x: 70, y: 56, label: 'Stem' },
      { x: 70, y: 80, label: 'Root' },
    ],
  },
  veryShortAnswer(
    'Why do farmers grow pulses after a crop of wheat?',
    'Rhizobium in the roots of pulses puts nitrogen back into the soil.',
    plantAnswers.pulses,
  ),
  longAnswer(
    '<p>Watch the water plant in the sun. What are the bubbles, and how could you prove it?</p><video src="MediaResources/bubbles.mp4"></video>',
    'They are <b>oxygen</b>. Collect them in a test tube: a glowing splint bursts into flame in it.',
    plantAnswers.bubbles,
  ),
  sourceBased(
    `<blockquote>In a lichen, an alga and a fungus live together. The fungus gives shelter, water and minerals; the alga gives food.</blockquote>
     <p>What is such a partnership called? Why couldn't the fungus live alone on a bare rock?</p>`,
    'It is called symbiosis. The fungus has no chlorophyll, and a rock offers it no food.',
    plantAnswers.lichen,
  ),
  caseBased(
    `<p>Nisha's tulsi plant stands beside a dusty road. Its leaves are grey with dust, and it has stopped growing, although she waters it every day.</p>
     <p>Explain what is wrong, and tell her what to do.</p>`,
    'Dust blocks the light and the stomata. She should wash the leaves and move the pot.',
    plantAnswers.tulsi,
  ),
  essay(
    '"All our food comes from green leaves." Do you agree? Use your own lunch as an example.',
    'Traces at least two foods back to plants, one of them by way of an animal.',
    plantAnswers.lunch,
  ),
]
