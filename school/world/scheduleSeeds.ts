/*
 * Lists the schedules that the demo world starts with. Each seed joins a piece of work, found by
 * chapter id or activity title, with its timing and with the students of a section. The lookups
 * run while the module loads, so a wrong id or title stops the program at once instead of leaving
 * a schedule half filled.
 */
import { activities } from './activities'
import { classes } from './classes'
import { activityItem, lessonItem, ON_PAPER, resourceItem, testItem } from './items'
import { rosters } from './rosters'
import { scheduledTests } from './scheduledTests'
import type { Chapter } from './types/classTypes'
import type { Behaviour, Item, ScheduleSeed } from './types/scheduleTypes'

/**
 * The presets count days from the present, with negative numbers for the past. This one has yet to
 * start, so nothing is marked.
 */
export const AHEAD = { startsInDays: 2, lastsDays: 3, markedCount: 0 }
/**
 * Began a day ago and lasts four days, so it is still open, with some work already marked.
 */
export const RUNNING = { startsInDays: -1, lastsDays: 4, markedCount: 2 }
/**
 * Ended about three days ago (-6 + 3), with two marked and the others left to mark.
 */
export const OVER_UNMARKED = { startsInDays: -6, lastsDays: 3, markedCount: 2 }
/**
 * Infinity exceeds the size of any section, so the preset needs no head count. JSON has no such
 * number and would write it as null.
 */
export const OVER_MARKED = { startsInDays: -20, lastsDays: 3, markedCount: Number.POSITIVE_INFINITY }

/** The first three hand in; the others show every further state. */
export const USUAL_SCRIPT: Behaviour[] = ['handsIn', 'handsIn', 'handsIn', 'late', 'handsInAtTheEnd', 'onlyBegins', 'handsIn', 'never']
/**
 * Differs from `USUAL_SCRIPT` at the sixth and seventh places, which show rejected work and work
 * handed in again.
 */
const WITH_REJECTIONS: Behaviour[] = ['handsIn', 'handsIn', 'handsIn', 'late', 'handsInAtTheEnd', 'rejected', 'resubmits', 'never']
/**
 * The first and third students retake the test. Nobody is late here, and the sixth still only
 * begins.
 */
const WITH_RETAKES: Behaviour[] = ['retakes', 'handsIn', 'retakes', 'handsIn', 'handsIn', 'onlyBegins', 'handsIn', 'never']

/**
 * What is given and where it belongs; `seed` adds the when and the who.
 */
type Work = Pick<ScheduleSeed, 'item' | 'planId' | 'chapterId'>
/**
 * The three timing fields are required, and anything else may be overridden. `seed` spreads these
 * last, so they win over its defaults and over the work: 8109 replaces the section's students with
 * an empty list, and 8110 changes the teacher.
 */
type Details = Pick<ScheduleSeed, 'startsInDays' | 'lastsDays' | 'markedCount'> & Partial<ScheduleSeed>

/**
 * Narrows a lookup's result to a value that exists. The test is for falsiness, so 0 or an empty
 * string would throw as well; use it for objects.
 */
export function required<T>(found: T | undefined): T {
  if (!found) throw new Error('A seeded schedule names something that the demo world lacks')
  return found
}

/**
 * Finds the chapter by id, and lets `itemOf` make the item from it.
 */
function fromChapter(chapterId: string, itemOf: (chapter: Chapter) => Item): Work {
  // A chapter's id begins with its plan's id, so the plan is found by prefix. The first match
  // wins, so no plan's id may be the beginning of another's.
  const plan = required(classes.flatMap(({ subjects }) => subjects).find(({ id }) => chapterId.startsWith(id)))
  return { item: itemOf(required(plan.chapters.find(({ id }) => id === chapterId))), planId: plan.id, chapterId }
}

const test = (chapterId: string) => fromChapter(chapterId, chapter => testItem(chapter.test))
const lesson = (chapterId: string) => fromChapter(chapterId, chapter => lessonItem(chapter.lesson))
/**
 * Takes the chapter's first resource, and throws if the chapter has none.
 */
