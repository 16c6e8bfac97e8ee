/** What students write in the test "Nutrition in Plants": a fair answer, a full one, and one in Hindi. */
export const plantAnswers = {
  pulses: [
    'Because pulses make the soil fertile again.',
    "Wheat uses up the soil's nitrogen. Rhizobium lives in the roots of pulses and puts it back.",
    'दालों की जड़ों में राइज़ोबियम होता है, जो मिट्टी में नाइट्रोजन लौटाता है।',
  ],
  bubbles: [
    'The bubbles are air that the plant breathes out. They stop when we put the jar in a cupboard.',
    '<p>They are <b>oxygen</b> (O<sub>2</sub>) from photosynthesis.</p><p>I would collect them in an upturned test tube and put a glowing splint into it. If it lights up again, the gas is oxygen.</p>',
    'ये बुलबुले ऑक्सीजन के हैं। इन्हें परखनली में इकट्ठा करके सुलगती तीली डालने पर वह जल उठती है।',
  ],
  lichen: [
    "It is called symbiosis. The fungus can't find anything to eat there.",
    'Symbiosis. The fungus has no chlorophyll, so it cannot make food, and a bare rock has nothing rotting on it.',
    'इसे सहजीविता कहते हैं। कवक अपना भोजन स्वयं नहीं बना सकता।',
  ],
  tulsi: [
    'The dust is blocking the sunlight. She should wash the leaves and give it more water.',
    'Dust keeps light from the chlorophyll and blocks the stomata, so no carbon dioxide gets in. She should wash the leaves and move the pot away from the road.',
    'धूल से रंध्र बंद हो गए हैं। निशा को पत्तियाँ धोनी चाहिए।',
  ],
  lunch: [
    'I agree. I had chapati and dal, and both come from plants. The curd does not, so maybe not all food.',
    '<p>Yes. My lunch was rice, sambar and an egg.</p><p>Rice and dal are seeds, filled with food that leaves made. The egg came from a hen, but the hen ate grain. So even my egg began in a green leaf!</p>',
    'हाँ। मैंने रोटी और दही खाया। रोटी गेहूँ से बनती है, और दूध देने वाली गाय घास खाती है।',
  ],
}
