import { html, nothing } from 'lit-html'
import { repeat } from 'lit-html/directives/repeat.js'
import { emptyState } from '../notices/notice'
import { icon } from '../pictures/icons'
import { LATE_SUBMISSION, type StudentState, stateLegendButton, stateMark } from './studentStates'
import { type StudentSummary, studentSummary } from './studentSummary'
import './studentList.css'

export interface StudentList {
  nameHeading: string
  /** The columns after the name. */
  columns: readonly Column[]
  rows: readonly StudentRow[]
  /** The states that the "Legend" button explains. */
  legend?: readonly StudentState[]
  /** Replaces a list without rows. Left out, the table's head stands alone. */
  emptyText?: string
  /** Not drawn without rows. */
  summary?: StudentSummary
}

interface Column {
  heading: string
  /** On a phone, dates move below the name. */
  isDate?: boolean
}

export interface StudentRow {
  /** Tells students of the same name apart. */
  id: string
  name: string
  state?: StudentState
  isLate?: boolean
  /** One for each column. */
  cells: readonly Cell[]
  action?: RowAction
}

export interface Cell {
  text: string
  tone?: 'good' | 'bad' | 'pending'
  /** A small line below the text. */
  note?: string
}

interface RowAction {
  label: string
  /** Draws an arrow in place of the label. */
  isArrow?: boolean
  /** Left out, the button is disabled. */
  run?(): unknown
}

/** The students of a schedule as a table, below its optional summary. */
export function studentList(list: StudentList) {
  const { rows, emptyText, summary } = list
  if (!rows.length && emptyText) return emptyState({ picture: icon('person'), title: emptyText })
  return html`<div class="student-list">${summary && rows.length ? studentSummary(summary) : nothing}${table(list)}</div>`
}

function table({ nameHeading, columns, rows, legend }: StudentList) {
  const hasControls = legend !== undefined || rows.some(({ action }) => action)
  const controls = (content: unknown) => (hasControls ? html`<td class="control">${content}</td>` : nothing)
  // Without the table's head, which hides them on a phone, several dates could not be told apart.
  const labelsDates = columns.filter(({ isDate }) => isDate).length > 1
  const row = (student: StudentRow) => html`
    <tr>
      ${nameCell(student)}
      ${columns.map((column, index) => cell(column, student.cells[index], labelsDates))}
      ${controls(student.action && actionButton(student.action, student.name))}
    </tr>`
  return html`
    <table>
      <thead>
        <tr>
          <th scope="col">${nameHeading}</th>
          ${columns.map(column => html`<th scope="col" class=${classOf(column)}>${column.heading}</th>`)}
          ${controls(legend && stateLegendButton(legend))}
        </tr>
      </thead>
      <tbody>${repeat(rows, ({ id }) => id, row)}</tbody>
    </table>`
}

const classOf = ({ isDate }: Column) => (isDate ? 'date' : 'figure')

const nameCell = ({ name, state, isLate }: StudentRow) =>
  html`<th scope="row"><div>${state && stateMark(state)}<span class="name">${name}</span>${isLate ? stateMark(LATE_SUBMISSION) : nothing}</div></th>`

const cell = (column: Column, { text, tone, note }: Cell = { text: '' }, isLabelled: boolean) => html`
  <td class=${classOf(column)} data-tone=${tone ?? nothing} data-label=${isLabelled ? column.heading : nothing}>
    ${text}${note ? html` <small>${note}</small>` : nothing}
  </td>`

const actionButton = ({ label, isArrow, run }: RowAction, name: string) => html`
  <button class=${isArrow ? 'picture-button' : nothing} aria-label="${label}: ${name}" ?disabled=${!run} @click=${() => run?.()}>
    ${isArrow ? icon('next') : label}
  </button>`
