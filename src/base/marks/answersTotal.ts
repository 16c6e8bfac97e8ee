import { type Sql, sql } from '../sql/sql'

/** The total of an attempt's answers for review. A question with several answer rows counts once. */
export const answersTotal = (scheduleUserId: string | Sql): Sql => sql`(
  select total(Marks)
  from (select distinct QuestionID, Marks from AssessmentTrackSubmitted where ScheduleUserID = ${scheduleUserId} and mode is not null))`
