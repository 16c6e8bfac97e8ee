import { match, oneChoice, trueFalse } from './drafts'

/** Teachers read these aloud. */
export const earlyYearsQuestions = {
  'Who lives on the farm?': [
    oneChoice('Who says "moo"?', '🐔 Hen', '*🐄 Cow', '🐐 Goat'),
    match('Find the baby of each mother.', ['🐄 Cow', 'Calf'], ['🐔 Hen', 'Chick'], ['🐕 Dog', 'Puppy']),
  ],
  'My lunch box': [
    oneChoice('Which one is a fruit?', '*🍌 Banana', '🍚 Rice', '🥛 Milk'),
    trueFalse('We wash our hands before we eat.', true),
  ],
  'मेरी बिल्ली': [oneChoice('बिल्ली कैसे बोलती है?', 'भौं-भौं', '*म्याऊँ', 'काँव-काँव'), oneChoice('बिल्ली के कितने पैर होते हैं?', 'दो', '*चार')],
  'बारिश आई': [oneChoice('बारिश में हम क्या लेकर जाते हैं?', '*☂️ छाता', '🪁 पतंग'), oneChoice('बारिश में कौन नाचता है?', '🐈 बिल्ली', '*🦚 मोर')],
  'One mango, two mangoes': [
    oneChoice('How many mangoes? 🥭 🥭 🥭', '2', '*3', '4'),
    match('Count and match.', ['🥭', 'One'], ['🥭 🥭', 'Two']),
  ],
  'My family': [
    oneChoice("Who is your mother's mother?", 'My sister', '*My grandmother'),
    trueFalse('In a family we help each other.', true),
  ],
  'Sun and rain': [oneChoice('What do we wear in the rain?', '*A raincoat', 'Sunglasses'), trueFalse('The sun shines at night.', false)],
  Rangoli: [oneChoice('Which one is a circle?', '🔺', '*🔵', '🟩'), oneChoice('Blue and yellow make …', 'red', '*green')],
}
