/*
 * Draws the check boxes with which a teacher picks the schedules to upload, and a warning where
 * the browser may drop saved data. It keeps no state: each change is passed to `tick`, and the
 * caller has to remember what is ticked.
 */
import { html, nothing } from 'lit-html'
import type { WaitingKind } from '../../base/marks/waiting'
import './waitingMarks.css'

export interface WaitingSchedule {
  kind: WaitingKind
  id: string
  title: string
  /** Students whose evaluation waits on the device. */
  evaluated: number
  /**
   * The second number of "Evaluated 3/20".
   */
  submitted: number
}

interface Props {
  schedules: readonly WaitingSchedule[]
  isStorageAtRisk: boolean
  tick(schedule: WaitingSchedule, isTicked: boolean): unknown
}

/**
 * `prefix` is put before the title for the teacher, while `assetType` goes into a data attribute
 * of the check box. The Record type makes a new waiting kind fail to compile until it has an entry
 * here.
 */
const kinds: Record<WaitingKind, { prefix: string; assetType: string }> = {
  assignment: { prefix: 'Assignment: ', assetType: 'Assignment' },
  labActivity: { prefix: 'Lab Activity: ', assetType: 'LabAct' },
  test: { prefix: 'Test: ', assetType: 'Test' },
}

/** The content of the upload pop-up: one check box per schedule, none ticked. */
export const reviewUploadChoices = ({ schedules, isStorageAtRisk, tick }: Props) => html`
  <fieldset id="activitiesFiledSet" class="upload-choices">
    <legend>Please check and upload the activities that you have evaluated</legend>
    <div>${schedules.map(schedule => choice(schedule, tick))}</div>
  </fieldset>
  ${isStorageAtRisk ? html`<p class="storage-warning">${STORAGE_WARNING}</p>` : nothing}`

const STORAGE_WARNING =
  'This browser may clear saved data when space runs low or the app goes unused for a week. Upload soon. Adding the app to your home screen helps to keep what you save.'

/**
 * No `checked` is bound, so a tick survives a new drawing. Labels are reused by position, though,
 * so the schedules have to keep their order while the boxes are on show, or a tick would end up
 * beside another title.
 */
function choice(schedule: WaitingSchedule, tick: Props['tick']) {
  const { kind, id, title, evaluated, submitted } = schedule
  const onChange = ({ target }: Event) => tick(schedule, target instanceof HTMLInputElement && target.checked)
  return html`
    <label>
      <input type="checkbox" class="DynactvitiychkBox" data-assetType=${kinds[kind].assetType} data-schid=${id} @change=${onChange}>
      <span>${kinds[kind].prefix}${title} <small>Evaluated ${evaluated}/${submitted}</small></span>
    </label>`
}
