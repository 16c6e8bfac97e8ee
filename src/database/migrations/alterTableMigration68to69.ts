import { NOT_UPLOADED } from '../../base/codes/submissionStates'
import { sql } from '../../base/sql/sql'
import type { Migration } from './migration'

/** A test's result row says whether its remarks wait for the upload. Of rows that wait already that is unknown, so they are sent. */
export const alterTableMigration68to69: Migration = {
  below: 69,
  changes: ['alter table TestReportUserDetails add RemarksWaiting integer default 0'],
  resets: [sql`update TestReportUserDetails set RemarksWaiting = 1 where UploadedStatus = ${NOT_UPLOADED}`],
}
