/** The tasks of the worksheets, by title. */
export const exercises: Record<string, readonly string[]> = {
  'Walks on the number line': [
    'Start at -3 and walk 7 steps to the right. Where are you?',
    'Start at 2 and walk 9 steps to the left. Write your walk as a subtraction.',
    'At noon it is 3 °C in Leh. By midnight it is 11 degrees colder. What does the thermometer show?',
    'Put in order, smallest first: 4, -7, 0, -2, 9.',
  ],
  'At the sweet shop': [
    'Asha buys ½ kg of laddoos and ¼ kg of barfi. How much does she carry home?',
    'One kilogram of jalebi costs Rs 240. What do ¾ kg cost?',
    'Six friends share 1.5 litres of lassi equally. How much does each get?',
  ],
  'Find the missing angle': [
    'Two angles are complementary. One measures 35°. Find the other.',
    'One angle of a linear pair measures 112°. Find the other.',
    'Two roads cross at an angle of 70°. Find the other three angles.',
  ],
  'Reading a thermometer': [
    'Five small divisions lie between 35 °C and 36 °C. What does one division stand for?',
    'Why does a clinical thermometer have a kink?',
    'Why must you not hold a thermometer by its bulb while you read it?',
  ],
  'Sour, bitter, neutral': [
    'Sort into acidic, basic and neutral: lemon juice, soap water, sugar water, vinegar, baking soda.',
    'A turmeric stain turns red when it is washed with soap. Why?',
    'Why does moist baking soda soothe the sting of an ant?',
  ],
  'Safety in the laboratory': ['Why do we never taste a substance in the laboratory?', 'What do you do first if acid touches your skin?'],
  'Words of the wind': [
    'Put in order, gentlest first: gale, breeze, storm, gust.',
    'Use "flutter", "soar" and "dip" in three sentences about a kite.',
    'Describe a windy day without using the word "wind".',
  ],
  'What did Grandmother say?': [
    'Report: Grandmother said, "I am making pickle today."',
    'Report: She asked, "Where have you put my glasses?"',
    'Report: She said to Ravi, "Do not open the jar."',
  ],
  'Label the layers': [
    'Draw the Earth cut in half. Label crust, mantle, outer core and inner core.',
    'Which layer is the thinnest? Is it thinner below the oceans or below the land?',
    'Which two metals make up most of the core?',
  ],
  'Rational or not?': [
    'Write 0.363636... as a fraction in its lowest terms.',
    'Find three rational numbers between 3/5 and 4/5.',
    'Is the square root of every positive integer irrational? Give a reason.',
  ],
  Factorise: ['Factorise x² + 7x + 12.', 'Factorise 4y² - 25.', 'Is x - 2 a factor of x³ - 3x - 2? Use the factor theorem.'],
  'Distance-time graphs': [
    'A bus covers 2 km every 5 minutes. Draw its graph for half an hour.',
    'What does a horizontal part of the graph tell you?',
    'Find the speed of the bus in km/h.',
  ],
  'Draw the rays': [
    'An object stands at the centre of curvature of a concave mirror. Draw its image.',
    'Draw a ray that passes from air into water at an angle. Which way does it bend?',
  ],
  'Significant figures': ['How many significant figures have 0.00702 m and 4.500 kg?', 'Find the area of a sheet of 4.23 m by 1.1 m.'],
  Projectiles: [
    'A ball is thrown at 20 m/s and 30° to the ground. How long is it in the air? Take g as 10 m/s².',
    'At which other angle would it land in the same place?',
  ],
  'Counting by weighing': ['How many moles are in 36 g of water?', 'What is the mass of 0.25 mol of carbon dioxide?'],
  'Draw your family': ['Draw everybody who lives in your home.', 'Who is the tallest? Who is the youngest?'],
}

/** Tasks for any other worksheet. */
export const exercisesOn = (topic: string) => [
  `Write down three things that you have learnt about "${topic}".`,
  'Give an example from your home or your street.',
  'Make up a question for your neighbour, and check the answer.',
]
