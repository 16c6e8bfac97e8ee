/*
 * Writes out the classes of the demo school as nested drafts, which schoolClass turns into whole
 * classes as soon as the module loads. Only the class ids are given here; all ids below them
 * follow from the order of the lists. Activities, assessments and schedules elsewhere refer to
 * those derived ids, so moving or inserting a subject, chapter or section makes them point to
 * something else. Chapter titles also matter, since questions are looked up by them.
 */
import {
  activity,
  augmentedReality,
  book,
  chapter,
  flash,
  flashCard,
  link,
  model,
  picture,
  presentation,
  schoolClass,
  sound,
  subject,
  theme,
  video,
  workbook,
  worksheet,
} from './build'

/**
 * These drafts carry no id and can be shared: the same A becomes 17901 in class 17 and 19901 in
 * class 19.
 */
const A = { name: 'A', hasSubjects: true }
const B = { name: 'B', hasSubjects: true }

/**
 * Shared between subjects, but numbered anew in each plan: Animals is 3101201 in the English of
 * Level 1 and 3102201 in its Hindi. Within a plan, chapters are joined to a theme by its name.
 */
const ANIMALS = { name: 'Animals', hindiName: 'जानवर' }
const FOOD = { name: 'Food', hindiName: 'भोजन' }
const WEATHER = { name: 'Weather', hindiName: 'मौसम' }

/**
 * Every chapter here is wrapped in a theme, unlike those of the higher classes. The type Pre-KG
 * gives lessons a duration of 4, which counts days.
 */
const levelOne = schoolClass({
  id: '31',
  name: 'Level 1',
  type: 'Pre-KG',
  sections: [A],
  subjects: [
    subject(
      'English',
      '#fdf9b2',
      ...theme(
        ANIMALS,
        chapter('Who lives on the farm?', video('The cow says moo'), book('Good Morning, Farm!'), activity('Match mother and calf')),
      ),
      ...theme(FOOD, chapter('My lunch box', video('Idli, roti, rice'), activity('Pack a healthy lunch'))),
    ),
    subject(
      'Hindi',
      '#ff5f3c',
      ...theme(ANIMALS, chapter('मेरी बिल्ली', video('बिल्ली रानी'), worksheet('बिल्ली में रंग भरो'))),
      ...theme(WEATHER, chapter('बारिश आई', video('छम-छम बारिश'))),
    ),
    subject('Mathematics', '#009df8', ...theme(FOOD, chapter('One mango, two mangoes', activity('Count the mangoes')))),
  ],
})

/**
 * Two themes are written in place because no other subject uses them; WEATHER is the shared one
 * and becomes 3201202, the second theme of its plan.
 */
const levelTwo = schoolClass({
  id: '32',
  name: 'Level 2',
  type: 'Pre-KG',
  sections: [A],
  subjects: [
    subject(
      'General Awareness',
      '#00bc38',
      ...theme(
        { name: 'All About Me', hindiName: 'मेरे बारे में' },
        chapter('My family', video('At home with Tara'), worksheet('Draw your family')),
      ),
      ...theme(WEATHER, chapter('Sun and rain', activity('What do I wear today?'))),
    ),
    subject(
      'Art and Craft',
      '#6c3dda',
      ...theme({ name: 'Shapes and Colours', hindiName: 'आकार और रंग' }, chapter('Rangoli', video('A rangoli of circles'))),
    ),
  ],
})

/**
 * The class that most other demo data points into: 170102 is Fractions and Decimals, 1702 is
 * Science, and 17902 is section B. New subjects and chapters therefore belong at the end of their
 * lists. The class-level books give each plan one book, such as 17019901, "Mathematics, Class
 * VII". The placement test draws on the first three subjects only. The last two subjects have a
 * single chapter each and so get no term tests.
 */
