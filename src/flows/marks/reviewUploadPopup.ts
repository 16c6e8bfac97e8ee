import type { WaitingKind } from '../../base/marks/waiting'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../base/text/messages'
import { showAlert } from '../../plugin/dialogs'
import { StartReviewUploader } from '../../plugin/reviewUploader'
import { CustomMessage } from '../../plugin/toast'
import { popup } from '../../ui/dialogs/popup'
import { reviewUploadChoices, type WaitingSchedule } from '../../ui/marks/reviewUploadChoices'
import { isStorageAtRisk, waitingSchedules } from './waitingSchedules'

/** Lists the schedules with waiting marks, if there are any, and uploads those that the teacher ticks. Resolves after the upload. */
export async function ReviewUploadPopup(onUploadStart?: () => void): Promise<void> {
  const schedules = await waitingSchedules()
  const ticked = schedules.length ? await askWhichToUpload(schedules) : []
  if (!ticked.length) return
  onUploadStart?.()
  const idsOf = (kind: WaitingKind) => ticked.flatMap(schedule => (schedule.kind === kind ? schedule.id : [])).join(',')
  const outcomes = await StartReviewUploader([idsOf('assignment'), idsOf('labActivity'), idsOf('test')])
  if (Object.values(outcomes).includes('waiting')) CustomMessage(ERROR_NETWORK_NOT_AVAILABLE)
}

/** Returns the ticked schedules in the order of the list, or none after "Cancel". */
async function askWhichToUpload(schedules: readonly WaitingSchedule[]): Promise<WaitingSchedule[]> {
  const ticked = new Set<WaitingSchedule>()
  const answer = await popup({
    title: 'Locally evaluated activities',
    content: reviewUploadChoices({
      schedules,
      isStorageAtRisk: await isStorageAtRisk(),
      tick: (schedule, isTicked) => (isTicked ? ticked.add(schedule) : ticked.delete(schedule)),
    }),
    choices: { cancel: 'Cancel', upload: 'Upload' },
  })
  if (answer === 'cancel') return []
  if (ticked.size) return schedules.filter(schedule => ticked.has(schedule))
  await showAlert('Please select atleast one of the assignment review to upload.')
  return askWhichToUpload(schedules)
}
