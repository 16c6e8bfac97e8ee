import { assessmentsFor } from './assessments'
import { book, chapter, schoolClass, subject, video, worksheet } from './build'
import { demoWorld } from './demo'
import { largeScheduledWork } from './largeSchedules'
import { manyNotifications } from './notifications'
import { longReviewTest, longTest } from './questions/oddTests'
import { longQuiz } from './questions/plantsQuiz'
import type { World } from './world'

const CLASSES = ['I', 'II', 'III', 'IV', 'V', 'VI', 'VII', 'VIII', 'IX', 'X', 'XI', 'XII']
const SUBJECTS = [
  'English',
  'Hindi',
  'Mathematics',
  'Science',
  'Social Studies',
  'Kannada',
  'EVS',
  'Art and Craft',
  "Children's Literature",
]
const ACTIONS = ['Looking at', 'Drawing', 'Counting', 'Measuring', 'Telling the story of', 'Asking about', 'बात करें:']
const THINGS = [
  'rivers',
  'a monsoon day',
  'the market',
  'old coins',
  'seeds',
  "the potter's wheel",
  'a train journey',
  'नदी',
  'ಮಳೆ',
  'stars',
]

/**
 * A school of real size, the same at every start: 12 sections, 100 subject plans, 1,500 chapters of 10 resources. The first
 * subject of class I begins with one more chapter, of 60 resources, and the second with one that has a book.
 */
export function largeWorld(): World {
  const random = randomFrom(20240305)
  const pick = (texts: readonly string[]) => texts[Math.floor(random() * texts.length)] ?? ''
  const title = () => `${pick(ACTIONS)} ${pick(THINGS)}`
  const times = <T>(count: number, make: () => T) => Array.from({ length: count }, make)
  const resource = () => (random() < 0.5 ? video : worksheet)(title())
  const chapterOf = (size: number) => chapter(title(), ...times(size, resource))
  const benchmarkChapters = (position: number) => {
    if (position === 0) return [chapterOf(60)]
    return position === 1 ? [chapter('Motion', book('Meera and the Slowest Bus'), video('The slowest bus in town'))] : []
  }

  const classes = CLASSES.map((name, index) =>
    schoolClass({
      id: String(index + 11),
      name,
      type: index < 10 ? 'Primary' : 'Higher Secondary',
      sections: [{ name: 'A', hasSubjects: true }],
      // Nine subjects in the first four classes, eight in the others: a hundred.
      subjects: SUBJECTS.slice(0, index < 4 ? 9 : 8).map((each, position) =>
        subject(each, '#1e3a8a', ...(index === 0 ? benchmarkChapters(position) : []), ...times(15, () => chapterOf(10))),
      ),
    }),
  )
  // The running period, Science in class VII, launches a quiz of real size.
  const taught = classes[6]?.subjects[3]?.chapters[0]
  if (taught) taught.test = longQuiz(taught.test.id)
  const sections = CLASSES.map(name => `${name}-A`)
  return {
    ...demoWorld,
    assessments: assessmentsFor(classes),
    extraTests: [longTest, longReviewTest],
    ...largeScheduledWork(classes),
    notifications: manyNotifications(600),
    classes,
    teachers: demoWorld.teachers.map(teacher => ({ ...teacher, sections })),
  }
}

/** Returns a seeded generator of pseudo-random numbers from 0 to 1. */
function randomFrom(seed: number): () => number {
  let state = seed
  return () => {
    state = (state * 48271) % 2147483647
    return state / 2147483647
  }
}
