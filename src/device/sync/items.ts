import { rowInsertion } from '../../base/sql/insertion'
import { name, sql } from '../../base/sql/sql'
import type { SyncCategory } from '../../plugin/synchronisation'
import { transaction } from '../database/client'
import { storeCategoryTime, syncRecordOf } from './record'
import type { SyncReply } from './replyReader'

/** What the school is asked for at once, and what is stored at once. */
export interface Item {
  name: SyncCategory | 'PLAN'
  /** For the content of a subject. */
  planClassId: string
  /** The school's time when it was last brought up to date; empty for everything. */
  time: string
  store(reply: SyncReply): Promise<void>
}

export const categoryItem = (userId: string, category: SyncCategory): Item => ({
  name: category,
  planClassId: '',
  time: syncRecordOf(userId).times[category] ?? '',
  async store({ statements, time }) {
    await transaction([...(category === 'SUBJECT_DETAILS' ? removalOfOthers(userId) : []), ...statements])
    storeCategoryTime(userId, category, time)
  },
})

/** Screens take every class for one of the signed-in teacher's. */
const removalOfOthers = (userId: string) =>
  (['ClassSection', 'Subject', 'LicenseTracking', 'Theme', 'Topic'] as const).map(
    table => sql`delete from ${name(table)} where UserID <> ${userId}`,
  )

interface Plan {
  classId: string
  planClassId: string
  isDownloaded: 0 | 1
  time: string
}

/** The subjects that the teacher has now, and whether everything for them is on the device. */
export async function plansOf(userId: string): Promise<Plan[]> {
  const [plans] = await transaction([
    sql`select Content.ClassId as classId, SubjectID as planClassId, Content.LastSyncTime as time,
        Content.Downloaded = 1 and ifnull(Lessons.Downloaded, 0) = 1 and ifnull(Tests.Downloaded, 0) = 1 as isDownloaded
      from LicenseTracking as Content
      left join PrepackgedLessonPlanDownload as Lessons on (Lessons.ClassId, Lessons.PlanClassId) = (Content.ClassId, SubjectID)
      left join PrepackgedTestDownload as Tests on (Tests.ClassId, Tests.PlanClassId) = (Content.ClassId, SubjectID)
      where UserID = ${userId} and isUserTaged = 1`,
  ])
  return plans as unknown as Plan[]
}

export const planItem = (userId: string, { classId, planClassId, isDownloaded, time }: Plan): Item => ({
  name: 'PLAN',
  planClassId,
  time: isDownloaded ? time : '',
  store: async reply => {
    await transaction([...reply.statements, ...marksOf(userId, classId, planClassId, reply.time)])
  },
})

/** They come last, in the same transaction: a subject counts as downloaded only when everything for it is there. */
const marksOf = (userId: string, ClassId: string, PlanClassId: string, LastSyncTime: string) => [
  sql`update LicenseTracking set Downloaded = 1, LastSyncTime = ${LastSyncTime}
    where UserID = ${userId} and ClassId = ${ClassId} and SubjectID = ${PlanClassId}`,
  rowInsertion('PrepackgedLessonPlanDownload', { ClassId, PlanClassId, Downloaded: 1, LastSyncTime }),
  rowInsertion('PrepackgedTestDownload', { ClassId, PlanClassId, Downloaded: 1, LastSyncTime }),
]
