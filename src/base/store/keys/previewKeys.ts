export interface PreviewKeys {
  // The test or assignment to preview
  /** The older catalogue assigns and manages it too. The assign page has `assetid`, and the web reports have the book in `assetId`. */
  AssetId: string
  AssetName: string
  /** "inclass" when the preview was opened from a list or the live lesson. */
  typeOfTestPreview: string

  // The assignment to preview
  /** The id that the preview request sends. */
  AssetRefId: string
  /** A copy of `AssetRefId` that no page reads. */
  assetRefId: string
  /** Its chapter or concept; "0" for none. */
  AssetNodeId: string
  /** The same, but empty for none. The older catalogue reads it too. `TopicId` belongs to work in class, `TopicID` to the web app. */
  topicid: string
  /** "YES" for a preview during a class, which has no header. */
  isInClassQuizOnProgress: 'YES' | 'NO'

  // The row that was last tapped in the list of activities. "Assign" stores the row's `AssetRefId` as the id. No page reads these keys:
  // `AssignmentId` and `AssignmentName` are a schedule's.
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
