import { REPOSITORY_URL, SERVICE_URL_FILE_UPLOAD } from '../../../base/settings/configuration'
import { store } from '../../../base/store/store'
import { xml } from '../../../base/wire/xml'
import { requestEntries, requestStatus } from '../../../flows/assessments/requestLists'
import { paperStudentOf, sectionAttributes } from '../../../flows/assessments/sectionList'
import { alertedFailure } from '../../../plugin/dialogs'
import type { PaperStudent } from '../../../ui/marks/paperStudents'
import { UploadingFilesZORV } from '../../../webservice/transport'

export interface StudentWithSheet extends PaperStudent {
  /** The web address of the stored answer sheet, if there is one. */
  sheetAddress: string | undefined
}

/** A chosen file that has not been submitted yet. */
export interface PendingFile {
  scheduleUserId: string
  path: string
  name: string
}

interface UploadedFile {
  folder: string
  name: string
}

/** Fetches the chosen section's students with their answer sheets. Draws nothing. */
export async function displayStudentDetails(): Promise<StudentWithSheet[]> {
  const request = xml`<GetTeacherUploadEvidence><GetTeacherUploadEvidence ${sectionAttributes()}/></GetTeacherUploadEvidence>`
  const entries = await requestEntries('GetTeacherUploadEvidenceDetails', request, 'studentDetails')
  return entries.map(entry => ({
    ...paperStudentOf(entry),
    sheetAddress: entry('isUploaded') === '1' ? addressOf(entry('href') + entry('filePath')) : undefined,
  }))
}

/** Escapes the characters of a file's name that would end or spoil the address. */
const addressOf = (path: string) =>
  `${REPOSITORY_URL}${store.get('REPOSITORY_VD')}/${path.replace(/[#?]|%(?![\da-f]{2})/gi, encodeURIComponent)}`

export const fileNameOf = (path: string) => path.replace(/^.*[\\/]/s, '')

/** Uploads the file and returns its place in the repository. Shows an alert and throws if that fails. */
export async function callUploadFileRequest({ path }: PendingFile): Promise<UploadedFile> {
  const stored: unknown = await UploadingFilesZORV(SERVICE_URL_FILE_UPLOAD, path, true)
    .then(reply => JSON.parse(reply).FileUploadResult.Response.fileUploadRelativePath)
    .catch(() => undefined)
  if (typeof stored !== 'string' || stored === '') throw await alertedFailure('File Upload Failed, please try again')
  return { folder: stored.slice(0, stored.lastIndexOf('\\') + 1), name: fileNameOf(stored) }
}

/** Records an uploaded file as the student's answer sheet. Tells the teacher and throws unless it is accepted. */
export async function uploadSelectedFile({ scheduleUserId }: PendingFile, { folder, name }: UploadedFile): Promise<void> {
  const student = xml`UserId="${store.get('UserID')}" AssessmentID="${store.get('testId')}" ScheduleUserId="${scheduleUserId}"`
  const request = xml`<PenAndPaperFileSubmits><PenAndPaperFileSubmit ${student} Href="${folder}" Path="${name}"/></PenAndPaperFileSubmits>`
  if ((await requestStatus('PenAndPaperFileSubmit', request)) !== 'S001') throw await alertedFailure('File upload failed!')
}
