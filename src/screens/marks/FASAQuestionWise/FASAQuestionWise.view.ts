/*
 * Turns the page's state into a template and keeps none of its own. The content is blank, a retry
 * notice, an empty notice or the card of the current question, chosen in that order from the state
 * and the list. What the teacher types or taps goes back through the callbacks, and the page then
 * draws again with new props.
 */
import { html, nothing } from 'lit-html'
import { keyed } from 'lit-html/directives/keyed.js'
import { paperQuestionRule } from '../../../base/marks/marksRules'
import { saveAndExitBar } from '../../../ui/layout/actionBar'
import { labelledTitle, subPage } from '../../../ui/layout/subPage'
import { unavailableList } from '../../../ui/lists/unavailableList'
import { marksField } from '../../../ui/marks/marksField'
import type { Media } from '../../../ui/markup/mediaPaths'
import { questionMarkup } from '../../../ui/markup/questionMarkup'
import { emptyState } from '../../../ui/notices/notice'
import { type Direction, previousAndNext } from '../../../ui/paging/previousAndNext'
import { emptyShelf } from '../../../ui/pictures/covers'
import type { PaperQuestion } from './FASAQuestionWise.data'
import './FASAQuestionWise.css'

interface Props {
  studentName: string
  state: 'loading' | 'unavailable' | 'loaded'
  questions: readonly PaperQuestion[]
  questionIndex: number
  /**
   * What the field shows; it differs from the question's stored mark until it is saved or
   * discarded.
   */
  typed: string
  media: Media
  type(text: string): void
  onProblem(message: string): unknown
  move(direction: Direction): unknown
  save(): unknown
  retry(): unknown
  exit(): unknown
}

/**
 * Save is handed over once there are questions to mark, while Exit is there in every state.
 */
export const questionWiseView = (props: Props) => html`
  ${subPage({ title: labelledTitle('Student name:', props.studentName), back: props.exit, content: content(props) })}
  ${saveAndExitBar({ save: props.questions.length ? props.save : undefined, exit: props.exit })}`

function content({ state, questions, questionIndex, typed, media, type, onProblem, move, retry }: Props) {
  // Keeps the notice about an assessment without questions from appearing before the reply has
  // come.
  if (state === 'loading') return nothing
  if (state === 'unavailable') return unavailableList(retry)
  const question = questions[questionIndex]
  if (!question) return emptyState({ picture: emptyShelf, title: 'This assessment has no questions' })
  const { markup, maximum } = question
  const marks = marksField({
    id: 'marks',
    label: 'Marks obtained:',
    placeholder: 'Score',
    rule: paperQuestionRule,
    maximum,
    value: typed,
    onChange: type,
    onProblem,
  })
  // Both keyed parts are rebuilt when the question object changes, so the field of one question
  // does not pass its focus or inner state to the next. Typing keeps the object and therefore the
  // field. Positions count from 0: of 5 questions, index 4 reads "Question 5 of 5" and has no
  // next, as 4 < 4 is false.
  return html`
    <section class="card paper-question">
      <h2 aria-live="polite">Question ${questionIndex + 1} of ${questions.length}</h2>
      <div>${keyed(question, questionMarkup(markup, media))}</div>
      <footer>
        <p>Max. marks: <b>${maximum}</b></p>
        ${keyed(question, marks)}
      </footer>
    </section>
    ${previousAndNext({ hasPrevious: questionIndex > 0, hasNext: questionIndex < questions.length - 1, move, position: questionIndex })}`
}
