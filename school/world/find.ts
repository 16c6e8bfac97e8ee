/*
 * Looks up teachers, sections and chapters in a world that the caller passes in, and copies a
 * world with changed chapters. The lookups by id throw a Refusal when nothing matches, so their
 * callers need no check.
 */
import { Refusal } from '../Refusal'
import type { Chapter } from './types/classTypes'
import type { Roster } from './types/studentTypes'
import type { Teacher } from './types/teacherTypes'
import type { World } from './world'

/**
 * Finds deactivated teachers too; only activeTeacherNamed leaves them out, and it returns
 * undefined instead of refusing.
 */
export function teacherOf({ teachers }: World, id: string): Teacher {
  const teacher = teachers.find(each => each.id === id)
  if (!teacher) throw new Refusal('The school has no teacher of this id')
  return teacher
}

export const activeTeacherNamed = ({ teachers }: World, loginName: string): Teacher | undefined =>
  teachers.find(each => each.loginName === loginName && !each.isDeactivated)

/**
 * Looks at the rosters and not at the classes, so a section without a roster is refused as well.
 */
export function rosterOf({ rosters }: World, sectionId: string): Roster {
  const roster = rosters.find(each => each.sectionId === sectionId)
  if (!roster) throw new Refusal('The school has no section of this id')
  return roster
}

/** Every chapter of the school, with its class and plan. */
export const chapterPlaces = ({ classes }: World) =>
  classes.flatMap(schoolClass => schoolClass.subjects.flatMap(plan => plan.chapters.map(chapter => ({ schoolClass, plan, chapter }))))

/** Returns the world with each chapter replaced. */
export const withChapters = (world: World, change: (chapter: Chapter) => Chapter): World => ({
  ...world,
  classes: world.classes.map(schoolClass => ({
    ...schoolClass,
    subjects: schoolClass.subjects.map(plan => ({ ...plan, chapters: plan.chapters.map(change) })),
  })),
})
