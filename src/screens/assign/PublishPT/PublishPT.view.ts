/*
 * Draws the page on which placement sections get their publishing dates. `publishView` keeps no
 * state of its own: the rows and the status come in as an argument, and clicks and edits go out
 * through `PublishActions`. Whether a row can be clicked or shows date fields depends on the row
 * and on `IS_GROUP_MANAGMENT`.
 */
import { html, nothing } from 'lit-html'
import { IS_GROUP_MANAGMENT } from '../../../base/settings/configuration'
import { type DateAndTime, instantOf } from '../../../base/time/fieldTimes'
import { dateTimeField } from '../../../ui/forms/dateTimeFields'
import { actionBar } from '../../../ui/layout/actionBar'
import { subPage } from '../../../ui/layout/subPage'
import { wayOut } from '../../../ui/layout/wayOut'
import { unavailableList } from '../../../ui/lists/unavailableList'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf } from '../../../ui/pictures/covers'
import { icon } from '../../../ui/pictures/icons'
import { CHOOSE_SECTION, type Listing, type PublishRow, publishText } from './publishRows'
import './PublishPT.css'

/**
 * `status` and `canPublish` vary separately: a listing that stopped at a schedule of unknown state
 * has rows but cannot be published, so the notice for `listed` can stand below rows.
 */
export interface PublishState extends Listing {
  title: string
  status: 'loading' | 'failed' | 'listed'
}

export interface PublishActions {
  select(row: PublishRow): unknown
  change(row: PublishRow, value: DateAndTime): unknown
  retry(): unknown
  publish(): unknown
  cancel(): unknown
}

export function publishView({ title, status, rows, canPublish }: PublishState, actions: PublishActions) {
  const buttons = html`
    ${wayOut('Cancel', actions.cancel)}
    <button class="main" ?disabled=${!canPublish} @click=${actions.publish}>Publish</button>`
  return subPage({
    title,
    subtitle: canPublish && IS_GROUP_MANAGMENT ? CHOOSE_SECTION : undefined,
    content: html`
      <ul class="publish-rows">${rows.map(row => sectionRow(row, actions))}</ul>
      ${status === 'listed' && !canPublish ? emptyState({ picture: emptyShelf, title: 'Please assign test to publish' }) : nothing}
      ${status === 'failed' ? unavailableList(actions.retry) : nothing}
      ${actionBar(buttons)}`,
  })
}

/**
 * The fields depend on the school's `publishDate`, not on the entered `value`. Without group
 * management they therefore stay open while a missing date is being typed in.
 */
function sectionRow(row: PublishRow, { select, change }: PublishActions) {
  // Without group management the school's dates hold, and only a missing one is asked for.
  const hasFields = row.isSelected && (IS_GROUP_MANAGMENT || row.publishDate === undefined)
  // `value` is what the page holds, so an edit shows here and in the row's text before it is sent.
  const field = { label: 'Date: ', dateLabel: 'Start Date', timeLabel: 'Start Time', value: row.value }
  return html`
    <li>
      <button aria-pressed=${row.isSelected} ?disabled=${row.isPublished || !IS_GROUP_MANAGMENT} @click=${() => select(row)}>
        <strong>${row.title}</strong>
        ${row.isPublished ? html`<span class="published">${icon('tick')} Published</span>` : nothing}
        <span>${publishText(instantOf(row.value)) || 'No date yet'}</span>
        ${row.scheduleEnd && !row.isPublished ? html`<small>The test ends on ${publishText(row.scheduleEnd)}</small>` : nothing}
      </button>
      ${hasFields ? dateTimeField({ ...field, change: value => change(row, value) }) : nothing}
    </li>`
}
