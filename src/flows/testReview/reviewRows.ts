import { DOWNLOADED_TEST_REVIEW, type ONLINE_TEST_REVIEW } from '../../base/codes/submissionStates'
import { type Sql, sql } from '../../base/sql/sql'
import { selectRecords } from '../../database/access'

/** The `ViewType` of all rows of a review. */
export const REVIEW = 'Review'

/** Online rows are a working copy of the attempt on the screen; downloaded rows stay until the next download. */
export type ReviewMode = typeof ONLINE_TEST_REVIEW | typeof DOWNLOADED_TEST_REVIEW

/** Whether answers that meet the condition were downloaded for review without a network. */
export async function hasDownloadedAnswers(condition: Sql = sql`true`): Promise<boolean> {
  const rows = await selectRecords(sql`
    select 1 from AssessmentTrackSubmitted where ${condition} and ViewType = ${REVIEW} and mode = ${DOWNLOADED_TEST_REVIEW} limit 1`)
  return rows.length > 0
}

export const isAttemptDownloaded = (scheduleUserId: string | null) => hasDownloadedAnswers(sql`ScheduleUserID = ${scheduleUserId}`)
