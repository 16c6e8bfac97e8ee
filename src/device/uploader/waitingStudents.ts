/*
 * Finds the students whose evaluations wait on the device, with one query over the different kinds
 * of work, and tells whether a given student still waits. Both functions leave the decision to
 * `studentWaits`, so they share one rule.
 */
import type { ScheduleScope } from '../../base/marks/editRemarks'
import { studentWaits, type WaitingKind, waitingKinds } from '../../base/marks/waiting'
import { name, type Sql, sql } from '../../base/sql/sql'
import { selectRows } from '../database/client'

export interface WaitingStudent extends ScheduleScope {
  kind: WaitingKind
  scheduleId: string
  scheduleUserId: string
  studentId: string
  /** As stored, with encoded apostrophes. */
  fullName: string | null
}

/** Returns the teacher's waiting students, or only the one given. Class section and subject are those of the schedule's row. */
export function waitingStudents(userId: string, scheduleUserId?: string): Promise<WaitingStudent[]> {
  // Only undefined selects everyone; an empty id would still be compared.
  const isWanted = scheduleUserId === undefined ? sql`true` : sql`student.ScheduleUserID = ${scheduleUserId}`
  // Tables and id column differ by kind, hence `name`. Grouping leaves one row per student within
  // a kind, however many the join yields.
  const selections = Object.entries(waitingKinds).map(
    ([kind, { schedules, students, id }]): Sql => sql`
      select ${kind} as kind, student.${name(id)} as scheduleId, cast(student.ScheduleUserID as text) as scheduleUserId,
        StudentID as studentId, UserFullName as fullName,
        student.UserID as userId, ClassSectionID as classSectionId, subjectid as subjectId
      from ${name(students)} student join ${name(schedules)} using (${name(id)}, UserID)
      where student.UserID = ${userId} and ${isWanted} and ${studentWaits()}
      group by student.ScheduleUserID`,
  )
  // Without a start value, `reduce` needs at least one kind.
  return selectRows<WaitingStudent>(selections.reduce((all, next) => sql`${all} union all ${next}`))
}

export async function isWaiting(scheduleUserId: string): Promise<boolean> {
  // With no table to read, this gives one row if the condition holds and none otherwise.
  const rows = await selectRows(sql`select 1 where ${studentWaits(sql`${scheduleUserId}`)}`)
  return rows.length > 0
}
