import { html } from 'lit-html'
import { chartLegend } from '../charts/chartParts'
import { columnChart } from '../charts/columnChart'
import { icon } from '../pictures/icons'
import './quizViews.css'

interface QuizProgress {
  present: number
  /** For each question, in the order of the quiz, how many students have attempted it. */
  attempted: readonly number[]
}

interface QuizChart {
  progress: QuizProgress
  /** The time since the launch, as shown. */
  elapsed: string
  hasResults: boolean
  /** Whether nobody is still writing. */
  isCompleted: boolean
  endQuiz(): unknown
  viewReport(): unknown
}

const ATTEMPTED_COLOUR = '#7cc49a'
const NOT_ATTEMPTED_COLOUR = '#d5d9e6'

/** The progress of a running quiz: one column for each question. */
export const quizChart = ({ progress, elapsed, hasResults, isCompleted, endQuiz, viewReport }: QuizChart) => html`
  <div class="quiz-controls">
    <span role="timer" aria-label="Elapsed time">${icon('clock')}${elapsed}</span>
    <button class=${isCompleted ? '' : 'main'} ?disabled=${isCompleted} @click=${() => endQuiz()}>End Quiz</button>
  </div>
  <section class="card quiz-progress">
    <h2>Questionwise Report</h2>
    ${columnChart({
      label: 'Questionwise Report',
      columns: columnsOf(progress),
      columnAxisTitle: 'No. of Questions',
      valueAxisTitle: 'No. of Students',
      showsValues: true,
    })}
    ${chartLegend([
      { label: 'Attempted', colour: ATTEMPTED_COLOUR },
      { label: 'Not Attempted', colour: NOT_ATTEMPTED_COLOUR },
    ])}
  </section>
  <button class=${isCompleted ? 'main' : ''} ?disabled=${!hasResults} @click=${() => viewReport()}>View Report</button>`

const columnsOf = ({ present, attempted }: QuizProgress) =>
  attempted.map((count, index) => ({
    label: `Q${index + 1}`,
    segments: [
      { series: 'Attempted', value: count, colour: ATTEMPTED_COLOUR },
      { series: 'Not-Attempted', value: Math.max(present - count, 0), colour: NOT_ATTEMPTED_COLOUR },
    ],
  }))
