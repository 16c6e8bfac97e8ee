/*
 * Holds the written lessons for three science chapters, keyed by chapter title. An entry runs when
 * `teachingOf` asks for its chapter, and fetches resources through `use` by their exact titles.
 * Descriptions are HTML strings joined from paragraphs, tables, lists and pictures, in the order
 * in which they are to appear. Two of the chapters bring their own plan; 'Inside Our Earth' has
 * none and so keeps the general one. Durations do not share one unit: the measurement lesson says
 * 2 for two stages of 40 minutes, while the first leaf lesson says 40 for stages of 5, 25 and 10.
 */
import {
  bullets,
  day,
  HOMEWORK,
  lessonImage,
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
 * Picture names may hold only letters, digits, underscores and dots, or `LESSON_IMAGE` stops
 * early: 'leaf-2.png' would be found as 'leaf'. A picture's description stands in a quoted
 * attribute, so it must not contain a double quote. In the density formula the error of the radius
 * counts twice, since the volume of a coin grows with the square of r: errors of 1% in mass, 2% in
 * radius and 3% in thickness give 1 + 4 + 3 = 8%. The measurement plan sets `periods` itself, 2, 3
 * and 2, as `day` would otherwise put 1.
 */
export const scienceLessons: WrittenChapters = {
  'Nutrition in Plants': use => ({
    lessons: [
      {
        title: 'How a leaf makes food',
        duration: 40,
        prerequisites: bullets('The parts of a plant', 'Iodine turns starch blue-black'),
        skills: ['Observing', 'Drawing conclusions from an experiment'],
        outcomes: ['Names what a leaf needs for photosynthesis', 'Writes the word equation'],
        stages: [
          stage(WARM_UP, 5, p('Put a potted tulsi beside a lunch box. Ask what each of us ate today, and what the plant ate.'), {
            questions: ['A mango tree weighs tonnes. Where did all that come from?', 'Why do we keep plants near a window?'],
            resources: use('A leaf is a kitchen'),
          }),
          stage(
            PROCEDURE,
            25,
            p('Compare the leaf to a kitchen. Groups find each ingredient in the picture and say how it gets there.') +
              lessonImage('leaf.png', 'A leaf takes in light, water and carbon dioxide') +
              table(
                ['In the kitchen', 'In the leaf', 'Comes from'],
                ['Stove', 'Sunlight', 'The sun'],
                ['Ingredients', 'Water, carbon dioxide', 'Roots, stomata'],
                ['Cook', 'Chlorophyll', 'Green cells'],
              ) +
              p('$$\\mathrm{6CO_2 + 6H_2O \\rightarrow C_6H_{12}O_6 + 6O_2}$$'),
            {
              setting: 'Group',
              questions: ['Can a red leaf make food?', 'What happens in the kitchen at night?'],
              commonErrors: p('Many students believe that plants take their food from the soil. The soil gives only water and minerals.'),
              teachingTip: p('Let groups predict the result of the starch test in writing before they see it.'),
              resources: use('Inside the kitchen of a leaf', 'Build a leaf'),
              items: [
                { kind: 'activity', title: 'Testing a leaf for starch' },
                { kind: 'material', title: 'A potted plant' },
              ],
            },
          ),
          stage(WRAP_UP, 10, p('Each group writes the recipe of the leaf in one sentence. Agree on the best one.'), {
            items: [{ kind: 'test' }],
          }),
          stage(HOMEWORK, 0, p('Students explain the kitchen of the leaf to somebody at home.'), {
            items: [{ kind: 'activity', title: 'Nutrition in Plants: explain it at home' }],
          }),
          stage(NEXT_SESSION, 0, bullets('A slice of bread, kept moist in a closed box for three days', 'Magnifying glasses')),
        ],
      },
      {
        title: 'Plants that do not cook',
        duration: 35,
        prerequisites: 'Green plants make their own food by photosynthesis.',
        skills: ['Classifying'],
        outcomes: ['Tells parasites, saprotrophs and insectivorous plants apart'],
        stages: [
          stage(WARM_UP, 10, p('Look at the mouldy bread through the closed lid. It is not green: how does it live?')),
          stage(
            PROCEDURE,
            25,
            steps('Groups read about Cuscuta, mushrooms or the pitcher plant.', 'Each group mimes how its organism feeds.'),
            {
              questions: ['The pitcher plant is green. Why does it still catch insects?'],
            },
          ),
        ],
      },
    ],
    plan: {
      objectives: ['To understand how green plants make food', 'To know other modes of nutrition'],
      outcomes: ['Describes photosynthesis'],
      days: [
        day('Photosynthesis', 'Compare the leaf to a kitchen, and set up the starch test.', {
          material: 'A potted plant, black paper, iodine solution',
          homework: [{ name: 'Explain the kitchen of the leaf at home' }],
        }),
        day('Other modes', 'Observe bread mould. Groups present parasites and insectivorous plants.', { material: 'Magnifying glasses' }),
        day('Nutrients in the soil', 'Look at the root nodules of a gram plant. End with the chapter test.'),
      ],
    },
  }),
  'Inside Our Earth': use => ({
    lessons: [
      {
        title: 'A journey to the core',
        duration: 40,
        prerequisites: 'Students know the shape and size of the Earth.',
        skills: ['Reading diagrams'],
        outcomes: ['Names the layers of the Earth in order'],
        stages: [
          stage(WARM_UP, 5, p('Cut a boiled egg in half, shell and all. Ask how it is like the Earth.'), {
            resources: use('From crust to core'),
          }),
          stage(PROCEDURE, 25, lessonImage('earth.png', 'The Earth, cut open') + p('Students draw the layers to scale: 1 cm for 500 km.'), {
            questions: ['Nobody has been to the core. How do we know about it?'],
            resources: use('The Earth on your desk', 'Earthquakes of this week'),
          }),
          stage(HOMEWORK, 0, p('Label and colour the layers.'), { resources: use('Label the layers') }),
        ],
      },
    ],
  }),
  'Units and Measurement': use => ({
    lessons: [
      {
        title: 'Uncertainty and significant figures',
        duration: 2,
        prerequisites: 'SI units and scientific notation.',
        skills: ['Measuring', 'Estimating errors'],
        outcomes: ['Reports a result with the right number of significant figures'],
        stages: [
          stage(WARM_UP, 40, p('Everybody measures the same coin with a ruler, then with vernier callipers. Plot both sets of readings.'), {
            questions: ['Which reading is the true one?'],
            resources: use('How exact is a ruler?'),
          }),
          stage(
            PROCEDURE,
            40,
            p(
              'Find the density of the coin and its error.',
              '$$\\frac{\\Delta\\rho}{\\rho} = \\frac{\\Delta m}{m} + 2\\frac{\\Delta r}{r} + \\frac{\\Delta h}{h}$$',
            ),
            {
              commonErrors: p('Students copy all eight digits from the calculator.'),
              resources: use('Significant figures'),
            },
          ),
        ],
      },
    ],
    plan: {
      objectives: ['To measure with a stated uncertainty', 'To check equations by their dimensions'],
      outcomes: ['Uses SI units', 'Combines errors in sums and products', 'Applies dimensional analysis'],
      days: [
        day('The SI system', 'Base units and derived units.', { periods: 2 }),
        day('Errors of measurement', 'Measure a coin and find its density.', { periods: 3, material: 'Vernier callipers, a balance' }),
        day('Dimensions', 'Find the period of a pendulum from dimensions alone.', { periods: 2 }),
      ],
    },
  }),
}
