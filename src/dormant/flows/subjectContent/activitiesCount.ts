/*
 * Adds up five counts in one query and returns the total as text, such as '06' for 6.
 */
import { sql } from '../../../base/sql/sql'
import { appendZeroIfSingleDigit } from '../../../base/text/text'
import { selectRecords } from '../../../database/access'

/** Counts the tests, lessons, assignments, lab activities and resources of a lesson plan; at least two digits. */
export async function getActivitiesCount(lessonPlanId: string, subjectId: string, topicId: string): Promise<string> {
  const ofPlan = sql`LessonPlanId = ${lessonPlanId}`
  // Applied to each table except `Lesson_metadata`, whose lessons count for the plan whatever
  // their topic. Resources name the plan in `LessonPlanAssetId` and must also be shared and
  // displayed.
  const ofTopic = sql`SubjectId = ${subjectId} and TopicId = ${topicId}`
  // The outer select has no `from`, so it yields a single row even when each count is 0.
  const [row] = await selectRecords<{ total: number }>(sql`
    select (select count(*) from Tests_metadata where ${ofPlan} and ${ofTopic})
      + (select count(*) from Lesson_metadata where ${ofPlan})
      + (select count(*) from Assignment_metadata where ${ofPlan} and ${ofTopic})
      + (select count(*) from Activities_metadata where ${ofPlan} and ${ofTopic})
      + (select count(*) from LessonResources where LessonPlanAssetId = ${lessonPlanId} and IsShared = '1' and IsDisplay = 1 and ${ofTopic})
      as total`)
  return appendZeroIfSingleDigit(row?.total ?? 0)
}
