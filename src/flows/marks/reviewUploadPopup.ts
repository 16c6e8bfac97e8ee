import { EVALUATIONS_UPLOADED } from '../../base/marks/editRemarks'
import type { WaitingKind } from '../../base/marks/waiting'
import { showAlert } from '../../plugin/dialogs'
import { StartReviewUploader } from '../../plugin/reviewUploader'
import { CustomMessage } from '../../plugin/toast'
import { popup } from '../../ui/dialogs/popup'
import { reviewUploadChoices, type WaitingSchedule } from '../../ui/marks/reviewUploadChoices'
import { discardWaitingMarks } from './discardMarks'
import { isStorageAtRisk, waitingSchedules } from './waitingSchedules'

/** Lists the schedules with waiting marks, if there are any, and uploads or discards those that the teacher ticks. Resolves after that. */
export async function ReviewUploadPopup(onUploadStart?: () => void): Promise<void> {
  const schedules = await waitingSchedules()
  if (!schedules.length) return
  const { answer, ticked } = await askWhatToDo(schedules)
  if (answer === 'cancel') return
  if (!(await isAnyWaiting(ticked))) return CustomMessage(EVALUATIONS_UPLOADED)
  if (answer === 'discard') await discardWaitingMarks(ticked)
  if (answer === 'upload') {
    onUploadStart?.()
    await upload(ticked)
  }
}

/** The device uploads by itself, also while the pop-up is open. */
async function isAnyWaiting(ticked: readonly WaitingSchedule[]): Promise<boolean> {
  const waiting = await waitingSchedules()
  return ticked.some(({ kind, id }) => waiting.some(schedule => schedule.kind === kind && schedule.id === id))
}

async function upload(schedules: readonly WaitingSchedule[]): Promise<void> {
  const idsOf = (kind: WaitingKind) => schedules.flatMap(schedule => (schedule.kind === kind ? schedule.id : [])).join(',')
  await StartReviewUploader([idsOf('assignment'), idsOf('labActivity'), idsOf('test')])
}

/** Returns the chosen button with the ticked schedules, in the order of the list. Only "Cancel" needs no tick. */
async function askWhatToDo(schedules: readonly WaitingSchedule[]) {
  while (true) {
    const ticked = new Set<WaitingSchedule>()
    const answer = await popup({
      title: 'Locally evaluated activities',
      content: reviewUploadChoices({
        schedules,
        isStorageAtRisk: await isStorageAtRisk(),
        tick: (schedule, isTicked) => (isTicked ? ticked.add(schedule) : ticked.delete(schedule)),
      }),
      choices: { discard: 'Discard', cancel: 'Cancel', upload: 'Upload' },
    })
    if (answer === 'cancel' || ticked.size) return { answer, ticked: schedules.filter(schedule => ticked.has(schedule)) }
    await showAlert(`Please select atleast one of the assignment review to ${answer}.`)
  }
}
