/*
 * Builds the classic dashboard as lit-html templates from one state object and hands each choice
 * of the teacher back through the actions, so nothing here changes the state. The teacher block
 * and the button for waiting marks come first; the day's periods and the assigned work follow
 * together once the periods have been read. Both parts keep the reasons for being empty apart,
 * because loading, a missing download, a failed request and a truly empty list need different
 * words and different ways out. The teacher's name and the offer of lab activities are read from
 * the store while drawing, so a change to them shows only at the next drawing.
 */
import { html, nothing } from 'lit-html'
import { store } from '../../../base/store/store'
import type { ClassSection, Subject } from '../../../flows/classes/classes'
import { teacherPhoto } from '../../../frame/header/headerParts'
import { type WorkCard, workCardList } from '../../../ui/assignedWork/workCard'
import { optionalSelector, selector } from '../../../ui/forms/selector'
import { tabs } from '../../../ui/forms/tabs'
import { unavailableList } from '../../../ui/lists/unavailableList'
import { type WaitingMarks, waitingMarksButton } from '../../../ui/marks/waitingMarksButton'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf } from '../../../ui/pictures/covers'
import { icon } from '../../../ui/pictures/icons'
import { type PeriodEntry, periodList } from '../../../ui/timetable/periodEntry'
import type { Work, WorkTab } from './Dashboard.data'
import './Dashboard.css'

/** Periods and work are left out until they have been read. Before the periods only the teacher shows, since they push down the rest. */
export interface ClassicDashboard {
  subjectNames: readonly string[]
  classes: { items: readonly ClassSection[]; selected: ClassSection | undefined }
  subjects: { items: readonly Subject[]; selected: Subject | undefined }
  /**
   * Undefined and empty differ: undefined hides everything below the marks button, whereas an
   * empty list is drawn with the reason for its emptiness. The selection is left out of the
   * entries, so that it can change without reading the periods again.
   */
  periods?: readonly Omit<PeriodEntry, 'isSelected'>[]
  /** Whether the device holds the timetable of today's month. Without it, no periods does not mean a free day. */
  isMonthStored?: boolean
  /** Left out unless it had to be loaded since the page was opened. */
  isMonthLoading?: boolean
  /**
   * Compared with the id of each entry while drawing; a value that matches none leaves the list
   * without a selected period.
   */
  selectedPeriodId?: string
  /** The last "GO" could not load the work. */
  hasWorkFailed?: boolean
  /**
   * Course, counts, tab and cards are replaced together, so that the heading and the numbers on
   * the tabs belong to the cards below them.
   */
  work?: Omit<Work, 'schedules'> & { tab: WorkTab; cards: readonly WorkCard[] }
}

export interface ClassicActions {
  chooseClass(section: ClassSection): unknown
  /**
   * Undefined takes the choice back, after which "GO" asks for a subject instead of loading work.
   */
  chooseSubject(subject: Subject | undefined): unknown
  go(): unknown
  chooseTab(tab: WorkTab): unknown
  loadPeriods(): unknown
  synchronise(): unknown
}

/**
 * Each value is both the type of work that a tab asks for and the key of its number in the counts,
 * so it cannot be renamed here alone.
 */
const TABS = [
  { value: 'Test', id: 'testClick', label: 'Tests Assigned' },
  { value: 'Assignment', id: 'homeWorkClick', label: 'Homeworks Assigned' },
  { value: 'Labactivity', id: 'labActivityClick', label: 'Lab Activites Assigned' },
  { value: 'OfflineActivity', id: 'offlineActivityClick', label: 'Observations Assigned' },
] as const

export const classicDashboardView = (dashboard: ClassicDashboard, waitingMarks: WaitingMarks, actions: ClassicActions) => html`
  <div class="classic-dashboard">
    ${teacherBlock(dashboard)}
    ${waitingMarksButton(waitingMarks)}
    ${dashboard.periods ? dayAndWork(dashboard, actions) : nothing}
  </div>`

