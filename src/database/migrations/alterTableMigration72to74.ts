import { createStatement } from '../../base/schema/schema'
import { sql } from '../../base/sql/sql'
import type { Migration } from './migration'

/**
 * Work can leave the lists of pending work, and downloaded copies know when they are behind. Earlier copies count as made from
 * the current report, unless there are signs against it: work that was sent back, or a total that differs from the answers.
 */
export const alterTableMigration72to74: Migration = {
  below: 74,
  changes: [
    createStatement('ReviewCopyState'),
    ...['Test', 'Assignment', 'LabActivity', 'OfflineActivity'].map(table => `ALTER TABLE ${table} ADD LeftPending INTEGER`),
  ],
  resets: [
    sql`insert into ReviewCopyState (ScheduleUserID, SubmittedDate, MarksSecured)
      select ScheduleUserID, SubmittedDate, MarksSecured from AssignmentReportUserDetails
      where ScheduleUserID in (select ScheduledUserId from AssignmentPreview_metadata where mode = 'offline') and ExtendedEndDate is null
      union all select ScheduleUserID, SubmittedDate, MarksSecured from LabActivityReportUserDetails
      where ScheduleUserID in (select ScheduledUserId from Activities_metadata where mode = 'offline')
      union all select ScheduleUserID, SubmittedDate, iif(UploadedStatus = '0', MarksSecured, null) from TestReportUserDetails
      where ScheduleUserID in (select ScheduleUserID from AssessmentTrackSubmitted where mode = 'downloaded')`,
  ],
}
