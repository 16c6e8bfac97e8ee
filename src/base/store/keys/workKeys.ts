export interface WorkKeys {
  // The schedule whose students are listed
  /** Id of a test's schedule. An assessment's id is `testId`. */
  TestId: string
  /** The name of that test, as the lists of its students and the review show it. `testName` is written by the lists of tests. */
  TestName: string
  /** "RevisionTest" and "PenAndPaper" change list and review. The tables spell the latter "Pen and Paper". */
  AssetSubTypeName: string
  /** Id of an assignment's schedule. `assignmentId` is a row of the activities. */
  AssignmentId: string
  LabActivityId: string
  LessonId: string
  /** "True" when the test has questions that the teacher marks. */
  isEssayType: string
  /** Id of an observation's schedule. */
  OfflineActivityId: string
  /** "1" when the observation is marked by rubrics. */
  EvaluationType: string
  /** Id of the schedule, not of the resource. */
  LearningResourceId: string
  LearningResourceName: string
  /** Whether the student list is opened for marking, or as a report with a summary. */
  testAction: 'evaluate' | 'report'
  /** The kind of work that report and grading pages show, such as "Test". */
  ScType: string
  // The schedule's period as display texts. Their format depends on the opener; prefer the schedule's row.
  evaluateStartDate: string
  evaluateEndDate: string

  // The attempt that is reviewed. Name and remarks are in their stored, escaped form.
  /** The schedule entry of the student who is marked. `ScheduleUserID` is the teacher's own, `scheduleUserId` a practice attempt's. */
  ScheduleUserId: string
  /** The test's schedule, from the list of its students. The schedule whose students are changed is `scheduleId`. */
  ScheduleId: string
  AssetIdForRev: string
  TopicIdForRev: string
  StudentIDForRev: string
  /** "true" if the review was opened from the report of a quiz in class, to which it returns. */
  isReviewInClass: string
  StudFullNameForRev: string
  RemarksForRev: string

  // The class section and subject whose pending work the classic dashboard counts
  DashboardClassSectionId: string
  DashboardsubjectId: string
  /** "true" if the teacher chose them with "GO". Otherwise they are those of the selected period. */
  isDashboardCourseChosen: string
  /** "1" after a synchronisation that the classic dashboard started. */
  dashboardSyncClicked: string
  /** The heading of a period, not activities: the one whose counts that dashboard drew last. "null" makes it draw them again. */
  ActivitiesRendered: string
}
