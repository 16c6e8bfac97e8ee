/*
 * Supplies the rubrics by which an item is marked, and picks sample grades from them. Observations
 * share one scale of five levels, while written work has four grades described rubric by rubric.
 * `rubricsOf` chooses the set and leaves out withdrawn rubrics, and `gradesAt` builds on its
 * result.
 */
import type { Rubric } from './types/rubricTypes'
import type { Item } from './types/scheduleTypes'

/** The levels of all observations. The id of an observation's grade is the id of its level. */
export const rubricLevels = [
  { id: '1', name: 'A+', marks: 5 },
  { id: '2', name: 'A', marks: 4 },
  { id: '3', name: 'B', marks: 3 },
  { id: '4', name: 'C', marks: 2.5 },
  { id: '5', name: 'D', marks: 1 },
]

/**
 * Matched by index with `rubricLevels`, so both lists need the same length and the same order from
 * best to weakest.
 */
const FREQUENCIES = ['Always, without a reminder', 'Nearly always', 'Mostly, after a reminder', 'Sometimes', 'Only with help']

/**
 * Each grade takes the id of its level, so ids repeat from rubric to rubric and mean something
 * only together with the rubric's id. The first grade of 712 reads "Always, without a reminder:
 * reads every step …".
 */
const observed = (id: string, category: Rubric['category'], name: string, habit: string): Rubric => ({
  id,
  name,
  category,
  grades: rubricLevels.map((level, index) => ({ id: level.id, name: level.name, description: `${FREQUENCIES[index]}: ${habit}.` })),
})

const PREPARATION = { id: '71', name: 'Preparation' }
const AT_THE_BENCH = { id: '72', name: 'At the bench' }

const observationRubrics: readonly Rubric[] = [
  observed('711', PREPARATION, 'Protective clothing', 'wears apron and goggles, and ties back long hair'),
  observed('712', PREPARATION, 'Reading the instructions', "reads every step and the bottles' labels before starting"),
  observed('721', AT_THE_BENCH, 'Handling glassware', 'holds test tubes with a holder, pointing away from others'),
  observed('722', AT_THE_BENCH, 'Clearing up', 'rinses the apparatus and leaves the bench dry'),
  // The school has not described its levels yet.
  { id: '731', name: 'Sharing the work', category: { id: '73', name: 'Teamwork' }, grades: [] },
]

/**
 * Matched by index with the descriptions given to `graded`. A fifth description would get an empty
 * name.
 */
const GRADE_NAMES = ['Excellent', 'Good', 'Fair', 'Beginning']

/**
 * Here a grade's id is the rubric's id plus a number from 1, so the second grade of 741 is 7412.
 * Descriptions must come best first.
 */
const graded = (id: string, name: string, ...descriptions: string[]): Rubric => ({
  id,
  name,
  category: { id: '74', name: 'Written work' },
  grades: descriptions.map((description, index) => ({ id: `${id}${index + 1}`, name: GRADE_NAMES[index] ?? '', description })),
})

const writtenWorkRubrics: readonly Rubric[] = [
  graded(
    '741',
    'Understanding',
    "Explains the idea in the student's own words.",
    'Uses the idea correctly.',
    'Has some gaps.',
    'Needs help.',
  ),
  graded('742', 'Method', 'Every step is shown and checked.', 'Most steps are shown.', 'Steps are missing.', 'Gives results only.'),
  graded('743', 'Presentation', 'Neat, with labelled drawings.', 'Easy to follow.', 'Untidy in places.', 'Hard to read.'),
]

export function rubricsOf(item: Item): readonly Rubric[] {
  // Not every type of item has the field, so `in` comes first to let the compiler narrow the type.
  // Items without rubrics give an empty list.
  if (!('hasRubrics' in item && item.hasRubrics)) return []
  // Any kind other than an observation falls to the rubrics for written work.
  const rubrics = item.kind === 'observation' ? observationRubrics : writtenWorkRubrics
  // Without a list of withdrawn ids the optional call gives undefined, and every rubric stays.
  return rubrics.filter(({ id }) => !item.withdrawnRubricIds?.includes(id))
}

/** Chooses the grade at this place, or the last, on every rubric of the item. */
export const gradesAt = (item: Item, place: number): Record<string, string> =>
  Object.fromEntries(
    rubricsOf(item).flatMap(({ id, grades }) => {
      // Place 4 finds level 5 in an observation, but lies past the four grades of written work, so
      // rubric 741 gives its last, 7414.
      const grade = grades[place] ?? grades.at(-1)
      // A rubric with no grades, such as 731, is left out of the result instead of getting an
      // undefined grade.
      return grade ? [[id, grade.id]] : []
    }),
  )
