export interface TestKeys {
  // The selection that the assessments open with. The subject "0" stands for placement tests.
  selectedClassId: string
  selectedAcademicYearId: string
  selectedAssessmentText: string
  selectedSubjectId: string
  /** The section whose marks or answer sheets are shown; empty until one is chosen. */
  selectedSectionId: string
  // The student who is marked question by question
  evaluateScheduleUserId: string
  evaluateStudentID: string
  evaluateStudentFullName: string

  /**
   * The test that a list's action began from: its asset id, but for marks and answer sheets its assessment id. The id of a test's
   * schedule is `TestId`.
   */
  testId: string
  /** Its name, which no page reads. Student lists show `TestName`. */
  testName: string
  /** The quiz whose ranking is shown. */
  quizAssessmentID: string
}
