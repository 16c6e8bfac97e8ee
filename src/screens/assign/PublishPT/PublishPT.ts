/*
 * Lets the user set the date on which each section's placement test report is published. One state
 * object holds the rows, and each tap or entry replaces it and redraws the page. Publishing lists
 * the sections afresh, lays the changed rows over them, checks the result against the school's
 * time and sends the dates. The page is left only after a confirmed success.
 */
import { store } from '../../../base/store/store'
import type { DateAndTime } from '../../../base/time/fieldTimes'
import { jsonStatusOf } from '../../../flows/assigning/jsonStatus'
import { callAssignPTForClass, presentPlacementSections } from '../../../flows/assigning/placementSections'
import { schoolNow } from '../../../flows/assigning/schoolNow'
import { busy, busyWithHeaderLocked } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { goToDesiredPreviousPage } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { showAlert } from '../../../plugin/dialogs'
import { CustomMessage, toastedFailure } from '../../../plugin/toast'
import { type PublishActions, type PublishState, publishView } from './PublishPT.view'
import { listingOf, type PublishRow, publishProblem, sendPublishDates, withChanges } from './publishRows'

let state: PublishState = { title: store.get('resName'), status: 'loading', rows: [], canPublish: false }

page('PublishPT', { header: {}, view: () => publishView(state, actions), ready: listSections })

/**
 * Rows are replaced by copies and found by identity, so an action must get a row of the latest
 * drawing; an older object matches none.
 */
function update(change: Partial<PublishState>): void {
  state = { ...state, ...change }
  draw(publishView(state, actions))
}

async function listSections(): Promise<void> {
  store.set('redirectTo', 'PublishPT')
  const sections = await callAssignPTForClass().catch(error => {
    // Drawn before the error goes on, so that the page does not stay in its loading state.
    update({ status: 'failed' })
    throw error
  })
  update({ status: 'listed', ...listingOf(sections) })
  const last = state.rows.at(-1)
  // With several rows the last one's id is kept; with none the key stays as it was.
  if (last) store.set('scheduleDetailId', last.scheduleDetailId)
}

/** At most one row is selected; a second tap deselects it. */
const select = (tapped: PublishRow) => update({ rows: state.rows.map(row => ({ ...row, isSelected: row === tapped && !row.isSelected })) })

async function change(changed: PublishRow, value: DateAndTime): Promise<void> {
  // An entry of 09:05 without a date is refused. Clearing the date leaves the time as it was, so
  // that passes, and the row no longer counts as changed.
  const isTimeWithoutDate = !value.date && value.time !== changed.value.time
  // Drawing the unchanged rows takes the refused time out of its field.
  update({ rows: state.rows.map(row => (row === changed && !isTimeWithoutDate ? { ...row, value, isChanged: value.date !== '' } : row)) })
  if (isTimeWithoutDate) await showAlert('Please select start date')
}

async function publish(): Promise<void> {
  await requireNetwork()
  // Listed again at the tap, since the page's copy may hold dates that a colleague has changed
  // since.
  const [sections, now] = await Promise.all([presentPlacementSections(), schoolNow()])
  // Only the changes made here are laid over the new list, and the check below sees exactly the
  // rows that are sent.
  const rows = withChanges(sections, state.rows)
  const problem = publishProblem(rows, now)
  if (problem) throw toastedFailure(problem)
  const reply = await sendPublishDates(rows)
  // The status inside the JSON decides; on a refusal the page stays with its entries for another
  // attempt.
  if (jsonStatusOf(reply) !== 'S001') throw toastedFailure('Placement test is not published please try later')
  CustomMessage('Report published successfully')
  await goToDesiredPreviousPage()
}

const actions: PublishActions = {
  select,
  change,
  retry: () => busy(listSections),
  publish: () => busyWithHeaderLocked(publish),
  cancel: () => busy(goToDesiredPreviousPage),
}
