// What the pages for the marks and the answer sheets of a pen-and-paper assessment have in common.
import { html, nothing } from 'lit-html'
import { selector } from '../forms/selector'
import { unavailableList } from '../lists/unavailableList'
import { emptyState } from '../notices/notice'
import { emptyShelf } from '../pictures/covers'
import { icon } from '../pictures/icons'
import './paperStudents.css'

export interface Section {
  id: string
  name: string
}

export interface PaperStudent {
  scheduleUserId: string
  name: string
  /** "VII-A" */
  classAndSection: string
  /** Empty while the student has no marks. */
  score: string
  /** As the school sends it, such as "24.50". */
  maximum: string
}

export interface SectionList<Student> {
  /** Those in which the assessment has started. */
  sections: readonly Section[]
  section: Section | undefined
  students: readonly Student[] | 'loading' | 'unavailable'
  chooseSection(section: Section): unknown
  retry(): unknown
}

export const sectionPicker = ({ sections, section, chooseSection }: SectionList<unknown>) => html`
  <div class="section-picker">
    <label for="section">Section :</label>
    ${selector({ id: 'section', label: 'Section', items: sections, selected: section, disabled: !section, nameOf: ({ name }) => name, choose: chooseSection })}
  </div>`

interface Columns<Student> {
  /** Adds the column heads, and each student's class and section. */
  hasMarksColumn: boolean
  /** The end of a student's row. */
  cell(student: Student): unknown
  /** A further line below the row. */
  below?(student: Student): unknown
}

export function paperStudents<Student extends PaperStudent>({ students, retry }: SectionList<Student>, columns: Columns<Student>) {
  if (students === 'loading') return nothing
  if (students === 'unavailable') return unavailableList(retry)
  if (!students.length) return emptyState({ picture: emptyShelf, title: 'This assessment has not started in any section' })
  const heads = html`<header aria-hidden="true"><span>Student name</span><span class="class">Class-Section</span><span class="cell">Marks</span></header>`
  return html`
    <div class="paper-students">
      ${columns.hasMarksColumn ? heads : nothing}
      <ul>${students.map(student => row(student, columns))}</ul>
    </div>`
}

const row = <Student extends PaperStudent>(student: Student, { hasMarksColumn, cell, below }: Columns<Student>) => html`
  <li>
    <span class="status" role="img" aria-label=${student.score ? 'Marked' : 'Not marked'} ?data-marked=${student.score !== ''}>
      ${icon(student.score ? 'tick' : 'minus')}
    </span>
    <b>${student.name}</b>
    ${hasMarksColumn ? html`<span class="class">${student.classAndSection}</span>` : nothing}
    <div class="cell">${cell(student)}</div>
    ${below?.(student)}
  </li>`
