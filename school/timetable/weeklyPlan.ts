import { MINUTE } from '../platformTime'
import type { SchoolClass, Section, SubjectPlan } from '../world/types/classTypes'
import type { Teacher } from '../world/types/teacherTypes'
import type { World } from '../world/world'

/** A subject in one section. */
export interface Course {
  schoolClass: SchoolClass
  section: Section
  /** "VII-A" */
  sectionName: string
  plan: SubjectPlan
}

export const LESSON_LENGTH = 40 * MINUTE

const LUNCH_SLOT = 6
const STARTS_IN_MINUTES = [540, 580, 620, 660, 700, 740, 800, 840]

/** The slots of a school day, from 9:00 AM. Times are milliseconds since midnight. */
export const slots = STARTS_IN_MINUTES.map((minutes, index) => {
  const id = index + 1
  const from = minutes * MINUTE
  return id === LUNCH_SLOT
    ? { id, from, to: from + 60 * MINUTE, type: 'Lunch Hour' }
    : { id, from, to: from + LESSON_LENGTH, type: 'Period' }
})

export const coursesOf = ({ classes }: World, teacher: Teacher): Course[] =>
  classes.flatMap(schoolClass =>
    schoolClass.sections
      .map(section => ({ schoolClass, section, sectionName: `${schoolClass.name}-${section.name}` }))
      .filter(({ section, sectionName }) => section.hasSubjects && teacher.sections.includes(sectionName))
      .flatMap(taught => schoolClass.subjects.map(plan => ({ ...taught, plan }))),
  )

/** Spreads the courses over Monday (1) to Saturday (6): four lessons a day, and two on Saturday. */
export const weeklyPlan = (courses: readonly Course[]) =>
  [1, 2, 3, 4, 5, 6]
    .flatMap(weekday => {
      const slotIds = weekday === 6 ? [1, 3] : weekday % 2 ? [1, 3, 4, 7] : [2, 3, 5, 8]
      return slots.filter(({ id }) => slotIds.includes(id)).map(slot => ({ weekday, slot }))
    })
    .flatMap((lesson, index) => {
      // Steps of seven mix classes and subjects within a day.
      const course = courses[(index * 7) % courses.length]
      return course ? [{ ...lesson, course }] : []
    })
