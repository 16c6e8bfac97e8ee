/*
 * Supplies the parts that the views of a quiz share: the frame with its heading, the notice for
 * missing data, the sync button and the tiles that open a report.
 */
import { html, nothing } from 'lit-html'
import { emptyState } from '../notices/notice'
import { icon } from '../pictures/icons'
import './quizViews.css'

interface QuizFrame {
  /** The quiz's name. */
  name: string
  label?: string
  /**
   * Without it, the heading has no Back button.
   */
  back?(): unknown
  action?: unknown
  content: unknown
}

/** The heading that the chart and all reports of a quiz share. */
export const quizFrame = ({ name, label, back, action, content }: QuizFrame) => html`
  <section class="quiz-view">
    <header>
      ${back ? html`<button class="picture-button" aria-label="Back" @click=${() => back()}>${icon('back')}</button>` : nothing}
      <hgroup><h2>${name}</h2>${label ? html`<p>${label}</p>` : nothing}</hgroup>
      ${action}
    </header>
    ${content}
  </section>`

export const noQuizData = () => emptyState({ picture: icon('chart'), title: 'No data' })

/**
 * The inner arrow function keeps the click event from being passed to `sync`.
 */
export const syncButton = (sync: () => unknown) =>
  html`<button class="picture-button" aria-label="Sync results" @click=${() => sync()}>${icon('sync')}</button>`

/**
 * `ReportName` is derived from these keys, so a report cannot be named without having an icon.
 */
const reportIcons = { 'Test Summary Report': 'chart', 'Question Wise Report': 'question', 'Student Wise Report': 'person' } as const

export type ReportName = keyof typeof reportIcons

/**
 * Sets the order of the tiles. The type rejects an unknown name but does not notice one that is
 * left out.
 */
const reportNames: readonly ReportName[] = ['Test Summary Report', 'Question Wise Report', 'Student Wise Report']

export const reportTiles = (open: (report: ReportName) => unknown) => html`
  <div class="report-tiles">
    ${reportNames.map(name => html`<button class="card" @click=${() => open(name)}>${icon(reportIcons[name])}${name}</button>`)}
  </div>`
