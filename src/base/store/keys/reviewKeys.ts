export interface ReviewKeys {
  /** The attempt that the review shows. */
  TestScheduleUserId: string

  // The page with all written answers of one attempt
  /** No page writes it; `assignmentName` is a row of the activities. */
  AssignmentName: string
  labActivityName: string
  /** The student whose work or observation was opened for marking; `Rubrics` reads it too. `studentId` is the cumulative report's. */
  StudentID: string
  StudentName: string
}
