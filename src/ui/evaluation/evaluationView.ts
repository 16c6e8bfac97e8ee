/*
 * Draws the page on which a teacher marks one student's work: schedule dates, a bar for moving
 * between students, the work in tabs, and a footer with marks and buttons. It keeps no state of
 * its own; everything comes from the `Evaluation` value, and input goes back through its
 * callbacks, after which the caller draws again. Two values steer the layout: `work` decides
 * between tabs and a notice, and the student's `form` decides whether marks and remarks can be
 * entered.
 */
import { html, nothing } from 'lit-html'
import { workMarksRule } from '../../base/marks/marksRules'
import { workRemarksRule } from '../../base/marks/remarksRules'
import type { ValueTexts } from '../../base/marks/typedValues'
import { tabs } from '../forms/tabs'
import { actionBar } from '../layout/actionBar'
import { subPage } from '../layout/subPage'
import { wayOut } from '../layout/wayOut'
import { marksField } from '../marks/marksField'
import { remarksField } from '../marks/remarksField'
import { emptyState } from '../notices/notice'
import { outdatedCopy } from '../notices/outdatedCopy'
import { icon } from '../pictures/icons'
import { workFacts } from './workFacts'
import './evaluationView.css'

/**
 * These strings are also the visible labels of the tabs, so renaming one changes the page.
 */
export type EvaluationTab = 'Evaluate' | 'History' | 'Remarks'

interface Evaluation {
  /** The kind of work. */
  label: string
  title: string
  student: EvaluatedStudent | undefined
  /**
   * While "loading", the tabs and the whole footer are already there, with an empty panel. "empty"
   * and "unavailable" replace the tabs with a notice and leave only Exit in the footer.
   */
  work: { content: unknown } | 'loading' | 'empty' | 'unavailable'
  isOutdated: boolean
  tab: EvaluationTab
  chooseTab(tab: EvaluationTab): unknown
  exit(): unknown
}

export interface EvaluatedStudent {
  name: string
  /** From 0, among `count` students. */
  position: number
  count: number
  isPreviousEnabled: boolean
  isNextEnabled: boolean
  start: string
  end: string
  submitted: string
  maximum: string
  hasHistory: boolean
  /** Left out for work that was rejected. */
  form: Form | undefined
  /** Also called by a dimmed arrow. */
  move(step: -1 | 1): unknown
  retry(): unknown
}

interface Form extends ValueTexts {
  /**
   * Receives only the text that changed, so the receiver has to merge it with the other one.
   */
  type(input: Partial<ValueTexts>): void
  onProblem(message: string): unknown
  save(): unknown
  /**
   * Without `grade` or `reject` the matching button is not drawn.
   */
  grade?(): unknown
  reject?(): unknown
}

/** One student's work between the arrows to the others and the marks. */
export function evaluationView(evaluation: Evaluation) {
  const { label, title, student, work, isOutdated, exit } = evaluation
  return subPage({
    title: 'Evaluate',
    subtitle: `${label} : ${title}`,
    back: exit,
    content: html`
      <div class="evaluation">
        ${student && [workFacts({ 'Start Date': student.start, 'End Date': student.end }), studentBar(student)]}
        ${isOutdated ? outdatedCopy : nothing}
        ${work === 'empty' || work === 'unavailable' ? missingWork(work, student) : student && tabbedWork(evaluation, student)}
        ${footer(evaluation)}
      </div>`,
  })
}

function studentBar({ name, position, count, submitted, move, isPreviousEnabled, isNextEnabled }: EvaluatedStudent) {
  // A dimmed arrow carries `aria-disabled` instead of `disabled`, so it keeps its focus and its
  // clicks. `move` therefore runs at the ends of the list too, and the receiver must cope with a
  // step that leads nowhere.
  const arrow = (id: string, label: string, step: -1 | 1, isEnabled: boolean) => html`
    <button id=${id} class="picture-button" data-position=${position} aria-label=${label} aria-disabled=${!isEnabled} @click=${() => move(step)}>${icon(step > 0 ? 'next' : 'back')}</button>`
  // The live region holds the name and submission date but not the arrows, so a screen reader
  // reads out the new student after a move. Position 0 of 30 is shown as "1 / 30".
  return html`
    <nav class="card student-bar" aria-label="Students">
      ${arrow('prevUserButton', 'Previous student', -1, isPreviousEnabled)}
      <div aria-live="polite">
        <h2><span class="visually-hidden">Student Name : </span>${name} <small>${position + 1} / ${count}</small></h2>
        ${workFacts({ 'Submission Date': submitted })}
      </div>
      ${arrow('nextUserButton', 'Next student', 1, isNextEnabled)}
    </nav>`
}

