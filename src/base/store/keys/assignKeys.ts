export interface AssignKeys {
  // The work that the assign page offers
  /** "1" launches it in class, "2" assigns one item, "3" shares a resource, "4" assigns all assets of a lesson plan. */
  launchOrAssign: '1' | '2' | '3' | '4'
  /** The kind of work, as requests and messages name it. */
  inClassScType: 'Test' | 'Assignment' | 'LabActivity' | 'Learning Resource' | 'Assets'
  /** What the request assigns: the asset id, or for a whole lesson plan all ids joined by commas. Previews go by `AssetId`. */
  assetid: string
  /** For a whole lesson plan: the type of each asset in `assetid`, joined by commas. */
  AssignmentType: string
  resName: string
  resType: string
  /** The lesson plan that the item belongs to, or the item's own id. */
  lessonPlanAssetId: string
  /** The chapter of an item that is assigned from a lesson. */
  inClassTopicId: string
  /** Its stage code and its resource id in that lesson. */
  inclassCode: string
  inclassResourceId: string

  // What the teacher chose there
  AssignClassId: string
  AssignClassSectionId: string
  /** In milliseconds. No page reads them; work that is scheduled in class has `StartDateTimems` and `EndDateTimems`. */
  StartDateTimeMS: string
  EndDateTimeMS: string
  /** The id of the assignment type. */
  ActivityPoolTypeID: string
  /** The schedule that was made last. */
  inClassscheduleid: string
}
