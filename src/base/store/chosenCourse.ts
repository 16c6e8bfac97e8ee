// The home page, the lists of a subject and "Assign Work" keep the class and subject that the teacher has chosen in these keys. Whatever
// else she opens, such as a period or a notification, has a course of its own, which the pages that follow expect in the same keys.
import { store } from './store'

const COURSE_KEYS = ['ClassSectionId', 'ClassSectionName', 'subjectId', 'planClassId', 'SubjectName'] as const

/** Remembers the teacher's choice until `restoreChosenCourse`. Call it before storing another course. */
export function lendChosenCourse(): void {
  if (!store.get('lentCourse')) store.set('lentCourse', JSON.stringify(COURSE_KEYS.map(key => [key, store.get(key)])))
}

/** Stores the teacher's choice again, if another course has replaced it. */
export function restoreChosenCourse(): void {
  for (const [key, value] of JSON.parse(store.get('lentCourse') || '[]')) store.set(key, value)
  store.remove('lentCourse')
}
