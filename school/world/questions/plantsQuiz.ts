/*
 * Provides a class quiz of twelve questions on how plants feed, and a function that makes a longer
 * quiz from it. The longer one joins the questions to themselves and keeps the first twenty of the
 * 24: the whole quiz and then its first eight again. Numbering them anew gives the repeated
 * questions ids of their own in place of those they brought along. The ten minutes are taken over
 * unchanged.
 */
import type { Test } from '../types/testTypes'
import { blanks, essay, manyChoices, numberedQuestions, oneChoice, trueFalse } from './drafts'
import { formula } from './nutritionInPlants'

/**
 * Used for the test and for the prefix of its questions, which become 8751001 to 8751012; a change
 * here renames them all.
 */
const ID = '8751'

/** The quiz that the lessons on "Nutrition in Plants" offer for a launch in class. */
export const plantsQuiz: Test = {
  id: ID,
  title: 'Class Quiz: How Plants Feed',
  minutes: 10,
  questions: numberedQuestions(ID, [
    oneChoice(
      '<p>Which cells open and close these pores?</p><img src="MediaResources/stomata.png" alt="Pores of a leaf">',
      '*Guard cells',
      'Root hairs',
      'Pollen grains',
    ),
    manyChoices('What does photosynthesis produce?', '*Glucose', `Nitrogen, ${formula('N', 2)}`, `*Oxygen, ${formula('O', 2)}`, 'Salt'),
    { ...blanks('Water enters a plant through its ___, and air through its ___.', ['roots', 'root'], ['leaves', 'stomata']), marks: 0.5 },
    trueFalse('A mushroom makes its own food.', false),
    { ...oneChoice('Which colour does iodine give a leaf that holds starch?', 'Red', 'Yellow', '*Blue-black'), marks: 1.5 },
    blanks('The green pigment of a leaf is called ___.', 'chlorophyll'),
    trueFalse(`Leaves take in ${formula('CO', 2)} from the air.`, true),
    manyChoices('Which of these plants catch insects?', 'Neem', '*Pitcher plant', 'Cuscuta', '*Sundew'),
    oneChoice('Where does Rhizobium live?', 'In the leaves of rice', '*In the roots of peas', 'On stale bread'),
    trueFalse('A red leaf cannot carry out photosynthesis.', false),
    oneChoice('In a lichen, a fungus lives together with …', 'a moss', '*an alga', 'a fern'),
    {
      ...essay('Why does a plant in a dark cupboard grow weak?', 'Without light it cannot make food, and uses up its stores.', [
        'It gets no sunlight, so its leaves cannot make any food.',
        'There is no photosynthesis in the dark, and its starch runs out.',
      ]),
      marks: 2,
    },
  ]),
}

/** The same questions, repeated to make twenty. */
export const longQuiz = (id: string): Test => ({
  ...plantsQuiz,
  id,
  title: 'Quiz of twenty questions',
  questions: numberedQuestions(id, [...plantsQuiz.questions, ...plantsQuiz.questions].slice(0, 20)),
})
