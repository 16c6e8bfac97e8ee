// Saving stores on the device first, with or without a network; the device's uploader does the sending.
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import { uploadSavedMarks } from '../../../flows/marks/saveMarks'
import { askToConfirm } from '../../../plugin/dialogs'
import { CustomMessage } from '../../../plugin/toast'
import type { AttemptReview } from './AttemptReview'
import { doRemarksWait } from './Review.data'

type Confirm = (question: string) => Promise<boolean>

const ask: Confirm = question => askToConfirm(question, { no: 'No', yes: 'Yes' })

/** Offers to store changed marks. */
export async function updateEssayMarksToDB(review: AttemptReview, confirm = ask): Promise<void> {
  if (review.areMarksChanged && (await confirm('Do you wish to save marks?'))) await review.storeMarks()
}

async function updateRemarksToDB(review: AttemptReview, confirm: Confirm): Promise<void> {
  if (!review.areRemarksChanged || !(await confirm('Do you wish to save the remarks you entered?'))) return
  await review.storeRemarks()
  store.set('RemarksForRev', review.remarks)
}

interface Saving {
  /** The teacher has agreed already, in the leave question. */
  isConfirmed?: boolean
  /** Also shows a toast on success. Waiting marks always get one. */
  announcesSuccess?: boolean
}

/** Stores what the teacher confirms, uploads all of the student's waiting data, and tells the outcome. Rejects if storing fails. */
export async function saveReview(review: AttemptReview, { isConfirmed, announcesSuccess }: Saving = {}): Promise<void> {
  const confirm = isConfirmed ? async () => true : ask
  await updateEssayMarksToDB(review, confirm)
  await updateRemarksToDB(review, confirm)

  review.isUploadDue = false
  const [outcome] = await uploadSavedMarks([review.attempt.scheduleUserId])
  const name = ASCIIToString(store.get('StudFullNameForRev'))
  if (outcome === 'refused' && (await doRemarksWait(review.attempt))) CustomMessage('Error in updating the remarks')
  if (outcome !== 'accepted') CustomMessage(`Marks/Remarks for ${name} are saved on this device, to be sent later.`)
  else if (announcesSuccess && !review.areMarksChanged && !review.areRemarksChanged)
    CustomMessage(`Marks/Remarks updated successfully for ${name}`)
}