const seven = schoolClass({
  id: '17',
  name: 'VII',
  type: 'Primary',
  hasClassLevelBooks: true,
  sections: [A, B],
  subjects: [
    subject(
      'Mathematics',
      '#1e3a8a',
      chapter(
        'Integers',
        video('Below zero in the mountains'),
        worksheet('Walks on the number line'),
        activity('The lift game'),
        workbook('Integers: practice book'),
      ),
      chapter('Fractions and Decimals', presentation('Sharing a chikki'), worksheet('At the sweet shop')),
      chapter('Lines and Angles', video('Angles in a kite'), worksheet('Find the missing angle')),
    ),
    subject(
      'Science',
      '#00796b',
      chapter('Nutrition in Plants', video('A leaf is a kitchen'), picture('Inside the kitchen of a leaf'), activity('Build a leaf')),
      chapter('Heat', presentation('Why the spoon gets hot'), worksheet('Reading a thermometer')),
      chapter(
        'Acids, Bases and Salts',
        video('Turmeric as an indicator'),
        // Unusual cases, in a chapter that a visitor does not open first.
        activity('Litmus test', { folder: 'Acids%20& Bases अम्ल' }),
        worksheet('Safety in the laboratory', { isPreloaded: false }),
        flash('Neutralisation'),
        video('Salt pans by the sea', { isMissing: true }),
        worksheet('Sour, bitter, neutral'),
      ),
    ),
    subject(
      'English',
      '#ffd54f',
      chapter("The Kite-Maker's Secret", book("The Kite-Maker's Secret"), sound('Poem: The Kite'), worksheet('Words of the wind')),
      chapter('Reported Speech', presentation('She said that …'), worksheet('What did Grandmother say?')),
    ),
    subject(
      'Hindi',
      '#e65100',
      chapter('बादल का सफ़र', book('बादल का सफ़र'), worksheet('शब्द और अर्थ')),
      chapter('संज्ञा और सर्वनाम', presentation('संज्ञा के भेद'), worksheet('सही सर्वनाम चुनो')),
    ),
    subject(
      'Social Studies',
      '#795548',
      chapter(
        'Inside Our Earth',
        video('From crust to core'),
        link('Earthquakes of this week', { link: 'https://demo.school/earthquakes.html' }),
        flashCard('Crust, mantle, core'),
        augmentedReality('The Earth on your desk'),
        model('The Earth, cut open', { link: 'https://demo.school/earth-model.html' }),
        worksheet('Label the layers'),
      ),
      chapter('Markets Around Us', presentation('A morning at the weekly market'), activity('Who earns what?')),
    ),
    subject("Children's Literature", '#f8bbd0', chapter("The Potter's Wheel", book("The Potter's Wheel"))),
    subject('संस्कृत', '#ffecb3', chapter('मम विद्यालयः', book('मम विद्यालयः'), worksheet('शब्दरूपाणि'))),
  ],
})

/**
 * Section B, 19902, is the only one in this list with hasSubjects false. The name IX selects
 * assessments for the current year only: the placement test 198001 and three term tests for each
 * plan, since every subject here has two chapters. Without hasClassLevelBooks, the plans have no
 * books of their own.
 */
const nine = schoolClass({
  id: '19',
  name: 'IX',
  type: 'Primary',
  sections: [A, { name: 'B', hasSubjects: false }],
  subjects: [
    subject(
      'Mathematics',
      '#283593',
      chapter('Number Systems', video('Where does √2 live?'), book('Number Systems'), worksheet('Rational or not?')),
      chapter('Polynomials', presentation('Zeroes of a polynomial'), worksheet('Factorise')),
    ),
    subject(
      'Science',
      '#2e7d32',
      chapter(
        'Motion',
        video('The slowest bus in town'),
        book('Meera and the Slowest Bus'),
        workbook('Motion: practice book'),
        worksheet('Distance-time graphs'),
      ),
      chapter('The Fundamental Unit of Life', presentation('Tour of a cell'), activity('Build a cell')),
    ),
    subject('Kannada', '#c62828', chapter('ನಮ್ಮ ಊರು', book('ನಮ್ಮ ಊರು')), chapter('ಮಳೆ ಬಂತು', video('ಮಳೆ ಬಂತು'))),
  ],
})

/**
 * One subject with one chapter, 200101. The name X has no entry among the classes with
 * assessments, so even a second chapter would bring no term tests.
 */
const ten = schoolClass({
  id: '20',
  name: 'X',
  type: 'Primary',
  sections: [A],
  subjects: [subject('Science', '#2e7d32', chapter('Light', video('Why the spoon bends in water'), worksheet('Draw the rays')))],
})

/**
 * The type Higher Secondary gives lessons a duration of 4, counted in periods rather than days or
 * minutes. Physics has two chapters, yet no term tests, because XI has no assessments.
 */
const eleven = schoolClass({
  id: '21',
  name: 'XI',
  type: 'Higher Secondary',
  sections: [A],
  subjects: [
    subject(
      'Physics',
      '#0d47a1',
      chapter('Units and Measurement', presentation('How exact is a ruler?'), worksheet('Significant figures')),
      chapter('Motion in a Plane', video('A cricket ball in flight'), worksheet('Projectiles')),
    ),
    subject(
      'Chemistry',
      '#ad1457',
      chapter('Some Basic Concepts of Chemistry', video('What is a mole?'), worksheet('Counting by weighing')),
    ),
    subject('Biology', '#558b2f', chapter('The Living World', presentation('Naming a new frog'))),
  ],
})

/**
 * Its id is 12 although it stands last: the id is written by hand and does not follow from the
 * place in the list below.
 */
const two = schoolClass({
  id: '12',
  name: 'II',
  type: 'Primary',
  sections: [A],
  subjects: [subject('Mathematics', '#009df8', chapter('Shapes Around Us', worksheet('Roll or slide?')))],
})

/**
 * Lists made by flattening the classes, such as the activities, follow this order. The ids do not
 * depend on it, so classes can be reordered without breaking references.
 */
export const classes = [levelOne, levelTwo, seven, nine, ten, eleven, two]
