/*
 * Draws a section's students in one of two styles: a button per student that leads to the marks by
 * question, or a field per student for the total. It keeps no state; typed text goes out through
 * type and comes back as student.typed with the next drawing.
 */
import { html, nothing } from 'lit-html'
import { paperTotalRule } from '../../../base/marks/marksRules'
import { tabs } from '../../../ui/forms/tabs'
import { saveAndExitBar } from '../../../ui/layout/actionBar'
import { subPage } from '../../../ui/layout/subPage'
import { marksField } from '../../../ui/marks/marksField'
import { paperStudents, type SectionList, sectionPicker } from '../../../ui/marks/paperStudents'
import { icon } from '../../../ui/pictures/icons'
import type { StudentTotal } from './EvaluateStudents.data'

/**
 * Gives the tabs, their labels and the ListStyle type at once, so a renamed entry must also be
 * renamed where the style is compared.
 */
const STYLES = ['Questionwise', 'Studentwise'] as const

export type ListStyle = (typeof STYLES)[number]

interface Props {
  list: SectionList<StudentTotal>
  style: ListStyle
  switchList(style: ListStyle): unknown
  type(student: StudentTotal, text: string): void
  onProblem(message: string): unknown
  unlock(student: StudentTotal): unknown
  evaluate(student: StudentTotal): unknown
  save(): unknown
  exit(): unknown
}

export function evaluateStudentsView(props: Props) {
  const { list, style, switchList, evaluate, save, exit } = props
  const showsTotals = style === 'Studentwise'
  // The students may also be something other than an array, and then, as with an empty section,
  // the bar gets no save action.
  const hasRows = Array.isArray(list.students) && list.students.length > 0
  const evaluateButton = (student: StudentTotal) => html`
    <button aria-label="Evaluate ${student.name}" @click=${() => evaluate(student)}>Evaluate</button>`
  return html`
    ${subPage({
      title: 'Marks',
      back: exit,
      actions: sectionPicker(list),
      controls: tabs({ label: 'Enter marks', items: STYLES.map(value => ({ value, label: value })), selected: style, choose: switchList }),
      content: paperStudents(list, { hasMarksColumn: showsTotals, cell: showsTotals ? student => total(student, props) : evaluateButton }),
    })}
    ${showsTotals ? saveAndExitBar({ save: hasRows ? save : undefined, exit }) : nothing}`
}

/**
 * A total that comes from marks by question is locked and has a pencil beside it. Once unlock sets
 * isUnlocked, the pencil goes and the field opens. The suffix passes through Number, so a maximum
 * of "3.00" reads "/ 3".
 */
function total(student: StudentTotal, { type, onProblem, unlock }: Props) {
  const isLocked = student.isByQuestion && !student.isUnlocked
  const pencil = html`<button class="picture-button" aria-label="Edit the score of ${student.name}" @click=${() => unlock(student)}>${icon('pencil')}</button>`
  return html`
    ${isLocked ? pencil : nothing}
    ${marksField({
      id: `score${student.scheduleUserId}`,
      label: `Score of ${student.name}`,
      isLabelHidden: true,
      placeholder: 'Score',
      isDisabled: isLocked,
      rule: paperTotalRule,
      maximum: student.maximum,
      suffix: `/ ${Number(student.maximum)}`,
      value: student.typed,
      onChange: text => type(student, text),
      onProblem,
    })}`
}
