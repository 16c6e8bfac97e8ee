/*
 * Builds the activities of each subject plan from written drafts, followed by one homework for
 * every chapter. A draft passes through three layers: the shared defaults, its own values with any
 * preset spread into it, and last the ids that follow from its plan and position. The demo
 * activities at the end are made this way from the demo classes, and the large school feeds
 * generated drafts into the same function.
 */
import { classes } from './classes'
import type { Activity, AssignmentType } from './types/activityTypes'
import type { Chapter, SchoolClass, SubjectPlan } from './types/classTypes'

export const assignmentTypes: readonly AssignmentType[] = [
  { id: '110', name: 'Practice', isGradable: false },
  { id: '111', name: 'Homework', isGradable: true },
  { id: '112', name: 'Classwork', isGradable: true },
  { id: '114', name: 'InClassAssessment', isGradable: true },
  { id: '115', name: 'Pre-assessment', isGradable: true },
]

/**
 * Title, description and chapters are required. Other fields given here replace the defaults,
 * except id, assetId and planId, which activitiesOfPlan sets last.
 */
type Draft = Pick<Activity, 'title' | 'description' | 'chapterIds'> & Partial<Activity>

/**
 * The constants marked "as const" keep kind as a literal type; without it, kind would widen to
 * string.
 */
const defaults = { kind: 'assignment', typeName: 'Home Work', maximum: 10, hasRubrics: false, creator: { kind: 'standard' } } as const
export const OBSERVATION = { kind: 'observation', typeName: 'Offline Activity' } as const
export const LAB = { kind: 'labActivity', typeName: 'TemplateBased', maximum: 20 } as const
const OWN = { creator: { kind: 'my', teacherId: '501' } } as const
const SHARED = { creator: { kind: 'shared', name: "Lata D'Mello", schoolName: 'Riverside Public School' } } as const

/** Plan 1701 has the activities 170160001, 170160002 …, with the asset ids 170170001, 170170002 … */
function activitiesOfPlan({ id, chapters }: SubjectPlan, further: readonly Draft[]): Activity[] {
  // The position in the joined list gives the number, so a draft inserted early shifts the ids of
  // all that follow. Plan 1701 has seven written drafts; the homework for its first chapter is
  // therefore 170160008.
  return [...further, ...chapters.map(homework)].map((draft, index) => {
    const number = String(index + 1).padStart(4, '0')
    return { ...defaults, ...draft, id: `${id}6${number}`, assetId: `${id}7${number}`, planId: id }
  })
}

const homework = ({ id, title }: Chapter): Draft => ({
  title: `${title}: explain it at home`,
  description: `Explain "${title}" to somebody at home. Write down one question that they asked, and your answer.`,
  chapterIds: [id],
})

/** A homework for every chapter, after the activities given by plan id. */
export const activitiesFor = (schoolClasses: readonly SchoolClass[], further: Partial<Record<string, readonly Draft[]>>) =>
  schoolClasses.flatMap(({ subjects }) => subjects).flatMap(plan => activitiesOfPlan(plan, further[plan.id] ?? []))

/**
 * The chapter ids come from the positions in the class data: 170102 is the second chapter of plan
 * 1701. The conceptId 170101302 is the second concept of chapter 170101.
 */
const mathematics: Draft[] = [
  {
    title: 'A week of temperatures',
    description: 'Note the lowest temperature in Leh for seven days. Find the change from each day to the next.',
    chapterIds: ['170101'],
    conceptId: '170101302',
  },
  {
    title: "Grandmother's recipe for twelve",
    description: 'Ask at home for a recipe that serves four. Rewrite it for twelve, and then for two.',
    chapterIds: ['170102'],
    typeName: 'Project Work',
    maximum: 20,
    hasRubrics: true,
    ...OWN,
  },
  {
    title: 'Angles in our classroom',
    description: 'Find two pairs of complementary and two pairs of supplementary angles. Sketch and measure them.',
    chapterIds: ['170103'],
    typeName: 'Class Work',
    ...SHARED,
  },
  {
    title: 'Measuring with a protractor',
    description: 'Watch each student draw and measure three angles.',
    chapterIds: ['170103'],
    ...OBSERVATION,
  },
  {
    title: 'Folding fractions',
    description: 'Fold paper strips into halves, thirds and sixths, and record which parts are equal.',
    chapterIds: ['170102'],
    conceptId: '170102301',
    hasRubrics: true,
    ...LAB,
  },
  {
    title: 'One number line for all',
    description: 'Place the given integers, fractions and decimals on one number line.',
    chapterIds: ['170101', '170102'],
    typeName: 'Work Sheet',
  },
  { title: 'My mathematics diary', description: 'Where did you need mathematics this week?', chapterIds: [], ...OWN },
]

/**
 * A preset overwrites what stands above it. In the last draft the maximum of 20 survives because
 * OBSERVATION sets none; LAB would bring its own.
 */
const science: Draft[] = [
  {
    title: 'Testing a leaf for starch',
    description: 'Cover half a leaf for two days, then test it with iodine solution.',
    chapterIds: ['170201'],
    ...LAB,
  },
  {
    title: 'Which cup keeps tea warm?',
    description: 'Read the temperature of water in a steel and a clay cup every two minutes.',
    chapterIds: ['170202'],
    ...LAB,
    ...OWN,
  },
  {
    title: 'Indicators from the kitchen',
    description: 'Test lemon juice, soap and salt water with turmeric and with hibiscus petals.',
    chapterIds: ['170203'],
    ...LAB,
    ...SHARED,
  },
  {
    title: 'Working safely in the laboratory',
    description: 'Watch how each student handles glassware and shares the work.',
    chapterIds: ['170203'],
    maximum: 20,
    hasRubrics: true,
    ...OBSERVATION,
  },
]

/**
 * The keys become the strings 1701 and 1702 and are matched with plan ids; a plan without an entry
 * gets its homework only. This call must stay below homework, a constant that is read while it
 * runs.
 */
export const activities = activitiesFor(classes, { 1701: mathematics, 1702: science })
