export interface TestKeys {
  // The selection that the assessments open with. The subject "0" stands for placement tests.
  selectedClassId: string
  selectedAcademicYearId: string
  selectedAssessmentText: string
  selectedSubjectId: string
}
