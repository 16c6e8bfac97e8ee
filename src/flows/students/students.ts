import { SUBMITTED_AND_MARKED, SUBMITTED_AND_NOT_MARKED } from '../../base/codes/submissionStates'

/** A student in a list from which a teacher chooses. */
export interface StudentChoice {
  id: string
  isSelected: boolean
  /** The choice holds: the student has started, or was assigned before. */
  isFixed?: boolean
}

/** What a tap on one student changes. */
export const toggleSelection = <Student extends StudentChoice>(students: readonly Student[], id: string) =>
  students.map(student => (student.id === id ? chosen(student, !student.isSelected) : student))

/** What a tap on "Select All" changes: it chooses everybody, or nobody where everybody is chosen. */
export function toggleAllSelections<Student extends StudentChoice>(students: readonly Student[]): Student[] {
  const isSelected = !areAllSelected(students)
  return students.map(student => chosen(student, isSelected))
}

export const areAllSelected = (students: readonly StudentChoice[]) => students.every(({ isSelected, isFixed }) => isSelected || isFixed)

const chosen = <Student extends StudentChoice>(student: Student, isSelected: boolean): Student =>
  student.isFixed ? student : { ...student, isSelected }

/** How far a student's assignment or lab activity is, as lists show it. */
export function submittedStatus(status: number): { label: string; colour: string } {
  if (status === SUBMITTED_AND_MARKED) return { label: 'Evaluated', colour: '#3AB54A' }
  if (status === SUBMITTED_AND_NOT_MARKED) return { label: 'Evaluate', colour: '#FF4200' }
  return { label: 'Not Attempted', colour: '#F0A52E' }
}

/** Which buttons work that lead from one student's work to that of the next. `currentUserIndex` counts from 0. */
export const enableDisableUserNavigationLinks = (currentUserIndex: number, totalUserCount: number) => ({
  isPreviousEnabled: currentUserIndex > 0,
  isNextEnabled: currentUserIndex < totalUserCount - 1,
})
