import { SUBMITTED_AND_MARKED, SUBMITTED_AND_NOT_MARKED } from '../../base/codes/submissionStates'

/** A student in a selection list. */
interface StudentChoice {
  id: string
  isSelected: boolean
  /** The selection cannot be changed: the student has started or was assigned earlier. */
  isFixed?: boolean
}

/** Returns the list with one student's selection toggled. */
export const toggleSelection = <Student extends StudentChoice>(students: readonly Student[], id: string) =>
  students.map(student => (student.id === id ? chosen(student, !student.isSelected) : student))

/** Returns the list after "Select All": everybody selected, or nobody if all were selected. */
export function toggleAllSelections<Student extends StudentChoice>(students: readonly Student[]): Student[] {
  const isSelected = !areAllSelected(students)
  return students.map(student => chosen(student, isSelected))
}

export const areAllSelected = (students: readonly StudentChoice[]) => students.every(({ isSelected, isFixed }) => isSelected || isFixed)

export const selectedIds = (students: readonly StudentChoice[] = []) => students.filter(({ isSelected }) => isSelected).map(({ id }) => id)

const chosen = <Student extends StudentChoice>(student: Student, isSelected: boolean): Student =>
  student.isFixed ? student : { ...student, isSelected }

/** Returns label and colour for the submission state of an assignment or lab activity. Not used by the app. */
export function submittedStatus(status: number): { label: string; colour: string } {
  if (status === SUBMITTED_AND_MARKED) return { label: 'Evaluated', colour: '#3AB54A' }
  if (status === SUBMITTED_AND_NOT_MARKED) return { label: 'Evaluate', colour: '#FF4200' }
  return { label: 'Not Attempted', colour: '#F0A52E' }
}

/** Returns whether the previous-student and next-student buttons are enabled. `currentUserIndex` is 0-based. */
export const enableDisableUserNavigationLinks = (currentUserIndex: number, totalUserCount: number) => ({
  isPreviousEnabled: currentUserIndex > 0,
  isNextEnabled: currentUserIndex < totalUserCount - 1,
})
