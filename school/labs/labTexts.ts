/*
 * Supplies the wording, tables and sample answers of the lab activities. `labTextOf` looks a text
 * up by the activity's title and falls back to the leaf test, so an activity without its own entry
 * still gets a complete pack. The same text feeds both the empty pack and the work that students
 * hand in.
 */
import type { Activity } from '../world/types/activityTypes'

/** What a lab activity's pack says, and what students find. */
export interface LabText {
  /** HTML, like `background` and the steps. */
  aim: string
  /**
   * May contain formulas between `\(` and `\)` or `\[` and `\]`. In these string literals each
   * backslash is doubled, or it would be lost.
   */
  background: string
  /** Two or three pieces of apparatus. */
  apparatus: readonly Apparatus[]
  /**
   * Listed in the order in which they are carried out. The titles here are plain text; only the
   * second part is HTML.
   */
  steps: readonly (readonly [title: string, text: string])[]
  /**
   * HTML too: the tips below use `<b>` for the words that matter.
   */
  tip: string
  /** The first row is the header. */
  readings: readonly (readonly string[])[]
  /**
   * Also starts with a header row. Each row needs as many cells as its header, as in `readings`.
   */
  observations: readonly (readonly string[])[]
  /**
   * Printed on the blank lab record and again at the top of a student's uploaded one, so it has to
   * make sense without the other texts.
   */
  question: string
  /**
   * Students take these in turn by their place in the schedule: with two answers, places 0, 2 and
   * 4 write the first. The first one also goes into each uploaded record, so it should be able to
   * stand alone. With an empty list the written answer would be empty.
   */
  answers: readonly string[]
  /** Files of `packages/media/`. */
  picture?: string
  /**
   * Like `picture`, it is loaded under this name and packed under the same name; omitted, the pack
   * has no film.
   */
  film?: string
  /**
   * Omitted means no sensors, as in the texts on indicators and fractions.
   */
  hasSensors?: boolean
}

/**
 * Each name is both the key of a drawing and, with ".svg" added, the name of a file in the pack,
 * such as "Paper strips.svg".
 */
export type Apparatus = 'Beaker' | 'Dropper' | 'Thermometer' | 'Cups' | 'Paper strips' | 'Ruler' | 'Leaf'

/**
 * The keys must equal the activities' titles to the letter, including the question marks. A title
 * changed on one side only raises no error: the activity quietly gets the leaf test. Numbers
 * within a text belong together and should be changed together: the strips of 24 cm in "Folding
 * fractions" give parts of 24 / 2 = 12, 24 / 3 = 8 and 24 / 6 = 4 cm in its readings.
 */