const missingWork = (reason: 'empty' | 'unavailable', student: EvaluatedStudent | undefined) => html`
  <div id="noScheduleData">
    ${
      reason === 'empty'
        ? emptyState({ picture: icon('document'), title: 'There is no work to show' })
        : emptyState({ picture: icon('offline'), title: 'This work could not be loaded', actions: { 'Try again': () => student?.retry() } })
    }
  </div>`

/**
 * The work is only hidden while Remarks is open, not removed, so its elements keep their state
 * when the teacher returns. Evaluate and History share that one place, and the caller supplies the
 * content that fits `tab`.
 */
function tabbedWork({ work, tab, chooseTab }: Evaluation, { hasHistory, form }: EvaluatedStudent) {
  // Rejected work has no form and so no Remarks tab. The caller should select only a tab offered
  // here.
  const offered: Record<EvaluationTab, boolean> = { Evaluate: true, History: hasHistory, Remarks: form !== undefined }
  const items = (['Evaluate', 'History', 'Remarks'] as const).filter(value => offered[value]).map(value => ({ value, label: value }))
  // The caller has already dealt with "empty" and "unavailable", so a string here means "loading".
  const content = typeof work === 'string' ? nothing : work.content
  return html`
    <div id="tab123">
      ${tabs({ label: 'Evaluation', items, selected: tab, choose: chooseTab })}
      <div role="tabpanel" aria-label=${tab}>
        <div ?hidden=${tab === 'Remarks'}>${content}</div>
        ${tab === 'Remarks' && form ? remarks(form) : nothing}
      </div>
    </div>`
}

const remarks = ({ remarks: value, type, onProblem }: Form) =>
  remarksField({
    id: 'editRemarks',
    label: 'Student remarks',
    placeholder: 'Enter Student Remarks',
    rule: workRemarksRule,
    value,
    onChange: text => type({ remarks: text }),
    onProblem,
  })

/**
 * A copy, so the shared rule keeps its own limit. `maxLength` must come after the spread to take
 * effect.
 */
const marksRule = { ...workMarksRule, maxLength: 6 }

function footer({ student, work, exit }: Evaluation) {
  const exitButton = wayOut('Exit', exit)
  // Without a student or work there is nothing to mark, and leaving is the only action.
  if (!student || work === 'empty' || work === 'unavailable') return actionBar(exitButton)
  const { form, maximum } = student
  const marks = ({ marks: value, type, onProblem }: Form) =>
    marksField({
      id: 'editMarks',
      label: 'Enter Marks :',
      rule: marksRule,
      clearsOnFocus: true,
      maximum,
      value,
      onChange: text => type({ marks: text }),
      onProblem,
    })
  // `maximum` arrives as text and is shown with two decimals: "20" becomes "20.00". For rejected
  // work, "Rejected" stands in place of the marks field and Save is disabled.
  return actionBar(html`
    <div class="marks-row">
      ${form ? marks(form) : html`<strong>Rejected</strong>`}
      <span>Total Marks : <b>${Number(maximum).toFixed(2)}</b></span>
    </div>
    <div class="buttons">
      ${exitButton}
      ${form?.reject ? html`<button @click=${() => form.reject?.()}>Reject</button>` : nothing}
      ${form?.grade ? html`<button id="Gradesbt" @click=${() => form.grade?.()}>Grades</button>` : nothing}
      <button class="main" ?disabled=${!form} @click=${() => form?.save()}>Save</button>
    </div>`)
}
