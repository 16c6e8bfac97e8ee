import { messageOf } from '../../../base/failure'
import type { Rejection } from '../../../base/marks/rejection'
import { instantOf, restOfDay } from '../../../base/time/fieldTimes'
import type { MarksForm } from '../../../flows/evaluation/MarksForm'
import { releaseCopy } from '../../../flows/evaluation/storedCopies'
import { getCurrentServerTimeInMillis } from '../../../frame/clock/serverClock'
import { busy, busyWithHeaderLocked } from '../../../frame/lifecycle/busy'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { showAlert } from '../../../plugin/dialogs'
import { rejectWork } from '../../../plugin/reviewUploader'
import { CustomMessage, toastedFailure } from '../../../plugin/toast'
import { openRejectPopup, type RejectionDraft } from './rejectPopup'

const TWO_MINUTES = 120_000

/** What was typed into the pop-up stays while the same student is shown. */
const drafts = new WeakMap<MarksForm, RejectionDraft>()

/** Asks for remarks and a new end, and sends the work back, unless the teacher cancels. */
export async function rejectAssignment(form: MarksForm): Promise<void> {
  const { schedule, student } = form
  const draft = drafts.get(form) ?? { remarks: '', end: restOfDay((await busy(getCurrentServerTimeInMillis)) + TWO_MINUTES).end }
  drafts.set(form, draft)
  const newEnd = await askForEnd(draft, student.waits)
  if (newEnd === undefined) return

  await requireNetwork()
  await busyWithHeaderLocked(async () => {
    await sendRejectRequest({ ...schedule.scope, scheduleUserId: student.scheduleUserId, newEnd, remarks: draft.remarks })
    await releaseCopy(schedule.kind, schedule.id, student.scheduleUserId)
  })
  CustomMessage('Assignment is rejected and reassigned successfully')
}

/** The device sends it, because the outcome must be known also if the answer gets lost. */
const sendRejectRequest = (rejection: Rejection) =>
  rejectWork(rejection).catch(error => {
    throw toastedFailure(messageOf(error))
  })

/** Shows the pop-up, and its second step again until the end lies ahead. */
async function askForEnd(
  draft: RejectionDraft,
  hasWaitingMarks: boolean,
  step: 'remarks' | 'end' = 'remarks',
): Promise<number | undefined> {
  if (!(await openRejectPopup(draft, { step, hasWaitingMarks, onProblem: showAlert }))) return undefined
  const problem = problemOf(draft, await busy(getCurrentServerTimeInMillis))
  if (!problem) return instantOf(draft.end)
  CustomMessage(problem)
  return askForEnd(draft, hasWaitingMarks, 'end')
}

function problemOf({ end }: RejectionDraft, now: number): string | undefined {
  if (!end.date) return 'Please select start date'
  if (!end.time) return 'Please select start Time'
  return (instantOf(end) ?? 0) > now ? undefined : 'Rejected date/time cannot be less than current date/time'
}
