/*
 * Makes the rosters, activities and schedules of the large school from its classes. Activities are
 * built first, because the Science schedules pick from them, and the rosters before the schedules,
 * which take their students from VII-A. Short lists of work are repeated until they reach the
 * wanted count.
 */
import { activitiesFor, LAB, OBSERVATION } from './activities'
import { activityItem, lessonItem, resourceItem, testItem } from './items'
import { longReviewTest } from './questions/oddTests'
import { evenGroups, roster, studentNames } from './rosters'
import { AHEAD, OVER_MARKED, OVER_UNMARKED, RUNNING, USUAL_SCRIPT } from './scheduleSeeds'
import type { Chapter, SchoolClass } from './types/classTypes'
import type { Item, ScheduleSeed } from './types/scheduleTypes'
import type { World } from './world'

const SECTION_SIZE = 60
const GROUP_NAMES = Array.from({ length: 12 }, (_, index) => `Team ${index + 1}`)
const SCHEDULE_COUNT = 150
const STUDENTS_IN_A_SCHEDULE = 40
/** Two in five are pending. */
const TIMINGS = [OVER_MARKED, RUNNING, OVER_MARKED, OVER_UNMARKED, OVER_MARKED, OVER_MARKED, AHEAD, OVER_MARKED, RUNNING, OVER_MARKED]

/**
 * These ids follow from the order of classes and subjects in the large school. Mathematics is its
 * third subject, hence 1703, which in the demo school is English.
 */
const VII_A = '17901'
const ENGLISH = '1701'
const MATHEMATICS = '1703'
const SCIENCE = '1704'
const SOCIAL_STUDIES = '1705'

/**
 * Sections of 60. VII-A has 150 tests in Mathematics, 150 schedules of all kinds and 500 activities in Science, and 500
 * assignments in Social Studies.
 */
export function largeScheduledWork(classes: readonly SchoolClass[]): Pick<World, 'rosters' | 'activities' | 'scheduleSeeds'> {
  const rosters = classes
    .flatMap(({ sections }) => sections)
    .map(({ id }, index) => roster(id, studentNames(SECTION_SIZE, index * 17), evenGroups(GROUP_NAMES, SECTION_SIZE)))
  // An unknown plan gives an empty list, and then no schedules instead of an error.
  const chaptersOf = (planId: string) => classes.flatMap(({ subjects }) => subjects).find(({ id }) => id === planId)?.chapters ?? []
  // 485 drafts and one homework for each of the 15 chapters make 500.
  const activities = activitiesFor(classes, {
    [SCIENCE]: repeated(chaptersOf(SCIENCE), 485).map(activityDraft),
    [SOCIAL_STUDIES]: repeated(chaptersOf(SOCIAL_STUDIES), 485).map(assignmentDraft),
  })
  const students = rosters.find(({ sectionId }) => sectionId === VII_A)?.students.slice(0, STUDENTS_IN_A_SCHEDULE) ?? []

  // The timing is spread last and so wins over the common fields. Ids run from 81703100 to
  // 81703249 for Mathematics; starting at 100 keeps them equally long.
  const seeds = (planId: string, itemsOf: (chapter: Chapter) => Item[]): ScheduleSeed[] => {
    const work = chaptersOf(planId).flatMap(chapter => itemsOf(chapter).map(item => ({ item, chapterId: chapter.id })))
    const common = { teacherId: '501', sectionId: VII_A, planId, students, script: USUAL_SCRIPT, scanSize: 1024 * 1024 }
    return repeated(work, SCHEDULE_COUNT).map((each, index) => ({
      id: `8${planId}${100 + index}`,
      ...common,
      ...each,
      ...(TIMINGS[index % TIMINGS.length] ?? RUNNING),
    }))
  }
  // Gives seven items a chapter: a test, four activities, a lesson and a resource. A chapter's
  // drafts lie 15 apart, so its first four, such as 0, 15, 30 and 45, leave the remainders 0, 3, 2
  // and 1 and cover every preset of activityDraft.
  const everyKind = (chapter: Chapter) => [
    testItem(chapter.test),
    ...activities
      .filter(({ chapterIds }) => chapterIds.includes(chapter.id))
      .slice(0, 4)
      .map(activityItem),
    lessonItem(chapter.lesson),
    ...chapter.resources.slice(0, 1).map(resourceItem),
  ]
  // One running test of 40 questions.
  const toReview = seeds(ENGLISH, () => [testItem(longReviewTest)]).slice(1, 2)
  // toReview holds only the schedule at index 1, where TIMINGS has RUNNING; its id is 81701101.
  return {
    rosters,
    activities,
    scheduleSeeds: [...seeds(MATHEMATICS, chapter => [testItem(chapter.test)]), ...seeds(SCIENCE, everyKind), ...toReview],
  }
}

const assignmentDraft = ({ id, title }: Chapter, index: number) => ({
  title: `Task ${index + 1}: ${title}`,
  description: `Work on "${title}" with a partner.`,
  chapterIds: [id],
})

/**
 * Remainders 0 and 2 stay plain assignments by the defaults, 1 becomes a lab activity and 3 an
 * observation.
 */
const activityDraft = (chapter: Chapter, index: number) => ({
  ...assignmentDraft(chapter, index),
  ...[{}, LAB, {}, OBSERVATION][index % 4],
})

/** The list over and over, cut to a length. */
const repeated = <T>(list: readonly T[], length: number): T[] =>
  Array.from({ length }, () => list)
    .flat()
    .slice(0, length)
