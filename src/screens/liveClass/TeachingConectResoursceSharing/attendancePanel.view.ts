/*
 * Draws the connection status of the students, with a filter, tiles to choose from and a button to
 * reconnect the chosen ones. The filter narrows the tiles, while the legend counts the whole
 * class. Choices live with the caller: clicks go out through the callbacks, and the result comes
 * back as new props.
 */
import { html, nothing } from 'lit-html'
import { live } from 'lit-html/directives/live.js'
import type { ClassStudent } from '../../../flows/liveClass/roster'
import { tabs } from '../../../ui/forms/tabs'
import { actionBar } from '../../../ui/layout/actionBar'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf } from '../../../ui/pictures/covers'
import { icon } from '../../../ui/pictures/icons'
import './attendancePanel.css'

export type AttendanceFilter = ClassStudent['state'] | 'all'

interface Props {
  students: readonly ClassStudent[]
  filter: AttendanceFilter
  chosen: readonly string[]
  setFilter(filter: AttendanceFilter): void
  toggle(id: string): void
  toggleAll(): void
  reconnect(): unknown
}

const labels = { all: 'All', connected: 'Connected', notConnected: 'Not Connected', absent: 'Absent' }
/**
 * The order here is that of the filter tabs, which put 'all' first, and of the legend.
 */
const states = ['connected', 'notConnected', 'absent'] as const
const filters = (['all', ...states] as const).map(value => ({ value, label: labels[value] }))

export function attendanceView(props: Props) {
  const { students, filter, setFilter } = props
  // If nobody matches, the notice replaces the tiles together with the legend and the Reconnect
  // button.
  const visible = students.filter(({ state }) => filter === 'all' || filter === state)
  return html`
    <section class="attendance">
      <h2>Connection Status</h2>
      ${tabs({ label: 'Students', items: filters, selected: filter, choose: setFilter })}
      ${visible.length ? studentTiles(visible, props) : emptyState({ picture: emptyShelf, title: 'No students here' })}
    </section>`
}

function studentTiles(visible: readonly ClassStudent[], props: Props) {
  const { students, filter, chosen, toggleAll, reconnect } = props
  // Shown only under the 'notConnected' filter, where the visible students are all that can be
  // chosen, so equal counts mean that everyone is: 5 of 5 ticks the box, 4 of 5 does not. A click
  // changes the box in the browser before any drawing, so live compares with its actual state
  // instead of the last drawn value.
  const selectAll = html`<label><input type="checkbox" .checked=${live(chosen.length === visible.length)} @change=${toggleAll} />Select All</label>`
  const reconnectButton = html`<button class="main" ?disabled=${!chosen.length} @click=${reconnect}>Reconnect</button>`
  return html`
    ${filter === 'notConnected' ? selectAll : nothing}
    <ul>${visible.map(student => tile(student, props))}</ul>
    <p class="legend">
      ${states.map(state => html`<span data-state=${state}>${labels[state]} ${students.filter(each => each.state === state).length}</span>`)}
    </p>
    ${filter === 'all' || filter === 'notConnected' ? actionBar(reconnectButton) : nothing}`
}

/**
 * Only students who are not connected can be chosen. The others keep a disabled tile that shows
 * their state.
 */
function tile({ id, name, state }: ClassStudent, { chosen, toggle }: Props) {
  const isChosen = chosen.includes(id)
  return html`
    <li data-state=${state}>
      <button aria-pressed=${isChosen} ?disabled=${state !== 'notConnected'} @click=${() => toggle(id)}>
        ${icon(isChosen ? 'tick' : 'person')}<span>${name} <small>${labels[state]}</small></span>
      </button>
    </li>`
}
