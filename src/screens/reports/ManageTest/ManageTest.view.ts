/*
 * Draws the schedules of an asset as a table, with a menu button at the end of each row. It holds
 * no state: the page passes the schedules and a function that builds a menu for one of them. The
 * `columns` array feeds both the heading and the cells, so a column is added or moved in one
 * place.
 */
import { html, nothing } from 'lit-html'
import { DATE_TIME_FRMT_DISPLAY, DATE_TIME_FRMT_SQLITE } from '../../../base/time/dateFormats'
import { customFormatDate } from '../../../base/time/dates'
import { NO_VALUE } from '../../../flows/studentList/studentCells'
import { subPage } from '../../../ui/layout/subPage'
import { type MenuEntry, rowMenuButton } from '../../../ui/lists/rowMenu'
import { emptyState } from '../../../ui/notices/notice'
import { icon } from '../../../ui/pictures/icons'
import type { ManagedSchedule } from './ManageTest.data'
import './ManageTest.css'

interface Props {
  /** Names the asset. */
  selection: string | undefined
  /** Undefined until they are read. */
  schedules: readonly ManagedSchedule[] | undefined
  emptyText: string
  /** The chosen class section. If a schedule belongs to another, all rows name theirs. */
  classSectionId: string
  menuOf(schedule: ManagedSchedule): MenuEntry[]
  back(): unknown
}

/**
 * A stored date may be a single space, so the result is trimmed before it is tested. "2090/03/05
 * 14:05:00" becomes "05/03/2090 02:05:00 PM", and a blank one shows as "--".
 */
const displayDate = (stored: string) => customFormatDate(stored, DATE_TIME_FRMT_SQLITE, DATE_TIME_FRMT_DISPLAY).trim() || NO_VALUE

const columns: { heading: string; kind: 'date' | 'count'; textOf(schedule: ManagedSchedule): string }[] = [
  { heading: 'Assigned On', kind: 'date', textOf: ({ assignedOn }) => displayDate(assignedOn) },
  { heading: 'Start Date', kind: 'date', textOf: ({ start }) => displayDate(start) },
  { heading: 'End Date', kind: 'date', textOf: ({ end }) => displayDate(end) },
  { heading: 'No.of Students', kind: 'count', textOf: ({ studentCount }) => studentCount },
  { heading: 'No.of Submissions', kind: 'count', textOf: ({ submittedCount }) => submittedCount },
]

/**
 * Until the schedules are read the page has no content, so the notice for an empty list cannot
 * flash up early.
 */
export const manageTestView = (props: Props) =>
  subPage({
    title: 'Manage',
    subtitle: props.selection,
    back: props.back,
    content: props.schedules && scheduleTable(props.schedules, props),
  })

function scheduleTable(schedules: readonly ManagedSchedule[], { emptyText, classSectionId, menuOf }: Props) {
  // One schedule from elsewhere is enough to name the section in all rows. If all belong to the
  // chosen section, the name is left out.
  const namesSections = schedules.some(({ subject }) => subject.classSectionId !== classSectionId)
  const row = (schedule: ManagedSchedule) => html`
    <tr>
      ${columns.map(({ heading, kind, textOf }) => html`<td class=${kind} data-label=${heading}><span>${textOf(schedule)}</span></td>`)}
      <td class="tags">${tag(namesSections && schedule.sectionName)}${tag(schedule.isDownloaded && 'Downloaded')}</td>
      <td class="control">${rowMenuButton(`the schedule from ${displayDate(schedule.start)}`, () => menuOf(schedule))}</td>
    </tr>`
  return html`
    <table class="managed-schedules">
      <thead><tr>${columns.map(({ heading, kind }) => html`<th scope="col" class=${kind}>${heading}</th>`)}<td colspan="2"></td></tr></thead>
      <tbody>${schedules.map(row)}</tbody>
    </table>
    ${schedules.length ? nothing : emptyState({ picture: icon('calendar'), title: emptyText })}`
}

/**
 * Accepts false so that callers can write a condition and a text joined by `&&`. An empty section
 * name draws no tag either.
 */
const tag = (text: string | false) => (text ? html`<small>${text}</small>` : nothing)
