// What the replies about assessments and quizzes have in common. All states are derived from the visitor's schedules.
import type { School } from '../handler'
import { academicYearAt, sortableTime } from '../platformTime'
import { maximumOf } from '../questions/choices'
import { Refusal } from '../Refusal'
import { hasHandedIn, stateOf, studentCount } from '../schedules/progress'
import { schedulesOf } from '../schedules/scheduleStore'
import type { Assessment } from '../world/types/assessmentTypes'
import type { Schedule } from '../world/types/scheduleTypes'
import type { Test } from '../world/types/testTypes'
import type { World } from '../world/world'

/** The current academic year and the one before, each named and identified by its first calendar year. */
export const academicYears = (now: number) => [0, 1].map(yearsAgo => ({ yearsAgo, id: academicYearAt(now).firstYear - yearsAgo }))

/** Returns a class's assessments of a year. Refuses an unknown class or year. */
export function assessmentsOf({ world, now }: School, { classId, yearId }: Record<'classId' | 'yearId', string>): Assessment[] {
  const year = academicYears(now).find(({ id }) => String(id) === yearId)
  if (!year) throw new Refusal('The school has no academic year of this id')
  if (!world.classes.some(({ id }) => id === classId)) throw new Refusal('The school has no class of this id')
  return world.assessments.filter(each => each.classId === classId && each.yearsAgo === year.yearsAgo)
}

export const schedulesOfTest = (school: School, { id }: Test) => schedulesOf(school).filter(({ item }) => item.assetId === id)

export const totalScoreOf = ({ questions }: Test) => questions.reduce((total, question) => total + maximumOf(question), 0)

/** "VII-A" */
export function sectionNameOf({ classes }: World, { sectionId }: Schedule): string {
  const names = classes.flatMap(({ name, sections }) =>
    sections.filter(({ id }) => id === sectionId).map(section => `${name}-${section.name}`),
  )
  return names.join()
}

/** One item for each schedule, joined by commas as the platform sends lists: "VII-A: 5 of 8 submitted". */
export const bySection = (world: World, schedules: readonly Schedule[], describe: (schedule: Schedule) => string) =>
  schedules.map(schedule => `${sectionNameOf(world, schedule)}: ${describe(schedule)}`).join(',')

/** 05/03/2027 */
export const dayOf = (instant: number) => sortableTime(instant).slice(0, 10).split('/').toReversed().join('/')

export const periodOf = ({ start, end }: Schedule) => `${dayOf(start)} to ${dayOf(end)}`

export const submittedShare = ({ item, entries }: Schedule, now: number) =>
  `${studentCount(entries.filter(entry => hasHandedIn(item, entry, now)))} of ${studentCount(entries)} submitted`

export const evaluatedShare = ({ item, entries }: Schedule, now: number) =>
  `${studentCount(entries.filter(entry => stateOf(item, entry, now) === 'done'))} of ${studentCount(entries)} evaluated`

export const flag = (isSet: boolean) => (isSet ? 'True' : 'False')

/** The platform sends a blank in place of an empty list. */
export const listOrBlank = <Item>(items: readonly Item[]) => (items.length ? items : ' ')