const resource = (chapterId: string) => fromChapter(chapterId, chapter => resourceItem(required(chapter.resources[0])))

function activity(title: string): Work {
  // Titles must match exactly, and the first match counts. Renaming an activity means renaming it
  // in the seeds too.
  const found = required(activities.find(each => each.title === title))
  // An activity may belong to several chapters or to none. The schedule takes the first, or is
  // left without one.
  return { item: activityItem(found), planId: found.planId, chapterId: found.chapterIds[0] }
}

/** Given by `teacher` to all of VII-A, unless the details say otherwise. */
export const seed = (id: string, work: Work, { sectionId = '17901', ...details }: Details): ScheduleSeed => ({
  id,
  teacherId: '501',
  sectionId,
  students: required(rosters.find(roster => roster.sectionId === sectionId)).students,
  script: USUAL_SCRIPT,
  ...work,
  ...details,
})

/**
 * For these three the callback ignores the chapter, as the test comes from `scheduledTests`. The
 * lookup still checks the id and supplies the plan.
 */
const automatic = fromChapter('170103', () => testItem(scheduledTests.automatic))
/**
 * Its questions come from two chapters, but a schedule has room for one, so it is filed under
 * 170101.
 */
const revision = fromChapter('170101', () => testItem(scheduledTests.revision, { subType: 'RevisionTest' }))
const onPaper = fromChapter('170103', () => testItem(scheduledTests.onPaper, { subType: ON_PAPER, typeName: 'FA1' }))

/** The second digit of an id tells the kind. Most lie in Mathematics of VII-A. */
export const scheduleSeeds: readonly ScheduleSeed[] = [
  seed('8101', test('170101'), OVER_MARKED),
  seed('8102', test('170102'), OVER_UNMARKED),
  seed('8103', automatic, RUNNING),
  seed('8104', test('170103'), AHEAD),
  seed('8105', onPaper, OVER_UNMARKED),
  seed('8106', revision, { ...RUNNING, script: WITH_RETAKES }),
  seed('8107', test('170102'), { ...RUNNING, sectionId: '17902' }),
  seed('8108', test('170201'), RUNNING),
  seed('8109', test('170202'), { ...AHEAD, students: [] }),
  seed('8110', test('190201'), { ...RUNNING, sectionId: '19901', teacherId: '502' }),

  seed('8201', activity('A week of temperatures'), OVER_MARKED),
  seed('8202', activity("Grandmother's recipe for twelve"), { ...OVER_UNMARKED, script: WITH_REJECTIONS }),
  seed('8203', activity('Angles in our classroom'), RUNNING),
  seed('8204', activity('My mathematics diary'), AHEAD),
  seed('8205', activity("Grandmother's recipe for twelve"), { ...RUNNING, sectionId: '17902' }),
  seed('8206', activity('One number line for all'), { ...OVER_MARKED, sectionId: '17902' }),

  seed('8301', activity('Measuring with a protractor'), RUNNING),
  seed('8302', activity('Working safely in the laboratory'), RUNNING),
  seed('8303', activity('Working safely in the laboratory'), OVER_MARKED),
  seed('8304', activity('Working safely in the laboratory'), { ...AHEAD, sectionId: '17902' }),

  seed('8401', activity('Folding fractions'), OVER_UNMARKED),
  seed('8402', activity('Testing a leaf for starch'), OVER_MARKED),
  seed('8403', activity('Which cup keeps tea warm?'), RUNNING),
  seed('8404', activity('Indicators from the kitchen'), AHEAD),
  seed('8405', { ...activity('Testing a leaf for starch'), chapterId: undefined }, OVER_MARKED),

  seed('8601', lesson('170101'), OVER_MARKED),
  seed('8602', lesson('170102'), RUNNING),
  seed('8603', lesson('170103'), AHEAD),

  seed('8701', resource('170101'), OVER_MARKED),
  seed('8702', resource('170101'), RUNNING),
  seed('8703', resource('170103'), AHEAD),
]
