export interface PracticeKeys {
  /** Schedule-user id of the completed practice attempt that was last repeated. */
  existingPracticeTestSchdeuleUserId: string
  /** Schedule detail id of that completed attempt. Not the same key as `scheduleDetailId`. */
  scheduledetailid: string
  /** Schedule detail id of the new attempt. The timetable keeps its current period here too. */
  scheduleDetailId: string
  /** Schedule-user id of the new attempt. */
  scheduleUserId: string
}
