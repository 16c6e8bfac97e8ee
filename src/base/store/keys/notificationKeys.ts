export interface NotificationKeys {
  // The notification that was tapped
  notificationId: string
  /** "1" when the system made it. */
  isAuto: string
  /** The kind of work that it is about. */
  assetTypeName: 'Test' | 'LearningResources' | 'Other'
  /** Its subject. No page reads it; they show `SubjectName`. */
  subjectName: string
  /** "1" when a notification led to a subject's content. */
  fromNotification: string

  // The online meeting that was started or joined
  meetingId: string
  /** "False" until the meeting is reported as held. `IsMarked` is that of a period. */
  isMarked: string

  // When the older header last asked for updates
  alertDateTimeInvokeWebservice: string
  taskToDodateTimeInvokeWebservice: string
}
