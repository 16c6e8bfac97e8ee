/*
 * Holds the questions for language chapters in English, Hindi, Sanskrit and Kannada, grouped under
 * the title of their chapter. The question bank merges these groups with those of other subjects
 * and looks them up by the exact title. A key that differs by one letter or vowel sign is not
 * found, and the chapter then gets the general questions instead. The order within a group is the
 * order in which the bank returns them.
 */
import { blanks, essay, manyChoices, match, oneChoice, sequence, trueFalse, veryShortAnswer, withHints } from './drafts'

/**
 * The arguments after the text mean different things for each helper. In the blanks on Ravi, 'he'
 * and 'was' are two arguments for two gaps; put together in one list, they would be alternatives
 * for the first gap and leave the second without a key. The items of a sequence stand in their
 * right order, and each pair of a match is already correct. For essays and short answers, the
 * second text is feedback, not a further question.
 */
export const languageQuestions = {
  "The Kite-Maker's Secret": [
    match('Match each word with its meaning.', ['gust', 'a sudden strong wind'], ['soar', 'to fly high'], ['spool', 'a reel for thread']),
    withHints(
      oneChoice(`"The kite danced in the sky." Which figure of speech is this?`, 'Simile', '*Personification', 'Alliteration'),
      'Who usually dances?',
    ),
    essay(
      "Write the kite-maker's diary entry for the evening of the festival.",
      'Written in the first person, with feelings as well as events.',
    ),
  ],
  'Reported Speech': [
    withHints(blanks('Ravi said, "I am tired." Ravi said that ___ ___ tired.', 'he', 'was'), 'Both the pronoun and the tense change.'),
    match('How do these words change in reported speech?', ['today', 'that day'], ['tomorrow', 'the next day'], ['here', 'there']),
    veryShortAnswer(
      `Report this: Grandmother said to me, "Don't touch the pickle jar."`,
      'Grandmother told me not to touch the pickle jar.',
    ),
  ],
  "The Potter's Wheel": [
    sequence('In which order does a potter work?', 'Knead the clay', 'Shape it on the wheel', 'Dry the pot', 'Fire it in the kiln'),
    oneChoice('What is a kiln?', 'A kind of clay', '*An oven for pots', "A potter's stool"),
    essay('Imagine that you are a clay lamp. Tell the story of your life.'),
  ],
  'बादल का सफ़र': [
    withHints(oneChoice('"बादल" का पर्यायवाची शब्द कौन-सा है?', 'पवन', '*मेघ', 'सागर', 'गगन'), 'कालिदास के एक काव्य का नाम इसी शब्द से शुरू होता है।'),
    sequence('बादल के सफ़र को सही क्रम में लगाइए।', 'सूरज पानी को गरम करता है', 'भाप ऊपर उठती है', 'बादल बनते हैं', 'वर्षा होती है'),
    essay('"यदि मैं बादल होता" विषय पर एक अनुच्छेद लिखिए।', 'कल्पना, भाषा और वर्तनी पर अंक दें।'),
  ],
  'संज्ञा और सर्वनाम': [
    match('शब्द को संज्ञा के भेद से मिलाइए।', ['गंगा', 'व्यक्तिवाचक'], ['नदी', 'जातिवाचक'], ['मिठास', 'भाववाचक']),
    manyChoices('इनमें से कौन-से शब्द सर्वनाम हैं?', '*हम', 'किताब', '*कोई', 'सुंदर'),
    blanks('संज्ञा के स्थान पर आने वाले शब्द को ___ कहते हैं।', 'सर्वनाम'),
    veryShortAnswer('"बचपन" शब्द से एक वाक्य बनाइए।'),
  ],
  'मम विद्यालयः': [
    match('शब्दों को उनके अर्थ से मिलाइए।', ['मम', 'मेरा'], ['अत्र', 'यहाँ'], ['पठति', 'पढ़ता है']),
    oneChoice('"छात्रः" का बहुवचन क्या है?', 'छात्रौ', '*छात्राः', 'छात्रम्'),
    veryShortAnswer('अपने विद्यालय पर संस्कृत में दो वाक्य लिखिए।'),
  ],
  'ನಮ್ಮ ಊರು': [
    oneChoice('ಕರ್ನಾಟಕದ ರಾಜಧಾನಿ ಯಾವುದು?', 'ಮೈಸೂರು', '*ಬೆಂಗಳೂರು', 'ಮಂಗಳೂರು'),
    trueFalse('ಮೈಸೂರು ದಸರಾ ಹಬ್ಬಕ್ಕೆ ಪ್ರಸಿದ್ಧವಾಗಿದೆ.', true),
    essay('ನಿಮ್ಮ ಊರಿನ ಬಗ್ಗೆ ಐದು ವಾಕ್ಯಗಳನ್ನು ಬರೆಯಿರಿ.'),
  ],
  'ಮಳೆ ಬಂತು': [oneChoice('ಮಳೆ ಬಂದಾಗ ನಾವು ಏನನ್ನು ಹಿಡಿಯುತ್ತೇವೆ?', '*ಕೊಡೆ', 'ಪುಸ್ತಕ', 'ಚೆಂಡು'), essay('ಮಳೆಗಾಲದ ಒಂದು ದಿನವನ್ನು ವರ್ಣಿಸಿ.')],
}
