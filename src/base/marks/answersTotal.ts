import { type Sql, sql } from '../sql/sql'

/** The total of an attempt's answers for review. A question with several answer rows counts once. */
export const answersTotal = (scheduleUserId: string | Sql): Sql => sql`(
  select total(Marks)
  from (select distinct QuestionID, Marks from AssessmentTrackSubmitted where ScheduleUserID = ${scheduleUserId} and mode is not null))`

/** The rows of an attempt's answers whose marks the school lacks. */
export const waitingAnswers = (scheduleUserId: string | Sql): Sql =>
  sql`AssessmentTrackSubmitted where ScheduleUserID = ${scheduleUserId} and IsEvaluated = 1`

/**
 * The total for the attempt's row in `TestReportUserDetails` once its answers are marked, in its shortest form, "8" or "7.5".
 * The school's total stays until the next report if the answers are an old copy's, since theirs is wrong.
 */
export const markedTotal = (scheduleUserId: string | Sql): Sql => sql`iif(
  exists (select 1 from ReviewCopyState where ScheduleUserID = ${scheduleUserId} and IsBehind = 1),
  MarksSecured,
  format('%.10g', ${answersTotal(scheduleUserId)}))`
