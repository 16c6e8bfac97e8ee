// Stores what the students' devices report during a quiz, on whatever page is open. Sixty devices answer at once, so all that
// arrives during one write goes into the next transaction.
import { type Sql, sql } from '../../../base/sql/sql'
import { ExecArrOfQrys } from '../../../database/access'
import { toastFailure } from '../../../frame/lifecycle/failures'
import type { SocketMessage } from '../../../plugin/callbacks'

/** Called after each transaction, with the `ScheduleUserId`s whose submissions it stored. */
type Listener = (submitted: readonly string[]) => Promise<void>

const emptyBatch = () => ({ answers: [] as unknown[], attendance: [] as Sql[], submitted: [] as string[] })

let batch = emptyBatch()
let isWriting = false
let listener: Listener | undefined

/** Replaces the page's listener. */
export function listenToQuizEvents(next: Listener): void {
  listener = next
}

/** Queues an answer or a submission. Ignores all other messages. */
export function storeQuizEvent({ action, value }: SocketMessage): void {
  const fields = Array.isArray(value) ? value.map(String) : []
  const [scheduleUserId = '', , status = ''] = fields
  if (action === 'questionResponseSubmitted' && fields.length >= 3) batch.answers.push(fields)
  if (action === 'classQuizSubmitted') {
    batch.attendance.push(sql`update StudentAttendance set Submitted = ${status} where ScheduleUserId = ${scheduleUserId}`)
    batch.submitted.push(scheduleUserId)
  }
  void writeBatches()
}

const hasQueued = () => batch.answers.length + batch.attendance.length > 0

async function writeBatches(): Promise<void> {
  if (isWriting || !hasQueued()) return
  isWriting = true
  // A page that is left hands over its queue at once; the database runs it before the next page's first query.
  addEventListener('pagehide', writeBatch)
  while (hasQueued()) await writeBatch().catch(toastFailure)
  removeEventListener('pagehide', writeBatch)
  isWriting = false
}

async function writeBatch(): Promise<void> {
  const { answers, attendance, submitted } = batch
  batch = emptyBatch()
  await ExecArrOfQrys([answersInsertion(answers), ...attendance])
  // Not awaited: the last submission starts a download, during which events go on being stored.
  listener?.(submitted).catch(toastFailure)
}

/** An answer belongs to the schedule of its student's attendance row, which may be an earlier quiz. A later answer replaces an earlier one. */
const answersInsertion = (answers: readonly unknown[]) => sql`
  insert or replace into inClassAssessmentTrack (ScheduleUserID, QuestionID, attemptedStatus, ScheduleID)
  select ScheduleUserId, answer.value ->> 1, answer.value ->> 2, ScheduleId
  from jsonb_each(${JSON.stringify(answers)}) as answer cross join StudentAttendance on ScheduleUserId = answer.value ->> 0
  order by answer.key`
