/*
 * Draws the online classroom page from a state and a set of callbacks, and keeps nothing itself. A
 * bar for the day and two tabs stand above the list, in which each meeting becomes a card that can
 * unfold its details. Choices that need no loading, such as the tab or the open card, go back
 * through `update`; loading, launching and closing have callbacks of their own. Names and titles
 * are inserted as text, while the points of a plan go through `withFormulas`, since they are
 * markup.
 */
import { html, nothing } from 'lit-html'
import { formatDate } from '../../../base/time/dates'
import { daysToMillis } from '../../../base/time/times'
import { legendButton } from '../../../ui/dialogs/legendPopup'
import { settledDateField } from '../../../ui/forms/settledDateField'
import { tabs } from '../../../ui/forms/tabs'
import { subPage } from '../../../ui/layout/subPage'
import { unavailableList } from '../../../ui/lists/unavailableList'
import { withFormulas } from '../../../ui/markup/formulas'
import { emptyState } from '../../../ui/notices/notice'
import { type IconName, icon } from '../../../ui/pictures/icons'
import type { Meeting, MeetingStatus } from './VirtualClassroom.data'
import './VirtualClassroom.css'

export interface MeetingsState {
  /** Midnight of the day on which the page opened, and of the day that is shown. */
  today: number
  day: number
  /**
   * The text in the date field. It can differ from `day` while a date is being entered.
   */
  dateField: string
  /**
   * "unavailable" means that no list has been loaded yet; a failure after that keeps the earlier
   * list.
   */
  meetings: readonly Meeting[] | 'loading' | 'unavailable'
  showsOwn: boolean
  /** The meeting whose details are open. */
  openId: string | undefined
}

interface Props extends MeetingsState {
  update(change: Partial<MeetingsState>): void
  /** Loads the day that lies this many days after the shown one. */
  step(days: number): unknown
  loadPickedDay(): unknown
  launch(meeting: Meeting): unknown
  close(): unknown
}

/**
 * The type demands a label for every status, and the order here is the order of the legend.
 */
const statusLabels: Record<MeetingStatus, string> = {
  yetToStart: 'Yet to start',
  inProgress: 'Inprogress',
  completed: 'Completed',
  overdue: 'Overdue',
}

const legend = Object.entries(statusLabels).map(([status, label]) => ({
  sign: html`<span class="meeting-dot" data-meeting-status=${status}></span>`,
  label,
}))

export const virtualClassroomView = (props: Props) =>
  subPage({
    title: 'Online Classroom',
    back: props.close,
    actions: legendButton(legend),
    controls: [dayBar(props), ownerTabs(props)],
    content: meetingList(props),
  })

/**
 * The negative key needs brackets; it is stored as "-1", which is also what a lookup with the
 * number -1 asks for.
 */
const nearDays: Partial<Record<number, string>> = { [-1]: 'Yesterday', 0: 'Today', 1: 'Tomorrow' }

/**
 * The distance is counted in whole days between two midnights: one day back gives -1 and
 * "Yesterday", while two days ahead gives 2, which has no name, so the date is written out. Typing
 * only updates the text of the field, and the day is loaded once the entry settles.
 */
const dayBar = ({ today, day, dateField, update, step, loadPickedDay }: Props) => html`
  <div class="meeting-day">
    <button class="picture-button" aria-label="Previous day" @click=${() => step(-1)}>${icon('back')}</button>
    <h2 aria-live="polite">${nearDays[(day - today) / daysToMillis(1)] ?? formatDate(day, 'dd NNN yyyy')}</h2>
    <button class="picture-button" aria-label="Next day" @click=${() => step(1)}>${icon('next')}</button>
    ${settledDateField({ label: 'Date', value: dateField, change: dateField => update({ dateField }), settle: loadPickedDay })}
  </div>`

const ownerTabs = ({ showsOwn, update }: Props) =>
  tabs({
    label: 'Meetings',
    items: [
      { value: true, label: 'My Meeting' },
      { value: false, label: 'Other Meeting' },
    ],
    selected: showsOwn,
    choose: showsOwn => update({ showsOwn }),
  })

function meetingList(props: Props) {
  const { meetings, showsOwn, step } = props
  // Drawing nothing while loading keeps the notice about a day without meetings from appearing too
  // early.
  if (meetings === 'loading') return nothing
  if (meetings === 'unavailable') return unavailableList(() => step(0))
  // Both tabs share one loaded list, so switching between them needs no request.
  const shown = meetings.filter(({ isOwn }) => isOwn === showsOwn)
  if (!shown.length) return emptyState({ picture: icon('camera'), title: 'No meetings on this day' })
  return html`<ul class="meetings">${shown.map(meeting => meetingCard(meeting, props))}</ul>`
}

/**
 * Keyed by the platform's code of the service; a code without an entry gets the screen icon.
 */
const serviceIcons: Partial<Record<string, IconName>> = { 1: 'group', 2: 'camera' }

function meetingCard(meeting: Meeting, { openId, update, launch }: Props) {
  const { id, title, time, status, type, isOwn, canLaunch } = meeting
  // The state holds a single id, so opening one card closes another, and tapping the open card
  // clears the id.
  const isOpen = id === openId
  // For an unknown status `nothing` leaves the attribute out altogether. The launch buttons all
  // read Start or Join, so the title is added as their description to tell them apart for a screen
  // reader.
  return html`
    <li data-meeting-status=${status ?? nothing}>
      <button class="summary" aria-expanded=${isOpen} @click=${() => update({ openId: isOpen ? undefined : id })}>
        ${icon(serviceIcons[type] ?? 'screen')}
        <span>
          <b>${title}</b>
          <span>${time}${status && html` · <em>${statusLabels[status]}</em>`}</span>
          ${audience(meeting).map(line => html`<span>${line}</span>`)}
        </span>
      </button>
      <button class="main" aria-description=${title} ?disabled=${!canLaunch} @click=${() => launch(meeting)}>${isOwn ? 'Start' : 'Join'}</button>
      ${isOpen ? detailsPanel(meeting) : nothing}
    </li>`
}

/**
 * The user's own meetings name the class and the subject, those of others only their creator.
 */
const audience = ({ isOwn, className, sectionName, subjectName, creatorName }: Meeting) =>
  isOwn ? [`Class : ${className} - ${sectionName}`, subjectName] : [`Created By : ${creatorName}`]

/**
 * Plans and students lose their whole section, heading included, when there are none; the
 * description keeps its section even when empty.
 */
const detailsPanel = ({ description, planHeading, plans, studentHeading, studentLists }: Meeting) => html`
  <div class="meeting-details">
    <section><h3>Details/Learning Outcomes/Objectives: </h3><p>${description}</p></section>
    ${plans.length ? html`<section><h3>${planHeading}</h3><ol>${plans.map(planRow)}</ol></section>` : nothing}
    ${studentLists.length ? html`<section><h3>${studentHeading}</h3>${studentLists.map(nameList)}</section>` : nothing}
  </div>`

const planRow = ({ name, points, isBulleted }: Meeting['plans'][number]) => html`
  <li>
    ${name}
    ${isBulleted ? html`<ul>${points.map(point => html`<li>${withFormulas(point)}</li>`)}</ul>` : points.map(withFormulas)}
  </li>`

const nameList = (names: readonly string[]) => html`<ol>${names.map(name => html`<li>${name}</li>`)}</ol>`
