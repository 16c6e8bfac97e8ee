import { type Sql, sql } from '../sql/sql'

/**
 * True if a student has handed in work at this time that the copy on the device does not hold. `copy` is its row of
 * `ReviewCopyState`. The report that was stored when the copy was made may have been older than the copy.
 */
export const isUnseenWork = (submittedDate: Sql): Sql =>
  sql`(${submittedDate} is not copy.SubmittedDate and ${submittedDate} >= ifnull(copy.RequestedAt, ''))`
