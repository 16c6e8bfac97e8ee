export interface PreviewKeys {
  // The test or assignment to preview. `assetid` (to assign) and `assetId` (a book) are other keys.
  AssetId: string
  AssetName: string
  /** "inclass" when the preview was opened from a list or the live lesson. */
  typeOfTestPreview: string

  // The assignment to preview
  /** The id that the preview request sends. */
  AssetRefId: string
  /** A copy of `AssetRefId`. */
  assetRefId: string
  /** Its chapter or concept; "0" for none. */
  AssetNodeId: string
  /** The same, but empty for none. */
  topicid: string
  /** "YES" for a preview during a class, which has no header. */
  isInClassQuizOnProgress: 'YES' | 'NO'

  // The row that was last tapped in the list of activities. "Assign" stores the row's `AssetRefId` as the id.
  assignmentId: string
  assignmentName: string
  NodeId: string

  // The test player
  /** Which questions Previous and Next visit. */
  ansunansSel: 'all' | 'answered' | 'unanswered'
  /** The `AssessmentReport` row of the latest submitted attempt. */
  testReportID: string
  /** Set by a submission without a network and by an upload; never cleared, so nothing may depend on it. */
  TestStatus: 'Submitted'
}
