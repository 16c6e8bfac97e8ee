/*
 * Stands between the pending file's buttons and the real actions, so that a missing file ends in
 * an alert and an upload starts only after the teacher confirms.
 */
import { OpenDocument } from '../../../flows/resources/launchDocument'
import { askToConfirm, showAlert } from '../../../plugin/dialogs'
import type { PendingFile } from './FASAUploadStudentDetails.data'

const NOTHING_CHOSEN =
  "You haven't uploaded any response for this assessments. You should upload atleast 1 file as response before clicking on Upload button."

export const previewSelectedFile = ({ path }: Pick<PendingFile, 'path'>) => (path ? OpenDocument(path) : showAlert('Invalid Url'))

/** Runs the upload if a file is pending and the teacher confirms. */
export async function submitOnClick(pending: PendingFile | undefined, upload: () => Promise<void>): Promise<void> {
  // Comes before the question, so nobody is asked to confirm an upload of nothing.
  if (!pending) return showAlert(NOTHING_CHOSEN)
  if (await askToConfirm('Are you sure you want to upload ?')) await upload()
}
