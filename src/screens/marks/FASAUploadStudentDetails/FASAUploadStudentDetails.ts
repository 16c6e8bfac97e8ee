/*
 * Lets a teacher attach a scanned answer sheet to a student of the chosen section. A chosen file
 * is checked and then held as the single pending file until it is submitted, removed or discarded.
 * Submitting uploads the file, records its place for the student and loads the list again, so that
 * the stored sheet can be opened. The unsaved-input guard watches the same pending file, and each
 * change to it redraws the page.
 */
import { sectionList } from '../../../flows/assessments/sectionList'
import { OpenDocument } from '../../../flows/resources/launchDocument'
import { busyWithHeaderLocked, showBusyMessage } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { returnOnline } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { guardUnsavedInput } from '../../../frame/navigation/unsavedInput'
import { verifyStoragePermissions } from '../../../plugin/deviceStorage'
import { askToConfirm, showAlert } from '../../../plugin/dialogs'
import { chooseFile } from '../../../plugin/fileChooser'
import { CustomMessage } from '../../../plugin/toast'
import {
  callUploadFileRequest,
  displayStudentDetails,
  fileNameOf,
  type PendingFile,
  type StudentWithSheet,
  uploadSelectedFile,
} from './FASAUploadStudentDetails.data'
import { answerSheetsView } from './FASAUploadStudentDetails.view'
import { previewSelectedFile, submitOnClick } from './pendingFileActions'

/**
 * Looks at the end of the path in any letter case: scan.PDF passes, scan.pdf.txt does not.
 */
const supportedFileFormat = /\.(pdf|png|jpe?g|bmp)$/i
/**
 * 5,242,880 bytes. A file of exactly this size is accepted, as only a greater one is refused.
 */
const MAX_BYTES = 5 * 1024 * 1024

const list = sectionList(displayStudentDetails, () => draw(view()))
/**
 * Holds the student's scheduleUserId with the file, so it is submitted for the student it was
 * chosen for.
 */
let pending: PendingFile | undefined

page('FASAUploadStudentDetails', { header: {}, view, ready: list.load })

guardUnsavedInput({
  question: 'The chosen file has not been uploaded. Do you wish to save it?',
  hasChanges: () => pending !== undefined,
  save: submitFilesToUpload,
  discard: () => setPending(undefined),
})

function setPending(file: PendingFile | undefined): void {
  pending = file
  draw(view())
}

async function BrowseFiles({ scheduleUserId }: StudentWithSheet): Promise<void> {
  await requireNetwork()
  // Checked before the chooser opens, so the teacher does not pick a file in vain and the pending
  // one is not replaced.
  if (pending) return showAlert('Only One(1) file should be uploaded!')
  // The second handler covers failed permissions only, which end the choice quietly; an error from
  // chooseFile itself still reaches the caller.
  const file = await verifyStoragePermissions().then(chooseFile, () => undefined)
  if (!file) return
  if (!supportedFileFormat.test(file.path)) return showAlert('File type not supported')
  if (file.size > MAX_BYTES) return showAlert('Total file size is greater than 5 MB')
  setPending({ scheduleUserId, path: file.path, name: fileNameOf(file.path) })
}

async function deleteResource(): Promise<void> {
  if (!(await askToConfirm('Do you want to delete the file ?'))) return
  setPending(undefined)
  await showAlert('File deleted successfully')
}

/** Uploads and records the pending file. After any failure it stays pending. */
async function submitFilesToUpload(): Promise<void> {
  // Keeps one file for both requests, whatever happens to the variable during the awaits.
  const file = pending
  if (!file) return
  await requireNetwork()
  await busyWithHeaderLocked(async () => {
    showBusyMessage('File uploading...')
    const uploaded = await callUploadFileRequest(file)
    showBusyMessage('Submitting...')
    // Needs the folder and name that the upload returned. If this step fails, another try uploads
    // the file again.
    await uploadSelectedFile(file, uploaded)
    // Cleared before the list is loaded, so a failed reload does not leave an accepted file
    // pending and invite a second submission.
    setPending(undefined)
    CustomMessage('File uploaded and submitted successfully.')
    await list.load()
  })
}

function view() {
  return answerSheetsView({
    list: list.current(),
    pending,
    browse: BrowseFiles,
    previewPending: previewSelectedFile,
    openStored: address => requireNetwork().then(() => OpenDocument(address)),
    remove: deleteResource,
    // The button asks for confirmation first. The guard calls submitFilesToUpload directly, as its
    // own question has been answered by then.
    submit: () => submitOnClick(pending, submitFilesToUpload),
    back: () => returnOnline('AssessmentsTests'),
  })
}
