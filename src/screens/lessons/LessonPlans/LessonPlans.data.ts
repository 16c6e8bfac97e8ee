/*
 * Reads the lesson plans of a chapter for one set of creators, and looks up the subject id behind
 * a yearly plan. Each plan is joined to its metadata, from which the duration is taken.
 */
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import { selectRecords } from '../../../database/access'
import { readLessonMetadata } from '../../../flows/lessons/lessonMetadata'
import { type Sharer, sharerOf } from '../../../ui/resources/sharedBy'

export interface LessonPlan {
  id: string
  name: string
  scheduleDetailId: string
  /** Without its unit. */
  duration: string
  sharer: Sharer
}

/**
 * The standard set also takes plans with an empty creator and ignores the user. Any other set
 * matches either creator column, so one stored plan can be in two sets, but it must belong to the
 * current user.
 */
export async function plansOfChapter(topicId: string, createdBy: string): Promise<LessonPlan[]> {
  const ofCreator =
    createdBy === 'standard'
      ? sql`p.CreatedBy in ('standard', '')`
      : sql`${createdBy} in (p.CreatedBy, p.alsoCreatedBy) and p.UserId = ${store.get('UserID')}`
  // The inner join leaves out plans without metadata. "is not 'D'" keeps rows whose
  // TransactionType is null, which "<>" would drop.
  const rows = await selectRecords<Row<'LessonPlanAsset'> & Pick<Row<'UserDefineMetadata'>, 'text'>>(sql`
    select LessonPlanname, LessonPlanId, ScheduleDetailID, SharedByName, SharedByOrgName, m.text
    from LessonPlanAsset p join UserDefineMetadata m on m.packageId = p.LessonPlanId
    where TopicId = ${topicId} and ${ofCreator} and TransactionType is not 'D' order by orderId, p.Id`)
  return rows.map(row => ({
    id: row.LessonPlanId ?? '',
    name: ASCIIToString(row.LessonPlanname),
    scheduleDetailId: row.ScheduleDetailID ?? '0',
    duration: readLessonMetadata(row.text).duration || '0',
    sharer: sharerOf(row),
  }))
}

/** Returns the id of the subject that a yearly plan of the selected section belongs to. */
export async function subjectIdOf(planId: string): Promise<string> {
  // The result is '' when no subject of the section matches.
  const [row] = await selectRecords<Pick<Row<'Subject'>, 'subjectid'>>(sql`
    select subjectid from Subject where planclasid = ${planId} and ClassSectionID = ${store.get('ClassSectionId')} limit 1`)
  return String(row?.subjectid ?? '')
}
