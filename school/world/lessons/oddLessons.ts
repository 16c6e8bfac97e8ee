/*
 * Collects lessons that leave the usual shape, so that code which displays them meets gaps and
 * rare values. Some stages are bare objects and not results of `stage`, which leaves them without
 * minutes and setting. Other lessons have no stages, carry resources of their own, or are marked
 * as deleted or draft. As elsewhere, `teachingOf` picks an entry by chapter title and calls it
 * with `use`. Tidying these entries to match the ordinary lessons would remove the cases that they
 * exist to provide.
 */
import { day, PROCEDURE, p, stage, WARM_UP, WRAP_UP, type WrittenChapters } from './lessonDrafts'

/**
 * Spread first in each lesson, so that what follows can override it. The spread is shallow: the
 * lessons share the same two empty arrays, and pushing to the skills of one would change them all.
 * Give a lesson a new array instead.
 */
const basics = { duration: 40, prerequisites: '', skills: [], outcomes: [] }

/** Unusual cases, in chapters that a visitor does not open first. */
export const oddLessons: WrittenChapters = {
  'Acids, Bases and Salts': use => ({
    lessons: [
      {
        ...basics,
        title: 'Indicators from the kitchen',
        stages: [
          stage(WARM_UP, 5, '<p>A curry stain turns red with soap.&nbsp;Ask&nbsp;why. * Show it on a cloth.', {
            resources: use('Turmeric as an indicator'),
          }),
          { code: 'E0013', questions: [], description: '', resources: [] },
          stage('E0014', 5, p('Notes for the laboratory assistant.')),
          stage(
            PROCEDURE,
            25,
            p('Groups test five liquids. For an acid, \\(0&lt;x&lt;7\\) holds for its pH x; see https://demo.school/various/ph.'),
            {
              resources: use('Litmus test', 'Safety in the laboratory', 'Neutralisation', 'Salt pans by the sea'),
              items: [
                { kind: 'activity', title: 'Working safely in the laboratory' },
                { kind: 'deletedResource', title: 'Tasting acids' },
                { kind: 'survey', title: "Today's lesson in <three> words" },
              ],
            },
          ),
          { code: WRAP_UP, questions: [], description: '', resources: [] },
        ],
      },
      { ...basics, title: 'Revision before the test', stages: [], resources: use('Sour, bitter, neutral', 'Litmus test') },
      { ...basics, title: 'Tasting acids and bases', stages: [], status: 'deleted' },
    ],
    plan: { objectives: [], outcomes: [], days: [day('Indicators', 'Test liquids from the kitchen with turmeric paper.')] },
  }),
  'Reported Speech': () => ({ lessons: [{ ...basics, title: 'Who said what?', stages: [], status: 'draft' }] }),
}
