import { refusalMessage } from '../../base/marks/editRemarks'
import { marksWithdrawn } from '../../base/marks/rejection'
import { studentWaits, type WaitingKind } from '../../base/marks/waiting'
import { type WaitingStudent, waitingStudentsQuery } from '../../base/marks/waitingStudentsQuery'
import { sql } from '../../base/sql/sql'
import { ASCIIToString } from '../../base/text/text'
import { NoConnection } from '../../base/wire/reply'
import type { UploadOutcome, UploadOutcomes } from '../../plugin/reviewUploader'
import { keyedQueue } from '../concurrency/keyedQueue'
import { selectRows } from '../database/client'
import { callScreen } from '../shell/screens'
import { showToast } from '../shell/toasts'
import { signedInTeacher } from '../sync/account'
import { areMarksWithdrawn, withdrawIfSentBack } from './rejections'
import { type ReadSchoolMarks, schoolMarksReader } from './schoolMarks'
import { PARTS, type Part, senders } from './senders'
import { countAnswers } from './submit'
import { uploadMessages } from './uploadMessages'

/** Runs over whole schedules take turns, and so do uploads of one student's marks, or levels: an older value never overtakes a newer one. */
const inTurn = keyedQueue()

/** Students whose work the teacher is about to send back: nothing of them goes out. */
const held = new Set<string>()

const RETRY_TICK_MS = 3000
const LONGEST_WAIT_TICKS = 20
/** How often the uploader tries again without a longer pause while the school answers but no mark gets through. */
const QUICK_RETRIES = 10

/** Zero while nothing is to be tried again. */
let ticksUntilRetry = 0
/** Runs in a row that the school has not answered, or in which it has failed. */
let vainRuns = 0
/** Runs since the last accepted mark in which the school has answered, but requests were lost. */
let lossyRuns = 0

/** Uploads when the browser is online again. A dead Wi-Fi recovers without an event, so unanswered uploads are retried: within seconds, then less and less often. */
export function uploadWhenNetworkReturns(): void {
  addEventListener('online', uploadInBackground)
  setInterval(() => {
    if (ticksUntilRetry && --ticksUntilRetry === 0) void uploadInBackground()
  }, RETRY_TICK_MS)
}

function planRetry(isVain: boolean): void {
  if (isVain) vainRuns++
  else {
    vainRuns = 0
    lossyRuns++
  }
  ticksUntilRetry = Math.min(2 ** Math.max(0, vainRuns - 1, lossyRuns - QUICK_RETRIES), LONGEST_WAIT_TICKS)
}

/** Uploads everything that waits. Never rejects. */
export async function uploadInBackground(): Promise<void> {
  ticksUntilRetry = 0
  await waitingOfTeacher()
    .then(uploadInTurn)
    .catch(error => console.warn('Waiting marks could not be read:', error))
}

/** Uploads what waits in the schedules that the teacher has chosen, and shows how it ended, whatever page is open by then. */
export async function uploadSchedules(ids: Record<WaitingKind, readonly string[]>): Promise<UploadOutcomes> {
  const students = (await waitingOfTeacher()).filter(({ kind, scheduleId }) => ids[kind].includes(scheduleId))
  const outcomes = await uploadInTurn(students)
  for (const message of await uploadMessages(students, outcomes)) showToast(message)
  return outcomes
}

const uploadInTurn = (students: readonly WaitingStudent[]) =>
  inTurn('run', async () => (students.length ? uploadStudents(students.map(student => student.scheduleUserId)) : {}))

/** Holds back what waits for a student, and resolves once an upload under way has ended. */
export async function holdStudent(scheduleUserId: string): Promise<void> {
  held.add(scheduleUserId)
  await Promise.all(PARTS.map(part => inTurn(queueOf(part, scheduleUserId), async () => {})))
}

export function releaseStudent(scheduleUserId: string): void {
  if (held.delete(scheduleUserId)) void uploadStudents([scheduleUserId])
}

const queueOf = (part: Part, scheduleUserId: string) => `${part} of student ${scheduleUserId}`

/**
 * Uploads student by student until the line answers nothing any more, then tells the teacher of refusals and the page of the end.
 * The first part of all students goes before the second of any, so that no mark has to wait for the request for levels.
 */
export async function uploadStudents(scheduleUserIds: readonly string[]): Promise<UploadOutcomes> {
  const outcomes: UploadOutcomes = Object.fromEntries(scheduleUserIds.map(id => [id, 'waiting']))
  const refusedNames: string[] = []
  const readSchoolMarks = schoolMarksReader()
  const answersAtStart = countAnswers()
  let isRetryDue = false
  /** How many requests had been answered when one was lost. */
  let answersBefore: number | undefined
  for (const { id, part } of PARTS.flatMap(part => scheduleUserIds.map(id => ({ id, part })))) {
    try {
      const { outcome, refusedName } = await inTurn(queueOf(part, id), () => uploadPart(part, id, readSchoolMarks))
      if (refusedName && outcomes[id] !== 'refused') refusedNames.push(refusedName)
      // A student who still waits may do so because of the first part.
      if (outcome !== 'waiting' && outcomes[id] !== 'refused') outcomes[id] = outcome
    } catch (error) {
      isRetryDue = true
      if (error instanceof NoConnection) {
        if (answersBefore === countAnswers()) break
        answersBefore = countAnswers()
        continue
      }
      outcomes[id] = 'failed'
      console.warn("A student's marks could not be uploaded:", error)
    }
  }
  const results = Object.values(outcomes)
  if (results.includes('accepted')) vainRuns = lossyRuns = 0
  if (isRetryDue) planRetry(countAnswers() === answersAtStart || results.includes('failed'))
  if (refusedNames.length) showToast(refusalMessage(refusedNames))
  callScreen('reviewUploadEnded')
  return outcomes
}

/** Neither a refusal nor a failure of one part keeps the other back. */
async function uploadPart(
  part: Part,
  scheduleUserId: string,
  readSchoolMarks: ReadSchoolMarks,
): Promise<{ outcome: UploadOutcome; refusedName?: string }> {
  const [student] = await waitingOfTeacher(scheduleUserId)
  if (student && !held.has(scheduleUserId)) {
    const fullName = ASCIIToString(student.fullName)
    const result = (await withdrawIfSentBack(student)) ? 'withdrawn' : await senders[student.kind][part](student, readSchoolMarks)
    if (result === 'refused') return { outcome: 'refused', refusedName: fullName }
    if (result === 'withdrawn') {
      showToast(marksWithdrawn(fullName))
      return { outcome: 'refused' }
    }
  }
  // The tables decide: another run may have sent or withdrawn the marks already, or the teacher may have saved newer values.
  if (await isWaiting(scheduleUserId)) return { outcome: 'waiting' }
  return { outcome: (await areMarksWithdrawn(scheduleUserId)) ? 'refused' : 'accepted' }
}

/** Nobody waits while nobody is signed in, so a sign-out ends a run after the student who is being uploaded. */
async function waitingOfTeacher(scheduleUserId?: string): Promise<WaitingStudent[]> {
  const userId = await signedInTeacher()
  return userId ? selectRows<WaitingStudent>(waitingStudentsQuery(userId, scheduleUserId)) : []
}

async function isWaiting(scheduleUserId: string): Promise<boolean> {
  const rows = await selectRows(sql`select 1 where ${studentWaits(sql`${scheduleUserId}`)}`)
  return rows.length > 0
}
