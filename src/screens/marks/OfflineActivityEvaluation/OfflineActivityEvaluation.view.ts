/*
 * Draws the page from its props alone and reports what the teacher does through their callbacks,
 * keeping no state itself. The frame with the period and the action bar is there in every state,
 * while the content depends on whether students are loading, unavailable, absent or listed. With
 * students, a list of cards stands beside the form of the selected one, which shows either a score
 * field or the levels of one category, and the remarks in both cases.
 */
import { html, nothing } from 'lit-html'
import { keyed } from 'lit-html/directives/keyed.js'
import { observationScoreRule } from '../../../base/marks/marksRules'
import { observationRemarksRule } from '../../../base/marks/remarksRules'
import { selector } from '../../../ui/forms/selector'
import { saveAndExitBar } from '../../../ui/layout/actionBar'
import { subPage } from '../../../ui/layout/subPage'
import { unavailableList } from '../../../ui/lists/unavailableList'
import { marksField } from '../../../ui/marks/marksField'
import { remarksField } from '../../../ui/marks/remarksField'
import { rubricCard } from '../../../ui/marks/rubricCard'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf } from '../../../ui/pictures/covers'
import type { Evaluation, ObservedStudent } from './OfflineActivityEvaluation.data'
import type { Category } from './rubricTables'
import { asTotal } from './runningTotal'
import './OfflineActivityEvaluation.css'

/**
 * An empty array is a result of its own: the tables were read, but the activity has no students.
 */
export type StudentList = readonly ObservedStudent[] | 'loading' | 'unavailable'

interface Props {
  name: string
  start: string
  end: string
  students: StudentList
  /** Undefined while no student is selected. */
  form: Form | undefined
  select(student: ObservedStudent): unknown
  save(): unknown
  retry(): unknown
  exit(): unknown
}

interface Form {
  student: ObservedStudent
  evaluation: Evaluation
  /** Undefined where a score is typed. */
  rubrics: Rubrics | undefined
  /**
   * Each field passes only its own value, and the caller merges it into the rest of the input.
   */
  change(change: Partial<Pick<Evaluation, 'score' | 'remarks'>>): void
  chooseLevel(rubricId: string, levelId: string): void
  chooseCategory(category: Category): void
  onProblem(message: string): unknown
}

interface Rubrics {
  categories: readonly Category[]
  category: Category | undefined
}

/**
 * Without a form the bar gets no save action, while exit is still offered.
 */
export const observationView = (props: Props) => html`
  ${subPage({
    title: `Evaluate: ${props.name}`,
    back: props.exit,
    content: html`
      <dl class="observation-period">
        <div><dt>Start date</dt><dd>${props.start}</dd></div>
        <div><dt>End date</dt><dd>${props.end}</dd></div>
      </dl>
      ${content(props)}`,
  })}
  ${saveAndExitBar({ save: props.form && props.save, exit: props.exit })}`

/**
 * The two strings must be ruled out first, since what follows treats `students` as an array.
 */
function content({ students, form, select, retry }: Props) {
  if (students === 'loading') return nothing
  if (students === 'unavailable') return unavailableList(retry)
  if (!form) return emptyState({ picture: emptyShelf, title: 'This activity has no students' })
  // The form is keyed by student, so lit-html builds it afresh on a switch and nothing left in a
  // field of one student appears with the next.
  return html`
    <div class="observation">
      <nav aria-labelledby="studentsHeading">
        <h2 id="studentsHeading">Student's name</h2>
        <ul>${students.map(student => studentCard(student, form, select))}</ul>
      </nav>
      ${keyed(form.student.studentId, evaluationForm(form))}
    </div>`
}

/**
 * Compares by identity, so no card is marked as current when the form belongs to a student who is
 * no longer listed.
 */
function studentCard(student: ObservedStudent, form: Form, select: Props['select']) {
  const isSelected = student === form.student
  // The running total of the rubrics shows at once; a typed score only once it is saved.
  const { score } = isSelected && form.rubrics ? form.evaluation : student.saved
  // Only an empty score becomes '--', so a score of 0 is still shown as a number. A 7.5 appears as
  // 7.50.
  return html`
    <li>
      <button aria-current=${isSelected} @click=${() => select(student)}>
        <b>${student.name}</b> <span>Score ${score === '' ? '--' : asTotal(score)}/${student.maximum}</span>
      </button>
    </li>`
}

const evaluationForm = (form: Form) => html`
  <section class="evaluation">
    <h2>${form.student.name}</h2>
    ${form.rubrics ? rubricLevels(form, form.rubrics) : nothing}
    <div class="card">
      ${form.rubrics ? nothing : scoreField(form)}
      ${remarksField({
        id: 'remarks',
        label: 'Remarks',
        placeholder: 'Remarks',
        rule: observationRemarksRule,
        value: form.evaluation.remarks,
        onChange: remarks => form.change({ remarks }),
        onProblem: form.onProblem,
      })}
    </div>
  </section>`

/**
 * The value is the typed score if there is one, otherwise the saved one, because the evaluation
 * already combines both.
 */
const scoreField = ({ student: { maximum }, evaluation, change, onProblem }: Form) =>
  marksField({
    id: 'score',
    label: 'Score',
    rule: observationScoreRule,
    maximum,
    suffix: `/ ${maximum}`,
    value: evaluation.score,
    onChange: score => change({ score }),
    onProblem,
  })

/**
 * Shows the rubrics of one category, while the chosen levels cover all of them, so a change of
 * category loses none.
 */
function rubricLevels({ evaluation, chooseLevel, chooseCategory }: Form, { categories, category }: Rubrics) {
  const cards = category?.rubrics.map(rubric =>
    rubricCard({
      rubric,
      chosenId: evaluation.levels.get(rubric.id),
      descriptions: 'popup',
      choose: ({ id }) => chooseLevel(rubric.id, id),
    }),
  )
  // A category without rubrics keeps its selector above the notice, so that the teacher can move
  // on to another. With no category at all, only the notice appears.
  return html`
    ${category ? selector({ label: 'Category', items: categories, selected: category, nameOf: ({ name }) => name, choose: chooseCategory }) : nothing}
    ${cards?.length ? cards : emptyState({ picture: emptyShelf, title: 'No levels to choose from' })}`
}
