import {
  NOT_UPLOADED,
  NOTATTEMPTEDSTUDENTS,
  SUBMITTED_AND_MARKED,
  SUBMITTED_AND_NOT_MARKED,
  SUBMITTED_AND_REJECTED,
} from '../../base/codes/submissionStates'
import { MARKS_NOT_UPDATED } from '../../base/marks/editRemarks'
import type { MaximumMarks } from '../../base/marks/marksAndRemarks'
import { workInputProblem } from '../../base/marks/marksRules'
import { typedValues, type ValueName, type ValueTexts, valueNames } from '../../base/marks/typedValues'
import { waitingKinds } from '../../base/marks/waiting'
import { name, type Sql, sql } from '../../base/sql/sql'
import { ERROR_RECORD_UPDATION_FAILED } from '../../base/text/messages'
import { ASCIIToString } from '../../base/text/text'
import { withErrorToast } from '../../database/databaseFailures'
import { busyWithHeaderLocked } from '../../frame/lifecycle/busy'
import { type UploadOutcome, type UploadOutcomes, uploadStudents } from '../../plugin/reviewUploader'
import { transaction } from '../../plugin/SQLite'
import { CustomMessage, toastedFailure } from '../../plugin/toast'

type WorkKind = 'assignment' | 'labActivity'

/** What the teacher has typed for one student. A value that she has not changed is left out, and stays as the school has it. */
interface Evaluation extends Partial<ValueTexts> {
  scheduleUserId: string
  maximum: MaximumMarks
}

/**
 * Saves marks and remarks of an assignment or a lab activity: checks them, stores them on the device, uploads them and
 * tells the teacher. Resolves with an outcome for each student, in their order; whatever it is, the values are stored.
 * Rejects, after a toast, if they are invalid or could not be stored: the page must then keep them.
 */
export const updateRemarks = (kind: WorkKind, evaluations: readonly Evaluation[]): Promise<UploadOutcome[]> =>
  busyWithHeaderLocked(async () => {
    for (const { marks, remarks, maximum } of evaluations) {
      const problem = workInputProblem(marks, remarks, maximum)
      if (problem) throw toastedFailure(problem)
    }
    const names = await storeEvaluations(kind, evaluations)
    const outcomes = await uploadSavedMarks(evaluations.map(({ scheduleUserId }) => scheduleUserId))
    toastOutcomes(outcomes, names)
    return outcomes
  })

/**
 * Stores and flags the values in one transaction, and returns the students' names. The result "NA" says that the school holds
 * the work as unmarked, which the status no longer tells. Work that was sent back, which the page may not know yet, takes no marks:
 * they would count for the next hand-in.
 */
async function storeEvaluations(kind: WorkKind, evaluations: readonly Evaluation[]): Promise<string[]> {
  const updates = evaluations.map(
    ({ scheduleUserId, ...typed }) => sql`
      update ${name(waitingKinds[kind].students)} set ${[
        ...valueNames.flatMap(value => assignments(value, typed[value])),
        sql`ResultStat = iif(status = ${SUBMITTED_AND_NOT_MARKED}, ${NOTATTEMPTEDSTUDENTS}, ResultStat)`,
        sql`status = ${SUBMITTED_AND_MARKED}`,
        sql`UploadedStatus = ${valueNames.some(value => typed[value] !== undefined) ? NOT_UPLOADED : name('UploadedStatus')}`,
      ]}
      where ScheduleUserID = ${scheduleUserId} and status is not ${SUBMITTED_AND_REJECTED}
      returning UserFullName`,
  )
  const updated = await withErrorToast(ERROR_RECORD_UPDATION_FAILED, () => transaction(updates))
  return updated.map(([row]) => {
    // Without a row nothing waits, which would pass for an accepted upload.
    if (!row) throw toastedFailure(MARKS_NOT_UPDATED)
    return ASCIIToString(String(row.UserFullName ?? ''))
  })
}

/** Assigns a typed value and its flag. Without a text, an earlier value goes on waiting if it does. */
function assignments(value: ValueName, text: string | undefined): Sql[] {
  const { column, flag, toStored } = typedValues[value]
  return text === undefined
    ? [sql`${name(flag)} = iif(UploadedStatus = ${NOT_UPLOADED}, ${name(flag)}, 0)`]
    : [sql`${name(column)} = ${toStored(text)}`, sql`${name(flag)} = 1`]
}

/** Refusals are left to the uploader, which names the students. */
function toastOutcomes(outcomes: readonly UploadOutcome[], names: readonly string[]): void {
  const saved = `Marks/Remarks updated successfully${names.length === 1 ? ` for ${names[0]}` : ''}`
  if (outcomes.includes('waiting')) CustomMessage(`${saved}. Saved on this device, to be sent later.`)
  else if (outcomes.includes('accepted')) CustomMessage(saved)
}

/**
 * The marks are stored, so the teacher can go on while a dead line takes a minute to fail. Marks alone take four requests, the
 * report and its zip among them, which a slow line must have time for.
 */
const OUTCOME_TIMEOUT_MS = 7000

/** Uploads what a page has just stored and flagged for these students, and returns their outcomes in the same order. */
export async function uploadSavedMarks(scheduleUserIds: readonly string[]): Promise<UploadOutcome[]> {
  const timeout = new Promise<UploadOutcomes>(resolve => setTimeout(resolve, OUTCOME_TIMEOUT_MS, {}))
  const outcomes = await Promise.race([uploadStudents(scheduleUserIds), timeout])
  return scheduleUserIds.map(id => outcomes[id] ?? 'waiting').map(outcome => (outcome === 'failed' ? 'waiting' : outcome))
}
