/*
 * Holds the written lessons for a pre-primary farm chapter and a Hindi story chapter, keyed by
 * chapter title. Each entry is a function, so nothing in it is built until `teachingOf` calls it
 * with a `use` that looks up that chapter's resources. The farm chapter turns one fixed daily
 * routine into five stages through a small helper, while the Hindi chapter spells its stages out
 * and adds a bilingual plan.
 */
import { bullets, day, HOMEWORK, PROCEDURE, p, stage, table, WARM_UP, WRAP_UP, type WrittenChapters } from './lessonDrafts'

/**
 * The text goes into the markup unescaped, so it may hold tags, and a literal < must be written as
 * an entity.
 */
const lead = (text: string) => p(`<span style="font-weight: bold">${text}</span>`)

/**
 * These are the headings of the table in `farmDay`, matched to its second row by position alone.
 * Adding, removing or moving a heading needs the same change in that row, or activities end up
 * under the wrong heading.
 */
const ROUTINE = ['Welcome', 'Circle time', 'Story', 'Snack', 'Outdoors', 'Art', 'Rhyme', 'Goodbye']

/** A day of a pre-primary week: what changes in its routine. */
const farmDay = (topic: string, circle: string, outdoors: string, art: string) =>
  lead(topic) + table(ROUTINE, ['Greet by name', circle, 'Good Morning, Farm!', 'Wash hands', outdoors, art, 'The cow says moo', 'Tidy up'])

/**
 * A key must equal the chapter title exactly, or `teachingOf` silently falls back to its general
 * lesson. The titles given to `use` are stricter: one that the chapter lacks throws. The farm
 * lesson counts its duration differently from the Hindi one: it says 5 for five stages of 180
 * minutes, whereas the Hindi lesson says 40, the sum of 5, 25, 10 and 0. Only `hindiPlan` is
 * written for the second chapter, so its `plan` is still the general one.
 */
export const languageLessons: WrittenChapters = {
  'Who lives on the farm?': use => ({
    lessons: [
      {
        title: 'A week on the farm',
        duration: 5,
        prerequisites: 'The children can name a cat and a dog.',
        skills: ['Listening', 'Speaking in short sentences'],
        outcomes: ['Names five farm animals and their sounds'],
        stages: [
          stage('E0021', 180, farmDay('Meet the cow', 'Guess the sound', 'Walk like a cow', 'Thumb-print spots'), {
            questions: ['What does the cow give us?'],
            resources: use('The cow says moo'),
          }),
          stage('E0022', 180, farmDay('The hen and her chicks', 'Count the eggs', 'Follow mother hen', 'Cotton chicks'), {
            resources: use('Good Morning, Farm!'),
          }),
          stage('E0023', 180, farmDay('Mothers and babies', 'Find your mother', 'Hop like a kid', 'Clay animals'), {
            resources: use('Match mother and calf'),
          }),
          stage('E0024', 180, farmDay('Where do they sleep?', 'Shed, coop, stable', 'Build with blocks', 'Straw collage')),
          stage('E0025', 180, farmDay('Our farm day', 'My favourite animal', 'Animal parade', 'Paper masks')),
        ],
      },
    ],
  }),
  'बादल का सफ़र': use => ({
    lessons: [
      {
        title: 'बादल कहाँ से आता है?',
        duration: 40,
        prerequisites: 'विद्यार्थी छोटी कहानी पढ़कर उसका सार बता सकते हैं।',
        skills: ['सस्वर वाचन', 'कल्पना करना'],
        outcomes: ['कहानी की घटनाओं को क्रम से बताते हैं'],
        stages: [
          stage(WARM_UP, 5, p('बच्चों से खिड़की के बाहर बादल देखने को कहें।'), { questions: ['आज बादल किस आकार के हैं?'] }),
          stage(PROCEDURE, 25, p('कहानी का आदर्श वाचन करें। फिर नए शब्दों पर बात करें:') + bullets('भाप', 'बूँद', 'घाटी'), {
            commonErrors: p("बच्चे 'सफ़र' में नुक़्ता और 'बूँद' में चंद्रबिंदु भूल जाते हैं।"),
            resources: use('बादल का सफ़र'),
          }),
          stage(WRAP_UP, 10, p('हर समूह बादल की यात्रा का एक पड़ाव अभिनय से दिखाए।')),
          stage(HOMEWORK, 0, p('पाँच नए शब्दों से वाक्य बनाइए।'), { resources: use('शब्द और अर्थ') }),
        ],
      },
    ],
    hindiPlan: {
      objectives: ['To read a story with expression / कहानी को हाव-भाव से पढ़ना', 'To use new words / नए शब्दों का प्रयोग करना'],
      outcomes: [],
      days: [
        day('Reading', 'Read the story aloud, then in pairs.<br>कहानी का सस्वर वाचन करें, फिर जोड़ों में पढ़वाएँ।', {
          material: 'Textbook / पाठ्यपुस्तक',
          homework: [{ name: 'Words and meanings / शब्द और अर्थ' }],
        }),
        day('Writing', "Students write a raindrop's diary.<br>विद्यार्थी एक बूँद की डायरी लिखें।"),
      ],
    },
  }),
}
