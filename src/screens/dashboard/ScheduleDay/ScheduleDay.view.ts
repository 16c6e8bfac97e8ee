/*
 * Draws the timetable page from a single `Calendar` value, as one day's list or as a month grid.
 * `calendarView` hands the same calendar and actions to the stepper and to `content`, which
 * decides between the notice for a month that is not stored, the grid and the list. No state is
 * kept here: taps leave through `CalendarActions`, and a change becomes visible only when the
 * caller renders again with a new calendar.
 */
import { html, nothing } from 'lit-html'
import { formatDate } from '../../../base/time/dates'
import { tabs } from '../../../ui/forms/tabs'
import { subPage } from '../../../ui/layout/subPage'
import { statusDot } from '../../../ui/lists/statusDot'
import { emptyState } from '../../../ui/notices/notice'
import { icon } from '../../../ui/pictures/icons'
import { monthGrid } from '../../../ui/timetable/monthGrid'
import { type PeriodEntry, periodList } from '../../../ui/timetable/periodEntry'
import type { TimeFrame } from './ScheduleDay.data'
import './ScheduleDay.css'

export type CalendarView = 'day' | 'month'

interface Calendar {
  view: CalendarView
  /** The listed day and today, each as its midnight. */
  day: number
  today: number
  /**
   * Matters only while `counts` is empty, see `content`.
   */
  isMonthStored: boolean
  entries: readonly PeriodEntry[]
  counts: ReadonlyMap<number, number>
  frame: TimeFrame
}

export interface CalendarActions {
  back(): unknown
  /**
   * Receives only the direction. Whether that means a day or a month is for the handler to tell
   * from the current view.
   */
  step(direction: -1 | 1): unknown
  showToday(): unknown
  synchronise(): unknown
  chooseView(view: CalendarView): unknown
  chooseDay(day: number): unknown
}

const VIEWS = [
  { value: 'day', label: 'Day' },
  { value: 'month', label: 'Month' },
] as const

/**
 * The first word of each pair goes to `statusDot` as the mark, the second is the text beside it.
 */
const LEGEND = [
  ['upcoming', 'Yet to start'],
  ['running', 'In Progress'],
  ['marked', 'Completed'],
  ['unmarked', 'Completed & Not Marked'],
] as const

/** Shown while the month is downloaded. */
export const emptyCalendar = ({ back }: CalendarActions) => subPage({ title: 'Timetable', back, content: nothing })

export function calendarView(calendar: Calendar, actions: CalendarActions) {
  const { view, frame } = calendar
  return subPage({
    title: 'Timetable',
    subtitle: `${frame.hours} · Lunch ${frame.lunch}`,
    back: actions.back,
    controls: [tabs({ label: 'View', items: VIEWS, selected: view, choose: actions.chooseView }), stepper(calendar, actions)],
    content: content(calendar, actions),
  })
}

const stepper = ({ view, day }: Calendar, { step, showToday }: CalendarActions) => html`
  <div class="calendar-stepper">
    <button class="picture-button" aria-label="Previous ${view}" @click=${() => step(-1)}>${icon('back')}</button>
    <h2 aria-live="polite">${formatDate(day, view === 'day' ? 'E, d NNN yyyy' : 'MMM yyyy')}</h2>
    <button class="picture-button" aria-label="Next ${view}" @click=${() => step(1)}>${icon('next')}</button>
    <button @click=${showToday}>Today</button>
  </div>`

function content({ view, day, today, isMonthStored, entries, counts }: Calendar, actions: CalendarActions) {
  // Comes before the choice of view, so the notice replaces the grid as well as the list. With
  // `isMonthStored` false but three days in `counts`, the views are still drawn. A stored month
  // without entries gets "No Schedule" in the day view instead.
  if (!isMonthStored && counts.size === 0) return missingMonth(actions)
  if (view === 'month') return monthGrid({ day, today, counts, choose: actions.chooseDay })
  return html`
    <div class="day-list">${entries.length ? periodList(entries) : emptyState({ picture: icon('calendar'), title: 'No Schedule' })}</div>
    <ul class="period-legend" aria-label="Legend">
      ${LEGEND.map(([mark, label]) => html`<li><span aria-hidden="true">${statusDot(mark)}</span>${label}</li>`)}
    </ul>`
}

const missingMonth = ({ synchronise }: CalendarActions) =>
  emptyState({
    picture: icon('offline'),
    title: 'This month is not on your device',
    text: 'Sync when you are connected to your school.',
    actions: { 'Try again': synchronise },
  })
