// The form that `Adduser` and `ManageAddUser` share: one item, its period, and the students who get it.
import { html, nothing } from 'lit-html'
import type { Period } from '../../base/time/fieldTimes'
import { selectedIds } from '../../flows/students/students'
import { periodFields } from '../../ui/forms/dateTimeFields'
import { actionBar } from '../../ui/layout/actionBar'
import { subPage } from '../../ui/layout/subPage'
import { type Choice, choiceList } from '../../ui/lists/choiceList'
import './scheduleForm.css'

/**
 * The form holds nothing itself: the page that uses it supplies the values and gets each change
 * through a callback.
 */
interface ScheduleForm {
  title: string
  subjectLine: string
  item: { heading: string; name: string }
  period: Period
  /** Without it the period is read-only. */
  changePeriod?(period: Period): unknown
  /** Undefined until they have arrived. */
  students: readonly Choice[] | undefined
  /**
   * Receives the id of one student; `selectAll` has its own state and callback for the whole list.
   */
  toggle(id: string): unknown
  selectAll: { isOn: boolean; toggle(): unknown }
  assign(): unknown
  back(): unknown
}

/**
 * Until the students have arrived, both their list and the "Assign" button are left out, so
 * nothing can be assigned too early. An empty array counts as arrived and shows both.
 */
export const scheduleForm = ({ title, subjectLine, item, period, changePeriod, students, toggle, selectAll, assign, back }: ScheduleForm) =>
  subPage({
    title,
    subtitle: subjectLine,
    back,
    content: html`
      <section class="card scheduled-item"><p>${item.heading} <b>1</b></p><h2>${item.name}</h2></section>
      ${periodFields({ period, change: changePeriod })}
      ${students ? choiceList({ heading: 'Students', summary: counts(students), choices: students, toggle, selectAll }) : nothing}
      ${students ? actionBar(html`<button class="main" @click=${assign}>Assign</button>`) : nothing}`,
  })

/**
 * Both numbers come from the same choices as the list, so they match its ticks at each drawing.
 */
const counts = (students: readonly Choice[]) => html`
  <span class="student-count">Total Students: ${students.length}</span>
  <span class="student-count">Students Selected: ${selectedIds(students).length}</span>`
