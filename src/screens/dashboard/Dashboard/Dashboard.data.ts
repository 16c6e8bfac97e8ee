/*
 * Reads what the dashboard shows for one class section and subject: the course, the counts of its
 * work and the schedules of one tab. The three reads do not depend on each other and run together,
 * so a failure of one fails the whole. `isTaught` uses the same course query, so both agree on
 * which courses the teacher has.
 */
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import { hasRows, selectRecords } from '../../../database/access'
import { type ListedSchedule, listSchedules, loadScheduleCounts, type OwnCourse } from '../../../flows/assignedWork/scheduleLists'

type Counts = Awaited<ReturnType<typeof loadScheduleCounts>>

/**
 * The tabs are the keys of the counts, so the two cannot drift apart.
 */
export type WorkTab = keyof Counts

/** The pending work of one class section and subject. */
export interface Work {
  /** Undefined while no course is chosen, or if the teacher no longer has it. */
  course: { sectionName: string; subjectName: string; planId: string; isWorkFetched: boolean } | undefined
  counts: Counts
  schedules: ListedSchedule[]
}

export async function readWork(ids: OwnCourse, tab: WorkTab): Promise<Work> {
  const [course, counts, schedules] = await Promise.all([describeCourse(ids), loadScheduleCounts(ids), listSchedules(tab, ids)])
  return { course, counts, schedules }
}

/**
 * The join matches the user as well as the section, and both rows must be tagged, so losing either
 * the section or the subject gives undefined.
 */
async function describeCourse({ classSectionId, subjectId }: OwnCourse): Promise<Work['course']> {
  const [row] = await selectRecords<Row<'Subject'> & Pick<Row<'ClassSection'>, 'ClassSectionName'>>(sql`
    select ClassSectionName, Subject.* from Subject join ClassSection using (ClassSectionID, UserID)
    where UserID = ${store.get('UserID')} and ClassSectionID = ${classSectionId} and subjectid = ${subjectId}
      and Subject.isUserTaged = 1 and ClassSection.isUserTaged = 1`)
  return (
    row && {
      sectionName: ASCIIToString(row.ClassSectionName),
      subjectName: ASCIIToString(row.subjectname),
      planId: row.planclasid ?? '',
      isWorkFetched: row.IsWorkFetched === 1,
    }
  )
}

/** Whether the teacher has this course now. */
export const isTaught = async (ids: OwnCourse) => (await describeCourse(ids)) !== undefined

/**
 * A question that is null is not counted either, because comparing null is never true in SQL.
 */
export const hasSecurityQuestion = () => hasRows(sql`UserDetails where UserID = ${store.get('UserID')} and SecurityQuestion <> ''`)
