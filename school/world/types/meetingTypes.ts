export interface Meeting {
  id: string
  title: string
  description: string
  creator: { id: string; name: string }
  /** The platform's code of the meeting service: 1, 2, or 3 for any other. */
  type: 1 | 2 | 3
  /** The start: a day counted from today and an hour of it, or the last quarter of an hour before the visitor's first visit. */
  starts: { day: number; hour: number } | 'now'
  minutes: number
  isHeld?: boolean
  className: string
  sectionName: string
  subjectName: string
  /** "~" separates the points of an outcome. */
  plans: readonly { name: string; outcome: string }[]
  students: readonly string[]
}
