/**
 * Supplies the multiple-choice questions of activities and flash cards, either from a table by
 * title or, through questionsOn, as two general questions about a topic. In each entry the order
 * carries the meaning: first the question, then the right answer, then any number of wrong ones.
 * In "Litmus test", for example, Red is right for the lemon juice, and Blue and Green are wrong.
 * quiz.js takes lists of this shape apart in the same order and compares choices as text, so a
 * wrong answer spelled like the right one would count as right. The table's keys must match the
 * titles exactly.
 */
type ActivityQuestion = readonly [question: string, answer: string, ...wrongAnswers: string[]]

/** The questions of the activities and flash cards, by title. */
export const activityQuestions: Record<string, readonly ActivityQuestion[]> = {
  'The lift game': [
    ['The lift is on floor 2 and goes down 5 floors. Where does it stop?', '−3', '3', '−7'],
    ['From floor −3 it goes up 7 floors. Where is it now?', '4', '10', '−4'],
    ['How many floors does it travel from −2 to 6?', '8', '4', '6'],
  ],
  'Build a leaf': [
    ['Your leaf must catch sunlight. What does it need?', 'Chlorophyll', 'Starch', 'Pollen'],
    ['It must take in carbon dioxide. What do you add?', 'Stomata', 'Thorns', 'Wax'],
    ['What brings water to every part of it?', 'Veins', 'Petals', 'Hairs'],
  ],
  'Litmus test': [
    ['Blue litmus is dipped in lemon juice. Which colour is it now?', 'Red', 'Blue', 'Green'],
    ['Red litmus is dipped in soap water. Which colour is it now?', 'Blue', 'Red', 'Yellow'],
  ],
  'Who earns what?': [
    ['Who buys vegetables from farmers in large amounts?', 'The wholesaler', 'The hawker', 'The consumer'],
    ['Who sells them to your family?', 'The retailer', 'The wholesaler', 'The transporter'],
  ],
  'Crust, mantle, core': [
    ['Which layer is the thinnest?', 'The crust', 'The mantle', 'The core'],
    ['Which layer is mostly nickel and iron?', 'The core', 'The crust', 'The mantle'],
  ],
  'Build a cell': [
    ['Your cell needs energy. What do you add?', 'Mitochondria', 'A vacuole', 'A cell wall'],
    ['Where do you keep its chromosomes?', 'In the nucleus', 'In the ribosomes', 'In the membrane'],
  ],
  'Match mother and calf': [
    ['Whose baby is a calf?', 'Cow', 'Hen', 'Dog'],
    ['Whose baby is a chick?', 'Hen', 'Goat', 'Cat'],
  ],
  'Pack a healthy lunch': [
    ['What goes into the lunch box?', 'Idli', 'Toffees', 'Chips'],
    ['What goes into the bottle?', 'Water', 'Cola'],
  ],
  'Count the mangoes': [
    ['🥭 🥭 How many mangoes?', '2', '1', '3'],
    ['🥭 🥭 🥭 🥭 How many now?', '4', '3', '5'],
  ],
  'What do I wear today?': [
    ['It is raining.', 'A raincoat', 'Sunglasses'],
    ['It is cold.', 'A sweater', 'Shorts'],
  ],
}

/** Questions for any other activity. */
export const questionsOn = (topic: string): ActivityQuestion[] => [
  [`You want to find out more about "${topic}". What comes first?`, 'Ask a question', 'Write down the result'],
  ['Your result surprises you. What do you do?', 'Try it once more', 'Change the numbers'],
]
