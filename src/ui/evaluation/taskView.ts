/*
 * Draws a task's answer and files, or the earlier versions of it that were sent back, in both
 * cases with the references alongside. `taskView` and `taskHistory` build their own cards and pass
 * them to `besideReferences`, which adds the references card. Nothing is edited here: text boxes
 * are read-only, and the one action is `open`, called with the attachment that was pressed.
 */
import { html, nothing } from 'lit-html'
import { getResourceIconName, resourceTypeOf } from '../../base/files/fileLabels'
import { icon } from '../pictures/icons'
import { resourceIcon } from '../resources/resourceIcons'
import './taskView.css'

export interface Attachment {
  name: string
  /** A web address, or the full path of a file on the device. */
  location: string
  /**
   * Affects only the picture; links and files go through the same `open`, which has to tell them
   * apart.
   */
  isLink: boolean
}

/** Work that was handed in and sent back. */
export interface RejectedVersion {
  number: string
  submitted: string
  remarks: string
  answer: string
  uploads: readonly Attachment[]
}

/**
 * What both views share. They pass it on whole as `props`.
 */
interface References {
  references: readonly Attachment[]
  open(attachment: Attachment): unknown
}

interface TaskView extends References {
  task?: { name: string; description: string }
  answer: string
  answerPlaceholder?: string
  /** "disabled" draws the controls with which a student would upload. */
  uploads: readonly Attachment[] | 'disabled'
}

const STUDENT_ANSWERS = 'Student Answers :'

/** One task of an assignment: its references beside the student's answer and files. All texts are drawn as text. */
export const taskView = ({ task, answer, answerPlaceholder = STUDENT_ANSWERS, uploads, ...props }: TaskView) => html`
  ${task ? html`<section class="card task-heading"><h2>Task Name : ${task.name}</h2><p>${task.description}</p></section>` : nothing}
  ${besideReferences(
    props,
    html`<section class="card">${textBox('Answer', answer, answerPlaceholder)}${uploads === 'disabled' ? uploadControls : files('Uploaded Files', uploads, props.open)}</section>`,
  )}`

/**
 * Versions appear in the order given. Without any, a message takes their place and the references
 * stay visible.
 */
export function taskHistory({ versions, ...props }: References & { versions: readonly RejectedVersion[] }) {
  const version = ({ number, submitted, remarks, answer, uploads }: RejectedVersion) => html`
    <section class="card">
      <h2 class="version">${number} Submitted Date : ${submitted}</h2>
      ${textBox('Teacher remarks', remarks, 'TeacherRemarks :')}
      ${textBox('Answer', answer, STUDENT_ANSWERS)}
      ${files('Uploaded Files', uploads, props.open)}
    </section>`
  return besideReferences(
    props,
    versions.length ? versions.map(version) : html`<section class="card">There is no history for this task...</section>`,
  )
}

const besideReferences = ({ references, open }: References, content: unknown) =>
  html`<div class="task-view"><div>${content}</div><section class="card">${files('References', references, open)}</section></div>`

/**
 * The text is set as a property because a textarea has no `value` attribute. An empty text lets
 * the placeholder show.
 */
const textBox = (label: string, text: string, placeholder: string) =>
  html`<h2>${label}</h2><textarea readonly aria-label=${label} placeholder=${placeholder} .value=${text}></textarea>`

/**
 * An empty list of attachments still draws its heading.
 */
function files(heading: string, attachments: readonly Attachment[], open: References['open']) {
  const item = (attachment: Attachment) => html`
    <li><button @click=${() => open(attachment)}>${pictureOf(attachment)}<span>${attachment.name}</span></button></li>`
  return html`<h2>${heading}</h2><ul aria-label=${heading}>${attachments.map(item)}</ul>`
}

/**
 * The name is tried first, and the location decides only if the name yields no type. Links skip
 * this and get a globe.
 */
const pictureOf = ({ name, location, isLink }: Attachment) =>
  isLink
    ? html`<span class="link">${icon('globe')}</span>`
    : resourceIcon(getResourceIconName(resourceTypeOf(name) || resourceTypeOf(location)))

/**
 * Holds no values or handlers, so one constant template serves every drawing.
 */
const uploadControls = html`
  <h2>File upload</h2>
  <div class="upload">
    <input disabled aria-label="File upload" placeholder="Please Upload a file" /><button disabled>Browse</button><button disabled>Upload</button>
  </div>`
