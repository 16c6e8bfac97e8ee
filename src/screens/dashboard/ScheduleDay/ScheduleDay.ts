/*
 * Shows the timetable of one day or month and opens its periods. Every move to another day ends in
 * loadDayViewSchedules, which reads the day into `listed` and draws it; changes of view or
 * selection only redraw what was read. A month has to be downloaded before its day is read, or the
 * list would come out empty. The shown day is also stored, so that a return can reopen it.
 */
import { readSettings } from '../../../base/settings/settings'
import { store } from '../../../base/store/store'
import {
  endDateIdentifyString,
  formatDate,
  parseDate,
  parseStoredDate,
  startDateIndentifyString,
  timeWithOffset,
} from '../../../base/time/dates'
import { schoolClock, schoolInstant, startOfSchoolDay } from '../../../base/time/schoolTime'
import { downloadMissingMonth, downloadMonth, holdsMonthOf } from '../../../flows/timetable/monthDownload'
import { openFromTimetable } from '../../../flows/timetable/openPeriod'
import { entryOf } from '../../../flows/timetable/periodEntries'
import { isRunning, type Period, periodsOfDay } from '../../../flows/timetable/timetablePeriods'
import { getCurrentServerTimeInMillis } from '../../../frame/clock/serverClock'
import { busy, busyWithSyncLocked } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { returnTo } from '../../../frame/navigation/navigation'
import { keepChoices } from '../../../frame/navigation/place'
import type { PeriodEntry } from '../../../ui/timetable/periodEntry'
import { countPeriodsByDay, readTimeFrame, type TimeFrame } from './ScheduleDay.data'
import { type CalendarActions, type CalendarView, calendarView, emptyCalendar } from './ScheduleDay.view'

/**
 * Used for both storing and parsing the shown day, so the two must stay the same.
 */
const SHOWN_DATE_FORMAT = 'yyyy-MM-dd'

/**
 * The function is called later, not here, because `view` is declared only on the next line.
 */
const last = keepChoices(() => ({ view }))
let view: CalendarView = last.view ?? 'day'
/** The listed day as its midnight, and what was read for it at the time `now`. */
let listed: { day: number; now: number; periods: Period[]; counts: Map<number, number>; frame: TimeFrame }
/**
 * Outlives a change of view, but is emptied whenever a day is loaded.
 */
const selectedIds = new Set<string>()

page('ScheduleDay', {
  header: { sync: () => busy(synchronise) },
  // Drawn before `listed` has a value, so it must not go through show().
  view: () => emptyCalendar(actions),
  ready: () => busyWithSyncLocked(loadCalender),
})

async function loadCalender(): Promise<void> {
  store.set('timeTableSyncClicked', 'notClicked')
  store.set('BackPage', 'ScheduleDay')
  // Has to be read before forTimeTable is reset below. The reset makes the return count once.
  const isReturn = last.view !== undefined || store.get('forTimeTable') === 'FromLiveClass'
  const lastDay = isReturn ? parseDate(store.get('shownDate'), SHOWN_DATE_FORMAT) : undefined
  store.set('forTimeTable', 'null')
  // Also covers a return whose stored date cannot be parsed.
  const day = lastDay ?? (await today())
  await downloadMissingMonth(day)
  await loadDayViewSchedules(day)
}

const today = async () => startOfSchoolDay(await getCurrentServerTimeInMillis())

/**
 * Downloads the month even if the device holds it, unlike the moves between days. It needs a
 * listed day, so it can run only after the first load.
 */
async function synchronise(): Promise<void> {
  store.set('timeTableSyncClicked', 'clicked')
  await downloadMonth(listed.day)
  await loadDayViewSchedules(listed.day)
}

/** Lists a day, after downloading its month if the teacher has moved into one that the device does not hold. */
async function showDayViewTimeTable(day: number): Promise<void> {
  // The year is compared too, because March 2027 and March 2028 share a month number.
  const isOtherMonth = schoolClock(day).month !== schoolClock(listed.day).month || schoolClock(day).year !== schoolClock(listed.day).year
  if (isOtherMonth) await downloadMissingMonth(day)
  await loadDayViewSchedules(day)
}

