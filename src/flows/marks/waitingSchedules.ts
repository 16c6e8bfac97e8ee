import { studentWaits, type WaitingKind, waitingKinds } from '../../base/marks/waiting'
import type { ColumnName } from '../../base/schema/schema'
import { name, sql } from '../../base/sql/sql'
import { ASCIIToString } from '../../base/text/text'
import { selectRecords } from '../../database/access'
import type { WaitingSchedule } from '../../ui/marks/reviewUploadChoices'

/** Returns the schedules that have waiting students: assignments, then lab activities, then tests. */
export const waitingSchedules = async () =>
  (await Promise.all([getOffAssignmentEvalCnt(), getOffLabActEvalCnt(), getOffTestEvalCnt()])).flat()

// These return the schedules, not their number.
const getOffAssignmentEvalCnt = () => schedulesOfKind('assignment', 'AssignmentName')
const getOffLabActEvalCnt = () => schedulesOfKind('labActivity', 'LabActivityName')
const getOffTestEvalCnt = () => schedulesOfKind('test', 'TestName')

async function schedulesOfKind(kind: WaitingKind, titleColumn: ColumnName): Promise<WaitingSchedule[]> {
  const { schedules, students, id } = waitingKinds[kind]
  const rows = await selectRecords<WaitingSchedule>(sql`
    select distinct ${kind} as kind, ${name(id)} as id, ${name(titleColumn)} as title,
      coalesce(cast(SubmittedNoStuds as integer), 0) as submitted, evaluated
    from ${name(schedules)}
    join (select ${name(id)}, count(*) as evaluated from ${name(students)} where ${studentWaits()} group by 1) using (${name(id)})`)
  return rows.map(row => ({ ...row, title: ASCIIToString(row.title) }))
}

/** Whether the browser may clear the app's storage, and the waiting marks with it. */
export const isStorageAtRisk = async () => !(await navigator.storage.persisted().catch(() => false))
