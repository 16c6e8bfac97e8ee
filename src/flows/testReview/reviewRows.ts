import { DOWNLOADED_TEST_REVIEW, type ONLINE_TEST_REVIEW } from '../../base/codes/submissionStates'
import { sql } from '../../base/sql/sql'
import { selectRecords } from '../../database/access'

/** The `ViewType` of all rows of a review. */
export const REVIEW = 'Review'

/** Online rows are a working copy of the attempt on the screen; downloaded rows stay until the next download. */
export type ReviewMode = typeof ONLINE_TEST_REVIEW | typeof DOWNLOADED_TEST_REVIEW

/** Whether the attempt can be reviewed without a network. */
export async function isAttemptDownloaded(scheduleUserId: string): Promise<boolean> {
  const rows = await selectRecords(sql`
    select 1 from AssessmentTrackSubmitted
    where ScheduleUserID = ${scheduleUserId} and ViewType = ${REVIEW} and mode = ${DOWNLOADED_TEST_REVIEW} limit 1`)
  return rows.length > 0
}
