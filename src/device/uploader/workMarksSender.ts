import { NOT_UPLOADED, SUBMITTED_AND_REJECTED, UPLOADED } from '../../base/codes/submissionStates'
import { confirmationFor, editRemarksRequest, handedInAgain } from '../../base/marks/editRemarks'
import { isUnseenWork } from '../../base/marks/seenWork'
import { textsOf, typedValues, valueNames } from '../../base/marks/typedValues'
import { waitingKinds } from '../../base/marks/waiting'
import type { WaitingStudent } from '../../base/marks/waitingStudentsQuery'
import type { ColumnName } from '../../base/schema/schema'
import { name, sql } from '../../base/sql/sql'
import { ASCIIToString, restoreApostrophes } from '../../base/text/text'
import { keyedQueue } from '../concurrency/keyedQueue'
import { selectRows, transaction } from '../database/client'
import { showToast } from '../shell/toasts'
import { storeRejection } from './rejections'
import type { ReadSchoolMarks, SchoolMarks } from './schoolMarks'
import type { Sender } from './sender'
import { submit } from './submit'

const values = Object.values(typedValues)

type Value = (typeof values)[number]

/** The columns of the typed values, with their flags. */
type StoredMarks = Record<Value['column'], string | null> &
  Record<Value['flag'], 0 | 1> & {
    /** Whether the device has a copy of the student's work. */
    hasCopy: 0 | 1
  }

/**
 * Sends what is typed for an assignment or a lab activity (`typedValues`), always with all values: the school may take a missing one
 * for none. What the teacher has not typed goes out as the school has it by now. If she has typed all, no report can hold them up.
 */
export const sendWorkMarks: Sender = async (student, readSchoolMarks) => {
  const { scheduleUserId } = student
  const table = name(waitingKinds[student.kind].students)
  const isFlagged = sql`ScheduleUserID = ${scheduleUserId} and UploadedStatus = ${NOT_UPLOADED}`
  const readWaiting = () =>
    selectRows<StoredMarks>(sql`
      select ${values.flatMap(({ column, flag }) => [name(column), sql`${isTyped(flag, column)} as ${name(flag)}`])},
        exists (select 1 from ReviewCopyState where ScheduleUserID = ${scheduleUserId}) as hasCopy
      from ${table} where ${isFlagged}`)
  const [waiting] = await readWaiting()
  if (!waiting) return 'done'

  const areAllTyped = values.every(({ flag }) => waiting[flag])
  const atSchool = areAllTyped ? undefined : await readSchoolMarks(student)
  // A report can take long. The teacher may have discarded the marks meanwhile, sent the work back, or typed others.
  const [sent] = areAllTyped ? [waiting] : await readWaiting()
  if (!sent) return 'done'
  // A colleague may have sent the assignment back. The marks would count for the next hand-in.
  if (student.kind === 'assignment' && atSchool?.status === SUBMITTED_AND_REJECTED) {
    await storeRejection(student, atSchool.extendedEnd)
    return 'withdrawn'
  }
  const present = textsOf(value => {
    const { column, flag, toStored } = typedValues[value]
    return toStored((sent[flag] ? undefined : atSchool?.values[value]) ?? sent[column])
  })
  const content = await submit(editRemarksRequest(student, [{ scheduleUserId, ...textsOf(value => restoreApostrophes(present[value])) }]))
  const confirmation = content && confirmationFor(scheduleUserId, content)
  if (!confirmation) return 'refused'

  await transaction([
    // A value that was typed meanwhile goes on waiting, and that one alone.
    sql`update ${table}
      set ${values.map(({ column, flag }) => sql`${name(flag)} = iif(${name(column)} is ${sent[column]}, 0, 1)`)}
      where ${isFlagged}`,
    sql`update ${table}
      set UploadedStatus = ${UPLOADED}, ${valueNames.map(value => sql`${name(typedValues[value].column)} = ${present[value]}`)},
        ResultStat = coalesce(${confirmation.result}, ResultStat),
        status = coalesce(${confirmation.submittedStatus}, status)
      where ${isFlagged} and 1 not in (${values.map(({ flag }) => name(flag))})`,
  ])
  if (sent.hasCopy && atSchool) await noteSubmission(student, atSchool)
  // The marks are at the school, so nobody waits for a report that only tells whether newer work has come.
  if (sent.hasCopy && !atSchool) void oneByOne('', () => fetchSubmission(student, readSchoolMarks))
  return 'done'
}

/** Students who follow each other can share a report only after it has come. */
const oneByOne = keyedQueue()

async function fetchSubmission(student: WaitingStudent, readSchoolMarks: ReadSchoolMarks): Promise<void> {
  const atSchool = await readSchoolMarks(student).catch(() => undefined)
  if (atSchool) await noteSubmission(student, atSchool)
}

/** Stores when the student last handed in, and tells the teacher if she has not seen that work. */
async function noteSubmission({ kind, scheduleUserId, fullName }: WaitingStudent, { submitted }: SchoolMarks): Promise<void> {
  const table = name(waitingKinds[kind].students)
  await transaction([sql`update ${table} set SubmittedDate = ${submitted} where ScheduleUserID = ${scheduleUserId}`])
  if (await isUnseen(scheduleUserId, submitted)) showToast(handedInAgain(ASCIIToString(fullName)))
}

/** Whether the student has handed in newer work than the teacher has seen. */
async function isUnseen(scheduleUserId: string, submitted: string): Promise<boolean> {
  const rows = await selectRows(sql`
    select 1 from ReviewCopyState copy where ScheduleUserID = ${scheduleUserId} and ${isUnseenWork(sql`${submitted}`)}`)
  return rows.length > 0
}

/** Rows of earlier versions do not say what the teacher has typed. There, each value counts that is not empty. */
const isTyped = (flag: ColumnName, column: ColumnName) => sql`coalesce(${name(flag)}, ifnull(${name(column)}, '') <> '')`
