/** A lesson plan that is due in one section at one time. Periods with the same times form a slot. */
export interface Period {
  /** The `ScheduleDetailId`. */
  id: string
  /** The teacher's entry, by which the period is marked complete. */
  scheduleUserId: string
  teacherId: string
  sectionId: string
  planId: string
  chapterId: string
  lessonId: string
  /** Instants in milliseconds. */
  start: number
  end: number
  /** The mark before any request changed it. `isPeriodMarked` gives the current one. */
  isMarked: boolean
}
