export interface PreviewKeys {
  // The test or assignment to preview. `assetid` (to assign) and `assetId` (a book) are other keys.
  AssetId: string
  AssetName: string
  /** "inclass" when the preview was opened from a list or the live lesson. */
  typeOfTestPreview: string

  // The test player
  /** Which questions Previous and Next visit. */
  ansunansSel: 'all' | 'answered' | 'unanswered'
  /** The `AssessmentReport` row of the latest submitted attempt. */
  testReportID: string
  /** Set by a submission without a network and by an upload; never cleared, so nothing may depend on it. */
  TestStatus: 'Submitted'
}
