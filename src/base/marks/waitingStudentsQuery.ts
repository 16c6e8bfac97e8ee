/*
 * Builds one query for the students with unsent marks, remarks or levels, with one select for each
 * entry of `waitingKinds`.
 */
import { name, type Sql, sql } from '../sql/sql'
import type { ScheduleScope } from './editRemarks'
import { studentWaits, type WaitingKind, waitingKinds } from './waiting'

export interface WaitingStudent extends ScheduleScope {
  kind: WaitingKind
  scheduleId: string
  scheduleUserId: string
  studentId: string
  /** As stored, with encoded apostrophes. */
  fullName: string | null
}

/** Selects the teacher's `WaitingStudent`s, or only the one given. Class section and subject are those of the schedule's row. */
export function waitingStudentsQuery(userId: string, scheduleUserId?: string): Sql {
  const isWanted = scheduleUserId === undefined ? sql`true` : sql`student.ScheduleUserID = ${scheduleUserId}`
  // The join also compares `UserID`, so a student's row meets only a schedule row of the same
  // teacher. Grouping leaves one row for each `ScheduleUserID` within a kind, even if the join
  // finds several.
  const selections = Object.entries(waitingKinds).map(
    ([kind, { schedules, students, id }]): Sql => sql`
      select ${kind} as kind, student.${name(id)} as scheduleId, cast(student.ScheduleUserID as text) as scheduleUserId,
        StudentID as studentId, UserFullName as fullName,
        student.UserID as userId, ClassSectionID as classSectionId, subjectid as subjectId
      from ${name(students)} student join ${name(schedules)} using (${name(id)}, UserID)
      where student.UserID = ${userId} and ${isWanted} and ${studentWaits()}
      group by student.ScheduleUserID`,
  )
  // Without a start value, `reduce` needs at least one kind. `kind` differs between the selects,
  // so `union all` repeats no row.
  return selections.reduce((all, next) => sql`${all} union all ${next}`)
}
