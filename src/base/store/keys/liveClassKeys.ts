export interface LiveClassKeys {
  // The live class
  /** The device's own id at the classroom socket. */
  clientId: string
  /** iOS only: the classroom's time at the last connection. */
  SocServerTime: string
  /** What runs on the students' devices, and the quizzes without results, as JSON: a `StartedClass` for each period. */
  startedClasses: string
  /** The channel of the shown period: its class section's name. */
  businessIdentifier: string
  /** Whether a period is only looked at, or taught. */
  ResSharMode: 'Preview' | 'Launch'
  /** The code of the open stage. Empty or the text "null": the first stage. */
  activeStageId: string
  /** "completed" once the results of the quiz are stored. A launch clears it, and so does a review download without submissions. */
  inclassQuizStatus: string
  /** The paths that were last passed to the external viewer, as JSON. */
  sharedResources: string

  // The shown period
  /** Its position in the slot, from 0. */
  index: string
  /** Class section and subject, as its heading shows them. */
  classSubName: string
  /** Its times, as shown. */
  startEndTime: string
  chapterId: string
  LessonPlanAssetName: string
  /** Dates are "yyyy/MM/dd", times "HH:mm:ss". */
  startDate: string
  startTime: string
  endDate: string
  endTime: string
  /** The teacher's own schedule entry, which no page reads. The entry of the student who is marked is `ScheduleUserId`. */
  ScheduleUserID: string
  /** "True" if it is marked complete. No page reads it; `isMarked` is an online meeting's. */
  IsMarked: string

  // The resource of a lesson that is shared or assigned
  resid: string
  /** Its chapter, as the in-class request sends it. `topicid` is that of a preview, and `TopicID` the selected chapter. */
  TopicId: string
}
