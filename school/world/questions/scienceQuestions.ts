/*
 * Holds the questions for science chapters, from plants and heat to physics, chemistry and
 * biology, grouped under the title by which the question bank finds them. The first chapter is the
 * imported array itself and not a copy, so it changes along with its own module, while the others
 * are written out here with the short forms of ./drafts. The place of a chapter in this object has
 * no effect on a test, since the bank follows the order of the titles it is asked for; the order
 * of the questions within a chapter does.
 */
import { blanks, caseBased, longAnswer, manyChoices, match, oneChoice, sequence, trueFalse, veryShortAnswer, withHints } from './drafts'
import { nutritionInPlants } from './nutritionInPlants'

/**
 * Titles are matched as a whole, so 'Motion' and 'Motion in a Plane' are separate chapters. Where
 * a question calls for a sum, its key has to follow the numbers in the text: 90 km in 2 hours
 * gives 45 km/h, a radius of 20 cm gives a focal length of 10 cm, and 22 g of CO₂ at 44 g/mol is
 * 0.5 mol. Change the numbers and the key together. Options may hold markup, but the star stays
 * outside it, as in the name of the mango, where it comes before <i>. The ranks of living things
 * are listed in their right order, from narrow to wide.
 */
export const scienceQuestions = {
  'Nutrition in Plants': nutritionInPlants,
  Heat: [
    withHints(
      oneChoice('What is the normal temperature of the human body?', '27 °C', '*37 °C', '42 °C', '98 °C'),
      'A clinical thermometer reads from 35 °C to 42 °C.',
    ),
    manyChoices('Which of these conduct heat well?', '*A copper pot', 'A wooden spoon', '*An iron tawa', 'A woollen shawl'),
    blanks('Heat travels through solids by ___ and reaches us from the sun by ___.', 'conduction', 'radiation'),
    longAnswer(
      'Why does the breeze at the coast blow from the sea by day?',
      'Land warms faster. The air above it rises, and cooler air from the sea takes its place.',
    ),
  ],
  'Acids, Bases and Salts': [
    match(
      'Where is each acid found?',
      ['Vinegar', 'Acetic acid'],
      ['Curd', 'Lactic acid'],
      ['Lemon', 'Citric acid'],
      ['Tamarind', 'Tartaric acid'],
    ),
    withHints(trueFalse('A base turns blue litmus red.', false), 'What does lemon juice do to blue litmus?'),
    blanks('An acid and a base neutralise each other and give ___ and water.', ['salt', 'a salt']),
    caseBased(
      "A turmeric stain on Arjun's shirt turns red when he washes it with soap. Explain why.",
      'Turmeric is an indicator, and soap is basic.',
    ),
  ],
  Motion: [
    oneChoice('A bus covers 90 km in 2 hours. What is its average speed?', '30 km/h', '*45 km/h', '90 km/h', '180 km/h'),
    blanks('The slope of a velocity-time graph gives the ___.', 'acceleration'),
    veryShortAnswer('Can displacement be zero when distance is not? Give an example.', 'Yes: one full lap of a track.'),
  ],
  'The Fundamental Unit of Life': [
    match(
      'Match each organelle with its work.',
      ['Mitochondrion', 'Releases energy'],
      ['Ribosome', 'Makes proteins'],
      ['Lysosome', 'Digests waste'],
    ),
    manyChoices('Which are found in plant cells but not in animal cells?', '*Cell wall', 'Nucleus', '*Plastids', 'Cell membrane'),
    longAnswer('Why do raisins swell in water?', 'Water enters their cells by osmosis.'),
  ],
  Light: [
    oneChoice("Which mirror is used as a vehicle's rear-view mirror?", 'Plane', 'Concave', '*Convex'),
    blanks('A mirror with a radius of curvature of 20 cm has a focal length of ___ cm.', ['10', 'ten']),
    longAnswer(
      'Why does a spoon look bent in a glass of water?',
      'Light from the spoon bends away from the normal as it leaves the water.',
    ),
  ],
  'Units and Measurement': [
    match(
      'Match each quantity with its SI unit.',
      ['Temperature', 'kelvin'],
      ['Luminous intensity', 'candela'],
      ['Amount of substance', 'mole'],
    ),
    oneChoice('How many significant figures has 0.00520?', '2', '*3', '5', '6'),
    veryShortAnswer(
      'How does accuracy differ from precision?',
      'Accuracy is closeness to the true value; precision is how finely and repeatably we measure.',
    ),
  ],
  'Motion in a Plane': [
    oneChoice('Without air resistance, at which angle does a cricket ball fly farthest?', '30°', '*45°', '60°', '90°'),
    trueFalse('A body in uniform circular motion has no acceleration.', false),
    longAnswer('Show that the path of a projectile is a parabola.', 'Eliminates the time from the equations for x and y.'),
  ],
  'Some Basic Concepts of Chemistry': [
    blanks('The molar mass of water is ___ g/mol.', '18'),
    oneChoice('How many moles are there in 22 g of CO<sub>2</sub>?', '0.25', '*0.5', '1', '2'),
    veryShortAnswer('What is a limiting reagent?', 'The reactant that is used up first.'),
  ],
  'The Living World': [
    sequence('Order the ranks from the narrowest to the widest.', 'Species', 'Genus', 'Family', 'Order', 'Class'),
    oneChoice(
      'Which name of the mango is written correctly?',
      '<i>Mangifera Indica</i>',
      '*<i>Mangifera indica</i>',
      '<i>mangifera indica</i>',
    ),
    veryShortAnswer('Why do biologists use scientific names?', 'Local names differ; a scientific name means one species everywhere.'),
  ],
}
