// Not used by the app.
import { html, nothing } from 'lit-html'
import { essayMarksRule } from '../../../base/marks/marksRules'
import { storedMedia } from '../../../flows/tests/storedQuestions'
import { actionBar } from '../../../ui/layout/actionBar'
import { subPage } from '../../../ui/layout/subPage'
import { wayOut } from '../../../ui/layout/wayOut'
import { marksField } from '../../../ui/marks/marksField'
import { answerMarkup, questionMarkup } from '../../../ui/markup/questionMarkup'
import { marksIn, sumOf } from '../../../ui/questions/kind'
import type { Essay } from './EssayTypeEvaluation.data'
import './EssayTypeEvaluation.css'

export interface EssayBlock extends Essay {
  /** The last marks that passed the check. */
  marks: string
  /** What the box shows. */
  text: string
  /** The box holds an entry that has not been checked yet. */
  isTyped: boolean
  /** The school does not have `marks` yet. Also set for the same marks again: a 0 that is given differs from no mark. */
  isChanged: boolean
}

interface Props {
  title: string
  studentName: string
  blocks: readonly EssayBlock[]
  change(block: EssayBlock, values: Partial<EssayBlock>): void
  warn(message: string): void
  save(): unknown
  cancel(): unknown
}

export const essayEvaluationView = (props: Props) =>
  subPage({
    title: html`<span id="Assignmentname">${props.title}</span>`,
    back: props.cancel,
    content: props.blocks.length ? content(props) : nothing,
  })

const content = (props: Props) => html`
  <div class="essay-evaluation">
    <section class="card">
      <h2 id="EssayStudentName">${props.studentName}</h2>
      <p class="figures">
        <span>Total obtained: <b id="obtainedMarksValue">${sumOf(props.blocks.map(({ marks }) => marksIn(marks))).toFixed(2)}</b></span>
        <span>Total marks: <b id="totalMarksValue">${sumOf(props.blocks.map(({ maximum }) => maximum)).toFixed(2)}</b></span>
      </p>
    </section>
    <ol id="questionAnswerDetails">${props.blocks.map((block, index) => essayCard(block, index + 1, props))}</ol>
  </div>
  ${actionBar(html`${wayOut('Cancel', props.cancel)}<button class="main" @click=${props.save}>Save</button>`)}`

const essayCard = (block: EssayBlock, number: number, props: Props) => html`
  <li id="questionsDiv-${block.id}" class="card">
    <h3>Question ${number}</h3>
    ${questionMarkup(block.question, storedMedia)}
    <div class="answer">${block.answer ? answerMarkup(block.answer, storedMedia) : html`<i>Not answered</i>`}</div>
    <div class="figures">
      <span>Words limit: <b>${block.wordsAllowed}</b><br />Words in answer: <b>${block.wordsInAnswer}</b></span>
      ${marksBox(block, number, props)}
    </div>
  </li>`

/** Empties itself at the focus. The field's own check, which restores an empty or refused entry, runs before `focusout`. */
function marksBox(block: EssayBlock, number: number, { change, warn }: Props) {
  const field = marksField({
    id: `marks${block.id}`,
    label: `Marks for question ${number}`,
    isLabelHidden: true,
    rule: essayMarksRule,
    maximum: block.maximum,
    suffix: `/ ${block.maximum.toFixed(2)}`,
    value: block.text,
    onChange: text => change(block, { text }),
    onProblem(message) {
      change(block, { isTyped: false })
      warn(message)
    },
  })
  const empty = () => change(block, { text: '' })
  const noteTyping = () => change(block, { isTyped: block.text.trim() !== '' })
  const accept = () => block.isTyped && change(block, { marks: block.text, isTyped: false, isChanged: true })
  return html`<div @focusin=${empty} @input=${noteTyping} @focusout=${accept}>${field}</div>`
}
