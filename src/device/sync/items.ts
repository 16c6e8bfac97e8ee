import { rowInsertion } from '../../base/sql/insertion'
import { name, sql } from '../../base/sql/sql'
import { ASCIIToString } from '../../base/text/text'
import type { SyncCategory } from '../../plugin/synchronisation'
import { transaction } from '../database/client'
import { storeCategoryTime, syncRecordOf } from './record'
import type { SyncReply } from './replyReader'

/** The unit of synchronisation: one request and one transaction. */
export interface Item {
  name: SyncCategory | 'PLAN'
  /** Names the item to the teacher. */
  title: string
  /** Set only for a subject's content. */
  planClassId: string
  /** The school's time at the last update; empty to request everything. */
  time: string
  store(reply: SyncReply): Promise<void>
}

const titles: Record<SyncCategory, string> = {
  SUBJECT_DETAILS: 'List of subjects',
  LEARNING_TOOL: 'Learning tools',
  CONTANCT_DETAILS: 'Contact details',
  NOTIFICATION_COUNT: 'Number of notifications',
  DISCLAIMER: 'Content disclaimers',
}

export const categoryItem = (userId: string, category: SyncCategory): Item => ({
  name: category,
  title: titles[category],
  planClassId: '',
  time: syncRecordOf(userId).times[category] ?? '',
  async store({ statements, time }) {
    await transaction([...(category === 'SUBJECT_DETAILS' ? deleteOtherUsersRows(userId) : []), ...statements])
    storeCategoryTime(userId, category, time)
  },
})

/** Screens assume that every stored class belongs to the signed-in teacher. */
const deleteOtherUsersRows = (userId: string) =>
  (['ClassSection', 'Subject', 'LicenseTracking', 'Theme', 'Topic'] as const).map(
    table => sql`delete from ${name(table)} where UserID <> ${userId}`,
  )

export interface Plan {
  classId: string
  planClassId: string
  /** "Science (Class VII)" */
  title: string
  isDownloaded: 0 | 1
  /** Whether the teacher has set up the class, be it with the plans of an earlier year. */
  isClassSetUp: 0 | 1
  time: string
}

/** Returns the teacher's current subject plans, and whether each is completely downloaded. */
export async function plansOf(userId: string): Promise<Plan[]> {
  const [plans] = await transaction([
    sql`select Content.ClassId as classId, SubjectID as planClassId, Content.LastSyncTime as time,
        Content.Downloaded = 1 and ifnull(Lessons.Downloaded, 0) = 1 and ifnull(Tests.Downloaded, 0) = 1 as isDownloaded,
        Content.ClassId in (select ClassId from LicenseTracking where UserID = ${userId} and Downloaded = 1) as isClassSetUp,
        ifnull((
          select subjectname || ' (Class ' || ClassName || ')' from Subject join ClassSection using (UserID, ClassSectionID)
          where UserID = ${userId} and planclasid = Content.SubjectID), 'Subject ' || Content.SubjectID) as title
      from LicenseTracking as Content
      left join PrepackgedLessonPlanDownload as Lessons on (Lessons.ClassId, Lessons.PlanClassId) = (Content.ClassId, SubjectID)
      left join PrepackgedTestDownload as Tests on (Tests.ClassId, Tests.PlanClassId) = (Content.ClassId, SubjectID)
      where UserID = ${userId} and isUserTaged = 1`,
  ])
  return (plans as unknown as Plan[]).map(plan => ({ ...plan, title: ASCIIToString(plan.title) }))
}

export const planItem = (userId: string, { classId, planClassId, title, isDownloaded, time }: Plan): Item => ({
  name: 'PLAN',
  title,
  planClassId,
  time: isDownloaded ? time : '',
  store: async reply => {
    await transaction([...reply.statements, ...markDownloaded(userId, classId, planClassId, reply.time)])
  },
})

/** Returns statements that mark a subject as downloaded. They run last in its transaction, so a marked subject is always complete. */
const markDownloaded = (userId: string, ClassId: string, PlanClassId: string, LastSyncTime: string) => [
  sql`update LicenseTracking set Downloaded = 1, LastSyncTime = ${LastSyncTime}
    where UserID = ${userId} and ClassId = ${ClassId} and SubjectID = ${PlanClassId}`,
  rowInsertion('PrepackgedLessonPlanDownload', { ClassId, PlanClassId, Downloaded: 1, LastSyncTime }),
  rowInsertion('PrepackgedTestDownload', { ClassId, PlanClassId, Downloaded: 1, LastSyncTime }),
]
