/*
 * Decides what is taught in a chapter by laying written material over a general set. `teachingOf`
 * first builds concepts, a lesson, a plan and a test from the title and resources alone, then
 * spreads the written entry for that title on top. Replacement goes by whole field: written
 * lessons push out the general lesson, but a chapter without a written plan keeps the general one.
 * Titles tie everything together, both for finding the entry and for finding resources within it.
 */
import type { Chapter, Concept } from '../types/classTypes'
import type { ChapterPlan } from '../types/lessonTypes'
import type { Resource } from '../types/resourceTypes'
import type { Test } from '../types/testTypes'
import { languageLessons } from './languageLessons'
import { day, HOMEWORK, type LessonDraft, PROCEDURE, p, stage, WARM_UP, WRAP_UP, type WrittenChapters } from './lessonDrafts'
import { mathematicsLessons } from './mathematicsLessons'
import { oddLessons } from './oddLessons'
import { scienceLessons } from './scienceLessons'

/**
 * The result always has concepts, lessons and a test, because the general set supplies them; ids
 * are left for the caller to add.
 */
interface Teaching extends Pick<Chapter, 'plan' | 'hindiPlan'> {
  concepts: Omit<Concept, 'id'>[]
  /**
   * The tuple type promises a first lesson, so callers may read it without a check.
   */
  lessons: readonly [LessonDraft, ...LessonDraft[]]
  test: Omit<Test, 'id' | 'questions'>
}

/**
 * When two subjects write the same chapter title, the later spread wins without a warning.
 * `Partial` makes a lookup possibly undefined, which obliges `teachingOf` to allow for chapters
 * that nobody has written.
 */
const written: Partial<WrittenChapters> = { ...mathematicsLessons, ...scienceLessons, ...languageLessons, ...oddLessons }

/** Returns a chapter's lessons and plan: those written for it, or general ones that use its resources. */
export function teachingOf(title: string, resources: readonly Resource[], duration: number): Teaching {
  // Keeps the order of the titles asked for and takes the first resource with an equal title. A
  // misspelt title throws as soon as the chapter is built, so it cannot leave a gap in a lesson.
  const use = (...titles: string[]) => titles.map(wanted => resources.find(each => each.title === wanted) ?? missing(wanted))
  return {
    concepts: [{ title: `${title}: first steps` }, { title: `${title} around us` }],
    lessons: [generalLesson(title, resources, duration)],
    plan: generalPlan(title, resources.at(-1)),
    test: { title: `Test: ${title}`, minutes: 20 },
    ...written[title]?.(use),
  }
}

/**
 * Returning `never` lets this stand to the right of ?? while the result keeps the type Resource,
 * without undefined.
 */
function missing(title: string): never {
  throw new Error(`A lesson uses "${title}", which its chapter does not have.`)
}

/**
 * Shares the resources out by position: the first opens the lesson, the last is homework, and
 * those between go to the group work. With A, B, C and D that is A, then B and C, then D; with A
 * and B the group work gets none. The stage minutes stay 5, 25, 10 and 0 whatever the duration.
 */
function generalLesson(title: string, resources: readonly Resource[], duration: number): LessonDraft {
  // Leaving out the first resource here keeps a single one from being both warm-up and homework.
  // With one resource or none, this is empty, and so are both slices taken from it.
  const others = resources.slice(1)
  return {
    title: `Let's begin: ${title}`,
    duration,
    prerequisites: 'What the children know from earlier years.',
    skills: ['Observing', 'Explaining to others'],
    outcomes: [`Tells in own words what "${title}" is about`, 'Works with others on one task'],
    stages: [
      stage(WARM_UP, 5, p('Let everybody answer before anything is explained.'), {
        questions: [`What comes to your mind when you hear "${title}"?`],
        resources: resources.slice(0, 1),
      }),
      stage(PROCEDURE, 25, p('Groups of four work with the material. Give each child a task of its own.'), {
        setting: 'Group',
        questions: ['What do you notice?', "What doesn't fit?"],
        resources: others.slice(0, -1),
      }),
      stage(WRAP_UP, 10, p('Each group shows one thing that it has found out.'), {
        questions: ["What will you tell at home about today's lesson?"],
      }),
      stage(HOMEWORK, 0, p('To be done alone, in ten minutes.'), { setting: 'Individual', resources: others.slice(-1) }),
    ],
  }
}

/**
 * `forHome` is the chapter's last resource, the same one that `generalLesson` sets as homework
 * when there are at least two. It is undefined for a chapter without resources, and the second day
 * then has no homework.
 */
const generalPlan = (title: string, forHome: Resource | undefined): ChapterPlan => ({
  objectives: [`To connect "${title}" with everyday life`, 'To explain ideas to others'],
  outcomes: [`Tells in own words what "${title}" is about`, 'Works with others on one task'],
  days: [
    day('Introduction', 'Begin with what the children know.', { material: 'Blackboard' }),
    day('Group work', 'Work in groups, then compare.', {
      periods: 2,
      material: "Paper, pencils, the children's notebooks",
      homework: forHome ? [{ name: forHome.title, link: `https://demo.school/homework/${forHome.id}` }] : [],
    }),
    day('Revision', 'Repeat, and take the test.'),
  ],
})
