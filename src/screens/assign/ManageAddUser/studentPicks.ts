// The selection of a schedule's students. Unlike in other lists, "Select All" takes back only what was picked on this page.
import type { Choice } from '../../../ui/lists/choiceList'
import type { ScheduleStudent } from './ManageAddUser.data'

interface PickedStudent extends Choice {
  wasAssigned: boolean
  isPickedHere: boolean
}

export interface StudentPicks {
  students: readonly PickedStudent[]
  /** The state of "Select All". It can be off while all are selected: those assigned before stay so when it is turned off. */
  isAllOn: boolean
}

export const initialPicks = (listed: readonly ScheduleStudent[], { canRemove }: { canRemove: boolean }): StudentPicks =>
  withSelectAll(
    listed.map(({ id, name, isAssigned }) => ({
      id,
      name,
      isSelected: isAssigned,
      isFixed: isAssigned && !canRemove,
      wasAssigned: isAssigned,
      note: isAssigned ? 'Already assigned' : undefined,
      isPickedHere: false,
    })),
  )

export const togglePick = ({ students }: StudentPicks, id: string) =>
  withSelectAll(students.map(student => (student.id === id ? picked(student, !student.isSelected) : student)))

export const toggleAllPicks = ({ students, isAllOn }: StudentPicks): StudentPicks => ({
  students: students.map(student => (isAllOn && !student.isPickedHere ? student : picked(student, !isAllOn))),
  isAllOn: !isAllOn,
})

const picked = (student: PickedStudent, isSelected: boolean): PickedStudent =>
  student.isFixed ? student : { ...student, isSelected, isPickedHere: isSelected }

const withSelectAll = (students: readonly PickedStudent[]): StudentPicks => ({
  students,
  isAllOn: students.every(({ isSelected }) => isSelected),
})

/** Applies the changes of this page to the students whom the school lists by now: a colleague may have changed them too. */
export function studentsToAssign({ students }: StudentPicks, listed: readonly ScheduleStudent[]): string[] {
  const changes = new Map(students.filter(each => each.isSelected !== each.wasAssigned).map(({ id, isSelected }) => [id, isSelected]))
  return listed.filter(({ id, isAssigned }) => changes.get(id) ?? isAssigned).map(({ id }) => id)
}
