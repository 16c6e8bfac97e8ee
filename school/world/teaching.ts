/*
 * Produces the concepts, first lesson, days and test details of a chapter from its title and
 * resources. The resources are dealt out by position: the first opens the lesson, the last goes
 * home, and those between are for group work.
 */
import type { Chapter, Concept } from './types/classTypes'
import type { Lesson, Stage } from './types/lessonTypes'
import type { Resource } from './types/resourceTypes'
import type { Test } from './types/testTypes'

/**
 * The ids and the test's questions are left out, so the caller has to add them before a chapter is
 * complete.
 */
interface Teaching extends Pick<Chapter, 'days'> {
  concepts: Omit<Concept, 'id'>[]
  lesson: Omit<Lesson, 'id'>
  test: Omit<Test, 'id' | 'questions'>
}

/** Builds a chapter's lesson: four fixed stages that use its resources. */
export function teachingOf(title: string, resources: readonly Resource[]): Teaching {
  // With no resources `first` is undefined, and the opening stage gets an empty list.
  const [first, ...others] = resources
  // A rest element must stand last, so the list is reversed to split off its end. From a, b, c, d
  // the opening takes a, `forHome` is d and `forClass` is c, b, which the group stage turns back
  // to b, c. `toReversed` copies, so the caller's list keeps its order. With two resources the
  // second goes home and the groups get none.
  const [forHome, ...forClass] = others.toReversed()
  // The stages are listed in teaching order.
  const stages: Stage[] = [
    {
      code: 'E0011',
      minutes: 5,
      setting: 'Whole class',
      questions: [`What comes to your mind when you hear "${title}"?`],
      description: 'Let everybody answer before anything is explained.',
      resources: first ? [first] : [],
    },
    {
      code: 'E0012',
      minutes: 25,
      setting: 'Group',
      questions: ['What do you notice?', "What doesn't fit?"],
      description: 'Groups of four work with the material. * Give each child a task of its own.',
      resources: forClass.toReversed(),
    },
    {
      code: 'E0015',
      minutes: 10,
      setting: 'Whole class',
      questions: ["What will you tell at home about today's lesson?"],
      description: 'Each group shows one thing that it has found out.',
      resources: [],
    },
    {
      code: 'E0016',
      minutes: 0,
      setting: 'Individual',
      questions: [],
      description: 'To be done alone, in ten minutes.',
      resources: forHome ? [forHome] : [],
    },
  ]
  // The homework of the second day links to the same resource as the individual stage, and is
  // empty when there are fewer than two resources.
  return {
    concepts: [{ title: `${title}: first steps` }, { title: `${title} around us` }],
    lesson: {
      title: `Let's begin: ${title}`,
      hours: 1,
      stages,
      skills: ['Observing', 'Explaining to others'],
      outcomes: [`Tells in own words what "${title}" is about`, 'Works with others on one task'],
    },
    days: [
      { description: 'Begin with what the children know.', material: 'Blackboard', homework: [] },
      {
        description: 'Work in groups, then compare.',
        material: "Paper, pencils, the children's notebooks",
        homework: forHome ? [{ name: forHome.title, link: `https://demo.school/homework/${forHome.id}` }] : [],
      },
      { description: 'Repeat, and take the test.', material: '', homework: [] },
    ],
    test: { title: `Test: ${title}`, minutes: 20 },
  }
}
