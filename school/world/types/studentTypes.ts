export interface Student {
  id: string
  name: string
}

export interface Group {
  id: string
  name: string
  /** Set for a group that one teacher has made and sees; left out for a group of the whole class. */
  teacherId?: string
  studentIds: readonly string[]
}

/** The students of a section, in the order of the register, and their groups. */
export interface Roster {
  sectionId: string
  students: readonly Student[]
  groups: readonly Group[]
}
