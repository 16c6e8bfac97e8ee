export interface ReviewKeys {
  /** The attempt that the review shows. */
  TestScheduleUserId: string
  /** Cleared by a review download that finds nobody who has submitted. */
  inclassQuizStatus: string

  // The page with all written answers of one attempt
  /** Chooses the key that holds the title: "TestReportTab", "AssignmentReportTab" or "LabActivityReportTab". */
  ReportSelectionVal: string
  AssignmentName: string
  labActivityName: string
  StudentID: string
  StudentName: string
}
