/** A test, lab activity or assignment that is scheduled for the signed-in user. Dates are texts as the tables keep them. */
export interface ListedActivity {
  state: 'yetToStart' | 'rejected' | 'overdue' | 'submitted' | 'yetToUpload' | 'inProgress'
  /** `TEST_ACTIVITY`, `LAB_ACTIVITY` or `ASSINGMENT_ACTIVITY`. */
  type: string
  name: string
  assetId: string
  scheduleId: string
  scheduleUserId: string
  startDate: string
  endDate: string
  /** The new due date after a rejection. */
  extendedDate?: string
  submittedDate?: string
  obtainedMarks?: number
  totalMarks?: number
  downloadState: number
  sizeInMb?: string | null
  termAssessmentId?: string | number
  /** Its weight in the term assessment, in per cent. */
  weightage?: number
  /** "RevisionTest" marks a practice test. */
  assetSubTypeName: string
  noOfSubmitted: number
  noOfSubmission: number
}

/**
 * What the page with the list provides. An opener resolves when its work has ended. It downloads what is not on the device,
 * and with `META_DATA_PACKAGE_OFFLINE_SUBMITTED` it uploads the attempt instead of opening it.
 */
export interface ActivityHost {
  testClick(assetId: string, scheduleUserId: string, name: string, downloadState: number): unknown
  activityClick(assetId: string, scheduleUserId: string, name: string, downloadState: number): unknown
  assignmentClick(assetId: string, scheduleUserId: string, scheduleId: string, name: string, downloadState: number): unknown
  openSubmittedAssignment(activity: ListedActivity): unknown
  /** Redraws the rows of a schedule user with changed values. */
  updateRows(scheduleUserId: string, changes: Partial<ListedActivity>): void
}

// The states of an activity by the clock, and the values of `Tests_metadata.status`.
export const ACTIVITY_YET_TO_START = 'YetToStart'
export const ACTIVITY_IN_PROGRESS = 'InProgress'
export const ACTIVITY_OVERDUE = 'Overdue'
export const ACTIVITY_COMPLETED = 'Completed'
export const ACTIVITY_REJECTED = 'Rejected'
/** Submitted on this device, but not yet received by the school. */
export const ACTIVITY_YET_TO_UPLOAD = 'YetToUpload'