async function loadDayViewSchedules(day: number): Promise<void> {
  store.set('dayViewDate', day)
  store.set('shownDate', formatDate(day, SHOWN_DATE_FORMAT))
  // The reads do not depend on each other, so they run in parallel. `listed` is replaced only once
  // all have succeeded, which keeps a drawing from mixing two days.
  const [now, periods, counts, frame] = await Promise.all([
    getCurrentServerTimeInMillis(),
    periodsOfDay(day),
    countPeriodsByDay(day),
    readTimeFrame(),
  ])
  listed = { day, now, periods, counts, frame }
  // Must come before show(), which marks the rows by these ids.
  selectedIds.clear()
  show()
  // Needs the drawn entries. It does nothing if no period is current, as on another day.
  document.querySelector('.period-entry[aria-current]')?.scrollIntoView({ block: 'nearest' })
}

/**
 * Redraws without reading. The states of the periods stay those of the time `now` until the next
 * load.
 */
function show(): void {
  const { day, now, periods, counts, frame } = listed
  const entries = periods.map(period => rowOf(period, now))
  draw(calendarView({ view, day, today: startOfSchoolDay(now), isMonthStored: holdsMonthOf(day), entries, counts, frame }, actions))
}

function rowOf(period: Period, now: number): PeriodEntry {
  const entry = entryOf(period, now)
  // The spread comes first, so that the highlight below can widen the one from the entry.
  return {
    ...entry,
    details: { 'Lesson plan name': period.lessonPlanName, Chapter: period.chapterName },
    isHighlighted: entry.isHighlighted || liesInWholeDays(period, now),
    isSelected: selectedIds.has(period.id),
    // The mode follows the time of the listing, not of the tap, so it matches the label on the
    // button.
    open: () => busy(() => openFromTimetable(period, isRunning(period, now) ? 'Launch' : 'Preview')),
    select: entry.mark === 'unmarked' ? () => toggleSelection(period) : undefined,
  }
}

/** Where the school counts schedules in whole days, a period is highlighted for all of its days. */
function liesInWholeDays({ startDate, startTime, endDate, endTime }: Period, now: number): boolean {
  // An unreadable date becomes NaN, which fails both comparisons below, so such a period is not
  // highlighted by this rule.
  const limit = (stored: string, side: '0' | '1') =>
    timeWithOffset(parseStoredDate(stored) ?? Number.NaN, side, readSettings().isEndDateNormalizationAddRequired)
  return limit(`${startDate} ${startTime}`, startDateIndentifyString) <= now && now <= limit(`${endDate} ${endTime}`, endDateIdentifyString)
}

function toggleSelection({ id }: Period): void {
  // Set.delete returns whether the id was there, so one call both removes it and tells if it must
  // be added.
  if (!selectedIds.delete(id)) selectedIds.add(id)
  show()
}

/** The next or previous day, or in the month view the first day of that month. */
function stepFrom(from: number, direction: -1 | 1): number {
  const { year, month, day } = schoolClock(from)
  // Relies on schoolInstant to carry over: a step forward from the 31st asks for day 32. Going to
  // day 1 in the month view avoids landing on a 31st that the next month lacks.
  return schoolInstant(view === 'day' ? { year, month, day: day + direction } : { year, month: month + direction, day: 1 })
}

const actions: CalendarActions = {
  back: () => busy(() => returnTo('Dashboard')),
  // Reads listed.day at the tap, so a step starts from the day shown then.
  step: direction => busy(() => showDayViewTimeTable(stepFrom(listed.day, direction))),
  showToday: () => busy(async () => showDayViewTimeTable(await today())),
  synchronise: () => busy(synchronise),
  // Keeps the day and the selection, and needs no reading because `listed` already holds the data
  // for both views.
  chooseView(chosen) {
    view = chosen
    show()
  },
  chooseDay(day) {
    // Set before loading, so that the drawing at the end of the load shows the day's list.
    view = 'day'
    return busy(() => showDayViewTimeTable(day))
  },
}
