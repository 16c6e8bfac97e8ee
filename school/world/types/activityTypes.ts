/** Work that a teacher can assign and marks by hand. */
export interface Activity {
  id: string
  /** The id by which it is previewed and assigned. */
  assetId: string
  kind: 'assignment' | 'observation' | 'labActivity'
  title: string
  description: string
  /** "Home Work", "Project Work" … */
  typeName: string
  maximum: number
  /** Marked by choosing levels of rubrics, not only by a score. */
  hasRubrics: boolean
  planId: string
  /** Usually one; there may be none or several. */
  chapterIds: readonly string[]
  conceptId?: string
  creator: Creator
}

export type Creator = { kind: 'standard' } | { kind: 'my'; teacherId: string } | { kind: 'shared'; name: string; schoolName: string }

/** What a teacher can declare a schedule to be. */
export interface AssignmentType {
  id: string
  name: string
  isGradable: boolean
}