function teacherBlock({ subjectNames, classes }: ClassicDashboard) {
  const ledSections = classes.items.filter(({ isClassTeacher }) => isClassTeacher).map(({ name }) => name)
  return html`
    <header class="teacher-block">
      ${teacherPhoto()}
      <div>
        <h1 id="teacherName">${store.get('UserFullName')}</h1>
        ${ledSections.length ? html`<p id="classTeacher">Class Teacher | ${ledSections.join(' ')}</p>` : nothing}
      </div>
      <dl>
        <dt>Subjects</dt><dd id="subjNames">${subjectNames.join(', ')}</dd>
        <dt>Classes</dt><dd id="classSecNames">${classes.items.map(({ name }) => name).join(', ')}</dd>
      </dl>
    </header>`
}

/**
 * The attribute depends on whether the month had to be loaded at all, not on whether it is still
 * loading: false sets it just as true does, so it stays when the loading ends.
 */
const dayAndWork = (dashboard: ClassicDashboard, actions: ClassicActions) => html`
  <section class="today" ?data-keeps-height=${dashboard.isMonthLoading !== undefined}>
    <h2>Today's Schedule(s)</h2>${todaysPeriods(dashboard, actions)}
  </section>
  <section class="assigned-work" aria-label="Assigned work">
    ${courseBar(dashboard, actions)}
    ${dashboard.classes.items.length ? assignedWork(dashboard, actions) : withoutClasses(actions)}
  </section>`

function todaysPeriods(
  { periods = [], isMonthStored, isMonthLoading, selectedPeriodId }: ClassicDashboard,
  { loadPeriods }: ClassicActions,
) {
  // The order of these cases matters. A month that is still loading is usually not stored either,
  // so progress has to be checked before the offer to try again, and only a stored month without
  // periods counts as a free day.
  if (!periods.length && isMonthLoading) return html`<p class="card"><progress aria-label="Loading the timetable"></progress></p>`
  if (!periods.length && !isMonthStored) return html`<div class="card">${unavailableList(loadPeriods)}</div>`
  if (!periods.length) return html`<p class="card no-schedule">${icon('calendar')}No Schedule</p>`
  return periodList(periods.map(period => ({ ...period, isSelected: period.id === selectedPeriodId })))
}

function courseBar({ classes, subjects }: ClassicDashboard, { chooseClass, chooseSubject, go }: ClassicActions) {
  const disabled = classes.items.length === 0
  return html`
    <div class="course-bar">
      ${selector({ id: 'ClassSelection', label: 'Class', ...classes, disabled, nameOf: ({ name }) => name, choose: chooseClass })}
      ${optionalSelector({ id: 'SubjectSelection', label: 'Subject', ...subjects, disabled, choose: chooseSubject })}
      <button id="topicCurriculamClick" class="main" ?disabled=${disabled} @click=${go}>GO</button>
    </div>`
}

function assignedWork(dashboard: ClassicDashboard, actions: ClassicActions) {
  if (!dashboard.work) return nothing
  const { course, counts, tab, cards } = dashboard.work
  if (!course) return withoutWork(dashboard, actions)
  const offered = TABS.filter(({ value }) => value !== 'Labactivity' || store.get('isLabactivityRequired') === 'true')
  // The count stays undefined until the work of the course has been fetched, so that a 0 means
  // nothing is pending and not that nobody has asked yet.
  const items = offered.map(item => ({ ...item, count: course.isWorkFetched ? counts[item.value] : undefined }))
  return html`
    <h2>${course.sectionName} | ${course.subjectName}</h2>
    ${tabs({ label: 'Type of work', items, selected: tab, choose: actions.chooseTab })}
    ${cards.length ? workCardList(cards) : withoutWork(dashboard, actions)}`
}

/**
 * A failed "GO" outranks both messages and offers the same action again. Without a course the
 * optional chain gives undefined, which leads to the invitation to choose.
 */
function withoutWork({ work, hasWorkFailed }: ClassicDashboard, { go }: ClassicActions) {
  const message = work?.course?.isWorkFetched
    ? { title: 'No pending work to show' }
    : { title: 'See what waits for you', text: 'Choose a class and a subject, then tap GO.' }
  const emptyWork = emptyState({ picture: icon('checklist'), ...message })
  return html`<div id="noScheduleData">${hasWorkFailed ? unavailableList(go) : emptyWork}</div>`
}

const withoutClasses = ({ synchronise }: ClassicActions) => html`
  <div id="noTimeTableData">
    ${emptyState({ picture: emptyShelf, title: 'You are not tagged to any subjects !', actions: { Sync: synchronise } })}
  </div>`
