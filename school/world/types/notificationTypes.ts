export interface Notification {
  id: string
  teacherId: string
  /** The platform's code: 1 a message, 2 to 4 assigned work, 5 a quiz, 12 the welcome, 30 and above an online meeting. */
  type: number
  /** Left out for a notification that the system made. */
  sender?: { firstName: string; lastName: string }
  title: string
  /** Markup. */
  message: string
  /** How long before the visitor's first visit it was sent. */
  ageInDays: number
  isRead: boolean
  isUrgent?: boolean
  isQuiz?: boolean
  /** The schedule that it is about. */
  work?: { assetTypeName: string; planId: string; subjectId: string; scheduleId: string }
}
