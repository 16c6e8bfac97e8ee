export interface PracticeKeys {
  /** Schedule-user id of the completed practice attempt that was last repeated. */
  existingPracticeTestSchdeuleUserId: string
  /** Schedule detail id of that attempt, or of the period in which work is scheduled. No page reads it, unlike `scheduleDetailId`. */
  scheduledetailid: string
  /** The current period, by which the live class goes. Assigning, notifications and a new practice attempt keep their schedule here. */
  scheduleDetailId: string
  /** Schedule-user id of the new attempt, which no page reads. That of the student who is marked is `ScheduleUserId`. */
  scheduleUserId: string
}
