import { DOWNLOADED_TEST_REVIEW, type ONLINE_TEST_REVIEW } from '../../base/codes/submissionStates'
import { type Sql, sql } from '../../base/sql/sql'
import { hasRows } from '../../database/access'

/** The `ViewType` of all rows of a review. */
export const REVIEW = 'Review'

/** Online rows are a working copy of the attempt on the screen; downloaded rows stay until the next download. */
export type ReviewMode = typeof ONLINE_TEST_REVIEW | typeof DOWNLOADED_TEST_REVIEW

const IS_DOWNLOADED = sql`ViewType = ${REVIEW} and mode = ${DOWNLOADED_TEST_REVIEW}`

/** Whether answers that meet the condition were downloaded for review without a network. */
export const hasDownloadedAnswers = (condition: Sql = sql`true`) =>
  hasRows(sql`AssessmentTrackSubmitted where ${condition} and ${IS_DOWNLOADED}`)

/** Selects the students whose answers were downloaded. */
export const studentsWithAnswers = sql`select ScheduleUserID from AssessmentTrackSubmitted where ${IS_DOWNLOADED}`

export const isAttemptDownloaded = (scheduleUserId: string | null) => hasDownloadedAnswers(sql`ScheduleUserID = ${scheduleUserId}`)
