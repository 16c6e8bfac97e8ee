import type { School } from '../handler'
import { belongsTo, type Course } from './course'
import { type FoundEntry, findEntry } from './scheduleStore'

/** Finds an entry, if it is that student's and lies in the course. */
export function findStudentOfCourse(school: School, course: Course, studentId: string, scheduleUserId: string): FoundEntry | undefined {
  const isOfCourse = belongsTo(school, course)
  const found = findEntry(school, scheduleUserId)
  return found && isOfCourse(found.schedule) && found.entry.student.id === studentId ? found : undefined
}
