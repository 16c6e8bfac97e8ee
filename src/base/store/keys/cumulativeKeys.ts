export interface CumulativeKeys {
  // The last choice in the cumulative report. The class section's id is in `ClassSectionId`.
  /** Id of the academic year. */
  YearSelection: string
  ClassSelectionName: string
  /** Id of the assessment. */
  AssessmentSelection: string
  AssessmentSelectionName: string

  // The student whose summary is shown, with `StudentName` and `ClassId`
  /** From the row that was tapped. The student who is marked is `StudentID`. */
  studentId: string
  StdMarksScored: string
  /** Begins with a blank. */
  StdTotalMarks: string
  /** The classification, such as "First Class". */
  StdClass: string
  StdRank: string
}
