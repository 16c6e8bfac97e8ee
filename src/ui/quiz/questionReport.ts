/*
 * Draws the report on one question: a row of question tiles, three tabs and the panel of the
 * chosen tab. It keeps no state: the caller passes in the selected position and the tab, and
 * clicks only call `select` and `chooseTab`. The summary and the details both go through
 * `shownCategories`, so they show the same verdicts in the same order.
 */
import { html, type TemplateResult } from 'lit-html'
import { chartLegend } from '../charts/chartParts'
import { circleChart } from '../charts/circleChart'
import { tabs } from '../forms/tabs'
import { NOT_MARKED_YET } from './quizSummary'
import './quizViews.css'

/**
 * Each verdict is a key of `names` and needs an entry in `categories` to be shown.
 */
export type Verdict = 'correct' | 'partial' | 'wrong' | 'notAttempted' | 'unmarked'

export interface QuestionResult {
  /** The students' names by verdict. */
  names: Record<Verdict, readonly string[]>
  /** All students of the quiz, the absent ones included. */
  students: number
  /**
   * Already counted in `students`, so the number who answered is the difference of the two.
   */
  absent: number
}

/**
 * Sets the order of the tabs and, through `QuestionTab`, the keys that `panels` needs.
 */
const TABS = ['Summary', 'Details', 'View Questions'] as const

export type QuestionTab = (typeof TABS)[number]

interface QuestionReport {
  questionCount: number
  /** The position of the selected question, from 0. */
  selected: number
  tab: QuestionTab
  result: QuestionResult
  /** Draws the question with its right answers. */
  drawKey(): TemplateResult
  select(position: number): unknown
  chooseTab(tab: QuestionTab): unknown
}

const categories = [
  { verdict: 'correct', label: 'Correct', colour: '#4aa974' },
  { verdict: 'partial', label: 'Partially Correct', colour: '#f0b43c' },
  { verdict: 'wrong', label: 'Wrong', colour: '#e0635a' },
  { verdict: 'notAttempted', label: 'Not Attempted', colour: '#b8bfd3' },
  { verdict: 'unmarked', ...NOT_MARKED_YET },
] as const

/** Only questions that a teacher marks have students whose answers are not marked yet. */
const shownCategories = ({ names }: QuestionResult) =>
  categories.filter(({ verdict }) => verdict !== 'unmarked' || names.unmarked.length > 0)

/** How the class did in one question, below a tile for each question. */
export function questionReport({ questionCount, selected, tab, result, drawKey, select, chooseTab }: QuestionReport) {
  const tile = (_: unknown, position: number) =>
    html`<button aria-label="Question ${position + 1}" aria-pressed=${position === selected} @click=${() => select(position)}>${position + 1}</button>`
  // Holds functions, so only the chosen panel is drawn and `drawKey` runs only for its own tab.
  const panels = { Summary: summary, Details: details, 'View Questions': () => html`<section class="card">${drawKey()}</section>` }
  return html`
    <div class="question-tiles" role="group" aria-label="Questions">${Array.from({ length: questionCount }, tile)}</div>
    ${tabs({ label: 'Report', items: TABS.map(value => ({ value, label: value })), selected: tab, choose: chooseTab })}
    ${panels[tab](result)}`
}

function summary(result: QuestionResult) {
  const { names, students, absent } = result
  const segments = shownCategories(result).map(category => ({ ...category, value: names[category.verdict].length }))
  // Shares are taken of all students, the absent ones included: 7 of 30 gives 23%. Each is rounded
  // by itself, so three equal thirds show 33% each and add up to 99%.
  const legend = segments.map(each => ({ ...each, text: `${each.value} · ${Math.round((each.value * 100) / students)}%` }))
  return html`
    <div class="quiz-cards">
      <section class="card">${circleChart({ label: 'Answers', segments })}${chartLegend(legend)}</section>
      <section class="card attendance-counts">
        <p>No. of Students Answered: <b>${students - absent}</b></p>
        <p>No. of Students Absent: <b>${absent}</b></p>
      </section>
    </div>`
}

/**
 * An empty list shows '--' as its only line, while the count above it is taken from the real list
 * and reads 0.
 */
const details = (result: QuestionResult) => html`
  <div class="verdict-lists">
    ${shownCategories(result).map(
      ({ verdict, label, colour }) => html`
        <section class="card">
          ${chartLegend([{ label, colour, text: String(result.names[verdict].length) }])}
          <ul class="names" aria-label=${label}>${(result.names[verdict].length ? result.names[verdict] : ['--']).map(name => html`<li>${name}</li>`)}</ul>
        </section>`,
    )}
  </div>`
