/** The student whose assignment or lab activity is shown. The marking pages themselves read the student's row. */
export interface EvaluationKeys {
  /** A number, or "--". */
  MarksSecured: string
  TotMarks: string
  /** In their stored, escaped form. */
  Remarks: string
  SubmittedDate: string
  /** "1" when the work is graded by rubrics. */
  isGradableAsset: string
  rejectedStatus: 'rejected' | 'evaluated' | 'Notrejected'
  extendedEndDate: string
  AssetIdLabRev: string
  TopicIDLabRev: string
}
