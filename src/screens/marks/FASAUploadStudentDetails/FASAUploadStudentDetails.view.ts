/*
 * Lays out the section's students with their marks, their sheet buttons and, under one of them,
 * the file waiting to be submitted. It keeps no state: the list and the pending file come in as
 * props, and taps go out through callbacks.
 */
import { html, nothing } from 'lit-html'
import { subPage } from '../../../ui/layout/subPage'
import { paperStudents, type SectionList, sectionPicker } from '../../../ui/marks/paperStudents'
import { type IconName, icon } from '../../../ui/pictures/icons'
import type { PendingFile, StudentWithSheet } from './FASAUploadStudentDetails.data'
import './FASAUploadStudentDetails.css'

interface Props {
  list: SectionList<StudentWithSheet>
  pending: PendingFile | undefined
  browse(student: StudentWithSheet): unknown
  previewPending(file: PendingFile): unknown
  openStored(address: string): unknown
  remove(): unknown
  submit(): unknown
  back(): unknown
}

export function answerSheetsView(props: Props) {
  const { list, pending, back } = props
  return subPage({
    title: 'Answer sheets',
    back,
    actions: sectionPicker(list),
    content: paperStudents(list, {
      hasMarksColumn: true,
      cell: student => marksAndActions(student, props),
      // Places the pending file under the student it was chosen for, by comparing scheduleUserId.
      // With no pending file the right side is undefined and the row gets nothing.
      below: ({ scheduleUserId }) => (scheduleUserId === pending?.scheduleUserId ? pendingFile(pending, props) : nothing),
    }),
  })
}

/**
 * The label names a button that shows only a picture. The click handler calls run without the
 * event, so callbacks do not receive it as an argument.
 */
const iconButton = (label: string, picture: IconName, run: () => unknown) =>
  html`<button class="picture-button" aria-label=${label} @click=${() => run()}>${icon(picture)}</button>`

/**
 * Opening depends on a stored sheet alone, uploading on a score: a student without one shows NA
 * and gets no upload button. Number drops needless zeros from the maximum, so 24.50 would read
 * 24.5.
 */
function marksAndActions(student: StudentWithSheet, { browse, openStored }: Props) {
  const { name, score, maximum, sheetAddress } = student
  return html`
    ${sheetAddress ? iconButton(`Open the answer sheet of ${name}`, 'eye', () => openStored(sheetAddress)) : nothing}
    ${score ? iconButton(`Upload an answer sheet for ${name}`, 'upload', () => browse(student)) : nothing}
    <span class="sheet-marks">${score ? `${score} / ${Number(maximum)}` : 'NA'}</span>`
}

/**
 * Removing and submitting take no file, because the page acts on its own pending one.
 */
const pendingFile = (file: PendingFile, { previewPending, remove, submit }: Props) => html`
  <div class="pending-file">
    <button class="file" aria-label="Preview ${file.name}" @click=${() => previewPending(file)}>${icon('eye')}<span>${file.name}</span></button>
    ${iconButton('Remove the file', 'close', remove)}
    <button class="main" @click=${() => submit()}>Upload and Submit</button>
  </div>`
