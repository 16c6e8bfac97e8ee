// The lists that the assign page offers, and whom a selection in each of them stands for.
import { IS_GROUP_MANAGMENT } from '../../../base/settings/configuration'
import type { PlacementSection } from '../../../flows/assigning/placementSections'
import type { Choice } from '../../../ui/lists/choiceList'
import type { Group, GroupKind, Section, Student } from './AssignActivity.data'

export type Mode = 'general' | 'quiz' | 'placement'

export type ListKind = 'students' | 'groups' | 'quizSections' | 'placementSections' | 'placementStudents'

/** Whom work is given to. */
export type Recipients =
  | { studentIds: readonly string[]; groupIds: string }
  | { sections: readonly Pick<Section, 'classId' | 'sectionId'>[]; studentIds: readonly string[]; scheduleDetailId: string }

export interface RecipientList {
  kind: ListKind
  choices: readonly Choice[]
  /** Returns whom the selected entries stand for, or the message that says why nobody. */
  recipients(selectedIds: readonly string[]): Recipients | string
}

export interface Roster {
  students: readonly Student[]
  groups: readonly Group[]
}

const NO_STUDENTS = 'No student(s) selected'

/** Without group management everybody is selected for good. An entry that has the work already is never selected. */
const choiceOf = ({ id, name, isAssigned = false }: { id: string; name: string; isAssigned?: boolean }): Choice => ({
  id,
  name,
  isSelected: !IS_GROUP_MANAGMENT && !isAssigned,
  isFixed: !IS_GROUP_MANAGMENT || isAssigned,
  note: isAssigned ? 'Already assigned' : undefined,
})

export const studentList = ({ students }: Roster): RecipientList => ({
  kind: 'students',
  choices: students.map(choiceOf),
  recipients: studentIds => (studentIds.length ? { studentIds, groupIds: '-1' } : NO_STUDENTS),
})

/** The whole section. Its id is empty in requests too. */
const DEFAULT_CLASS: Group = { id: '', name: 'Default Class', kind: 'ClassTeacher' }

export const membersOf = ({ students }: Roster, groupId: string) =>
  groupId === DEFAULT_CLASS.id ? students : students.filter(({ groupIds }) => groupIds.includes(groupId))

export const groupList = (roster: Roster, kind: GroupKind): RecipientList => ({
  kind: 'groups',
  choices: [DEFAULT_CLASS, ...roster.groups].filter(group => group.kind === kind).map(choiceOf),
  recipients(groupIds) {
    if (!groupIds.length) return 'No groups selected'
    // A student of two groups is sent twice; the school takes each once.
    const studentIds = groupIds.flatMap(id => membersOf(roster, id)).map(({ id }) => id)
    return studentIds.length ? { studentIds, groupIds: groupIds.join('|') } : 'No student(s) selected in group'
  },
})

export const quizSectionList = (sections: readonly Section[]): RecipientList => ({
  kind: 'quizSections',
  choices: sections.map(({ id, name }) => choiceOf({ id, name: `Class - ${name}` })),
  recipients: ids =>
    ids.length
      ? { sections: sections.filter(({ id }) => ids.includes(id)), studentIds: [], scheduleDetailId: '0' }
      : 'No class(s) selected',
})

/** "0" for a section without a schedule, and for none. */
export const scheduleIdOf = (section: PlacementSection | undefined) => section?.scheduleDetailId || '0'

export function placementSectionList(sections: readonly PlacementSection[]): RecipientList {
  const entries = sections.map(({ sectionId, title, isScheduled }) => ({ id: sectionId, name: title, isAssigned: isScheduled }))
  // The platform expects the schedule of the last listed section, whichever are selected.
  const scheduleDetailId = scheduleIdOf(sections.at(-1))
  return {
    kind: 'placementSections',
    choices: entries.map(choiceOf),
    recipients(ids) {
      if (ids.length) return { sections: sections.filter(({ sectionId }) => ids.includes(sectionId)), studentIds: [], scheduleDetailId }
      return areAllAssigned(entries) ? 'You have already assigned the test for all class-section' : 'No class section(s) selected'
    },
  }
}

export const placementStudentList = (
  students: readonly { id: string; name: string; isAssigned: boolean }[],
  section: Section,
  scheduleDetailId: string,
): RecipientList => ({
  kind: 'placementStudents',
  choices: students.map(choiceOf),
  recipients(studentIds) {
    if (studentIds.length) return { sections: [section], studentIds, scheduleDetailId }
    return areAllAssigned(students) ? 'You have already assigned the test for all students' : NO_STUDENTS
  },
})

const areAllAssigned = (entries: readonly { isAssigned?: boolean }[]) => entries.length > 0 && entries.every(({ isAssigned }) => isAssigned)
