export interface CatalogueKeys {
  // The list of a subject's assets
  /** The kind of work followed by "ReportTab". The page with all written answers of an attempt chooses its title by it. */
  ReportSelectionVal: string
  assetAssignedType: 'all' | '.assignedTopic' | '.unAssignedTopic'
  createdByClassName: 'all' | 'Shared' | 'Pedagogist' | 'Me'
  /** "1" after an assessment was assigned, whose schedule is not stored. */
  RefreshRequired: string
  typeOfAction: 'Manage'

  // The test schedule whose students are changed. Dates are in the database's format.
  manageType: 'Test'
  /** Its id, from the list of schedules. The schedule of the attempt under review is `ScheduleId`. */
  scheduleId: string
  /** The test's name in its stored, escaped form. */
  addUserHeadingName: string
  TestStartDate: string
  TestEndDate: string
  AssignedOn: string
  /** How many minutes after the start students may still be added. */
  AddUserExpiryTime: string
  /** What `checkForAddUserCondition` gave when the list of schedules was drawn. */
  conditionToAddUsers: string
}
