/*
 * Turns one state object into the page: the selectors on top and, below them, the report, a notice
 * or nothing. The list of students decides which of these is drawn, and `hasFailed` which notice.
 * The templates change no state themselves; clicks and choices go to the actions, which are
 * expected to change the state and draw again.
 */
import { html, nothing } from 'lit-html'
import { selector } from '../../../ui/forms/selector'
import type { Named } from '../../../ui/forms/subjectSelectors'
import { subPage } from '../../../ui/layout/subPage'
import { unavailableList } from '../../../ui/lists/unavailableList'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf } from '../../../ui/pictures/covers'
import type { StudentTotal } from './CumulativeReport.data'
import { overallPerformance } from './overallPerformance'
import './CumulativeReport.css'

/**
 * Each choice comes from the list before it. When a report is missing, the assessments are emptied
 * while the last `assessment` stays, which does not show because the selector is gone.
 */
export interface CumulativeState {
  years: readonly Named[]
  year?: Named
  sections: readonly Named[]
  section?: Named
  assessments: readonly Named[]
  assessment?: Named
  /** Whether the assessment selector is shown. It goes when there is no report. */
  offersAssessments: boolean
  /** Undefined until they are read. */
  students?: readonly StudentTotal[]
  /** The last request has failed, so that no stored report does not mean that there is none. */
  hasFailed?: boolean
}

/**
 * The results are ignored, so an action may be synchronous or return a promise.
 */
export interface CumulativeActions {
  chooseYear(year: Named): unknown
  chooseSection(section: Named): unknown
  chooseAssessment(assessment: Named): unknown
  offerAssessments(): unknown
  openStudent(student: StudentTotal): unknown
  /** Fetches the report again after a failure. */
  retry(): unknown
  back(): unknown
}

/**
 * Undefined and empty students both fail the length check. The second check tells them apart:
 * undefined renders nothing while data is being read, and an empty list goes to `noReport`.
 */
export const cumulativeView = (state: CumulativeState, actions: CumulativeActions) =>
  subPage({
    title: 'Cumulative Report',
    back: actions.back,
    content: html`
      <div class="cumulative-selectors">
        ${namedSelector('Year', state.years, state.year, actions.chooseYear)}
        ${namedSelector('Class', state.sections, state.section, actions.chooseSection)}
        ${state.offersAssessments ? namedSelector('Assessment', state.assessments, state.assessment, actions.chooseAssessment) : nothing}
      </div>
      ${state.students?.length ? report(state.students, actions) : state.students && noReport(state, actions)}`,
  })

/**
 * An empty list gives no selector at all. `choose` receives the whole item, so its name can be
 * stored along with its ID.
 */
const namedSelector = (label: string, items: readonly Named[], selected: Named | undefined, choose: (item: Named) => unknown) =>
  items.length ? selector({ label, items, selected, nameOf: ({ name }) => name, choose }) : nothing

/** The chosen assessment is remembered. Without the button, one that has no students would hide the others for good. */
const noReport = ({ assessments, offersAssessments, hasFailed }: CumulativeState, { offerAssessments, retry }: CumulativeActions) =>
  hasFailed && !assessments.length
    ? unavailableList(retry)
    : emptyState({
        picture: emptyShelf,
        title: 'No results to show',
        actions: assessments.length > 1 && !offersAssessments ? { 'Choose another assessment': offerAssessments } : {},
      })

/**
 * Called only with at least one student, which the percentages in `overallPerformance` need for
 * their division.
 */
const report = (students: readonly StudentTotal[], { openStudent }: CumulativeActions) => html`
  <div class="cumulative-report">
    ${overallPerformance(students)}
    <table>
      <thead>
        <tr>${['Student Name', 'Marks Scored', 'Rank', 'Classification'].map(heading => html`<th scope="col">${heading}</th>`)}</tr>
      </thead>
      <tbody>${students.map(student => studentRow(student, openStudent))}</tbody>
    </table>
  </div>`

/**
 * Marks, rank and grade are printed as the texts that were stored, such as "2.00 / 83.00". The
 * click passes the whole record, so the next page's figures need no further query.
 */
const studentRow = (student: StudentTotal, open: CumulativeActions['openStudent']) => html`
  <tr>
    <th scope="row"><button @click=${() => open(student)}>${student.name}</button></th>
    <td>${student.scored} / ${student.maximum}</td>
    <td>${student.rank}</td>
    <td data-grade=${student.grade}>${student.grade}</td>
  </tr>`