const labTexts: Record<string, LabText> = {
  'Testing a leaf for starch': {
    aim: 'Does a leaf need <b>light</b> to make food? Keep half of one leaf in the dark, and let iodine show where starch was made.',
    background:
      'Leaves make glucose and store it as starch, which turns iodine <b>blue-black</b>. \\[6\\,CO_2 + 6\\,H_2O \\rightarrow C_6H_{12}O_6 + 6\\,O_2\\]',
    apparatus: ['Leaf', 'Beaker', 'Dropper'],
    steps: [
      ['Cover half a leaf', 'Keep the plant in the dark for a day. Clip black paper over half of one leaf, and put the plant in the sun.'],
      ['Take out the green', 'After two days, boil the leaf in water. Your teacher then warms it in alcohol until it is pale.'],
      ['Add iodine', 'Rinse the leaf, spread it on a white tile and cover it with drops of iodine solution.'],
    ],
    tip: 'Alcohol catches fire easily. Warm it in hot water, <b>never over a flame</b>.',
    readings: [
      ['Hours of sun', 'Dark patch (mm)'],
      ['2', '9'],
      ['6', '24'],
      ['12', '41'],
    ],
    observations: [
      ['Part of the leaf', 'Before iodine', 'After iodine'],
      ['In the sun', 'pale cream', 'blue-black'],
      ['Under the paper', 'pale cream', 'yellow-brown'],
    ],
    question: 'Why did only one half of the leaf turn blue-black?',
    answers: [
      'Only the open half got sunlight, so only that half made starch. Iodine turns blue-black where there is starch.',
      "The covered half couldn't photosynthesise. It had used up its old starch in the dark.",
      'ढके हुए भाग को धूप नहीं मिली, इसलिए वहाँ मंड नहीं बना।',
    ],
    picture: 'leaf.png',
    film: 'leaf.mp4',
    hasSensors: true,
  },
  'Which cup keeps tea warm?': {
    aim: 'Tea stalls serve tea in clay cups, and homes in steel ones. Find out <b>which cup keeps it warm for longer</b>.',
    background: 'Heat flows from the hot water through the cup into the air. <b>Conductors</b> let it pass easily; insulators do not.',
    apparatus: ['Cups', 'Thermometer', 'Beaker'],
    steps: [
      ['Fill the cups', 'Pour 100 ml of hot water into each cup at the same moment.'],
      ['Read the temperature', 'Read both thermometers every two minutes. The bulb must not touch the cup.'],
    ],
    tip: 'Read the thermometer <b>at eye level</b>, while its bulb is still in the water.',
    readings: [
      ['Minutes', 'Steel (°C)', 'Clay (°C)'],
      ['2', '66', '69'],
      ['4', '59', '64'],
      ['6', '53', '60'],
    ],
    observations: [
      ['Cup', 'Outside, at first', 'Outside, at the end'],
      ['Steel', 'too hot to hold', 'warm'],
      ['Clay', 'slightly warm', 'warm'],
    ],
    question: 'Which cup kept the water warm for longer, and why?',
    answers: ['The clay cup. Clay is a poor conductor, so the heat left slowly.', 'Clay, because steel passes the heat on to the air.'],
    hasSensors: true,
  },
  'Indicators from the kitchen': {
    aim: 'Use <b>turmeric</b> and <b>hibiscus petals</b> to sort three liquids into acids, bases and neutral substances.',
    background: 'An <b>indicator</b> changes its colour in an acid or a base. A neutral liquid leaves it as it is.',
    apparatus: ['Beaker', 'Dropper', 'Paper strips'],
    steps: [
      ['Make the indicators', 'Paint paper strips with turmeric paste. Soak the petals in warm water until it is pink.'],
      ['Test each liquid', 'Put one drop on a strip, and five drops into a spoonful of the petal water.'],
    ],
    tip: '<b>Never taste</b> anything in the laboratory, even if it comes from the kitchen.',
    readings: [
      ['Drops of soap water', 'Seconds until red'],
      ['1', '12'],
      ['3', '5'],
    ],
    observations: [
      ['Liquid', 'Turmeric', 'Hibiscus'],
      ['Lemon juice', 'yellow', 'dark pink'],
      ['Soap water', 'red', 'green'],
      ['Salt water', 'yellow', 'no change'],
    ],
    question: 'Why is turmeric alone not enough to find an acid?',
    answers: ['It stays yellow in acids and in neutral liquids. Only a base changes it.'],
  },
  'Folding fractions': {
    aim: 'Can two different fractions be <b>the same length</b>? Fold equal strips of paper and compare their parts.',
    background: 'Fractions that name the same part of a whole are <b>equivalent</b>: \\(\\frac{1}{2} = \\frac{3}{6}\\).',
    apparatus: ['Paper strips', 'Ruler'],
    steps: [
      ['Fold the strips', 'Cut three strips of 24 cm. Fold one into halves, one into thirds and one into sixths.'],
      ['Compare the folds', 'Lay the strips below each other. Mark every place where two folds meet.'],
      ['Measure the parts', 'Measure one part of each strip, and note its length under "Observations".'],
    ],
    tip: 'For thirds, bend the strip into an <b>S</b> and slide the loops until they are equal.',
    readings: [
      ['Number of parts', 'One part (cm)'],
      ['2', '12'],
      ['3', '8'],
      ['6', '4'],
    ],
    observations: [
      ['Fraction', 'Sixths that cover it', 'Written in sixths'],
      ['One half', 'three', '3/6'],
      ['Two thirds', 'four', '4/6'],
    ],
    question: 'Why can you cover a half with sixths, but not with thirds?',
    answers: [
      'Six parts can be shared into two equal groups of three. Three parts cannot.',
      "The middle fold of the sixths meets the half, but the thirds don't have a fold there.",
      'छह को दो बराबर भागों में बाँट सकते हैं, तीन को नहीं।',
    ],
  },
}

/** Generated activities borrow the texts of the leaf test. */
export function labTextOf({ title }: Pick<Activity, 'title'>): LabText {
  // A borrowed text is borrowed whole, including the leaf's picture, film and apparatus, while the
  // pack keeps the activity's own title.
  const text = labTexts[title] ?? labTexts['Testing a leaf for starch']
  // Reached only if the leaf test itself is renamed or removed from the table. The check also
  // narrows the type, since a lookup may give undefined.
  if (!text) throw new Error(`No texts for the lab activity "${title}"`)
  // This is the shared object from the table, not a copy, so callers must not change it.
  return text
}
