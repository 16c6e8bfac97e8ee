/*
 * Renders the page on which a teacher reviews one student's attempt at a test, as lit-html
 * templates computed from a single props object. `reviewView` puts a student card, a tab bar and
 * the pane of the current tab inside a sub-page, with a footer below as soon as there is a review.
 * The templates keep no state of their own: they read the `AttemptReview`, and inputs, arrows and
 * buttons report through the callbacks in the props, so a change shows once the caller renders
 * again. Pane, question arrows and button ids all follow `currentTab`.
 */
import { html, nothing } from 'lit-html'
import { keyed } from 'lit-html/directives/keyed.js'
import { reviewMarksRule } from '../../../base/marks/marksRules'
import { reviewRemarksRule } from '../../../base/marks/remarksRules'
import { QUESTIONS_EMPTY } from '../../../base/text/messages'
import { formatDate } from '../../../base/time/dates'
import { tabs } from '../../../ui/forms/tabs'
import { subPage } from '../../../ui/layout/subPage'
import { wayOut } from '../../../ui/layout/wayOut'
import { marksField } from '../../../ui/marks/marksField'
import { remarksField } from '../../../ui/marks/remarksField'
import type { Media } from '../../../ui/markup/mediaPaths'
import { emptyState } from '../../../ui/notices/notice'
import { outdatedCopy } from '../../../ui/notices/outdatedCopy'
import { type Direction, NEXT, PREVIOUS } from '../../../ui/paging/previousAndNext'
import { emptyShelf } from '../../../ui/pictures/covers'
import { icon } from '../../../ui/pictures/icons'
import type { AttemptReview, Tab } from './AttemptReview'
import type { AnsweredQuestion } from './Review.data'
import '../../../ui/questions/questionPage.css'
import './Review.css'

/** A place in a list that the teacher steps through. */
interface Stepping {
  /**
   * Counts from zero: the arrows compare it with 0 and with `count - 1`.
   */
  position: number
  count: number
  /** Also called at the ends of the list. */
  move(direction: Direction): unknown
}

interface Props {
  testName: string
  studentName: string
  /** Missing for a practice test. */
  students?: Stepping
  isHindi: boolean
  /**
   * While it is missing and nothing has failed, the content stays empty and the footer is left
   * out.
   */
  review?: AttemptReview
  isOutdated: boolean
  /**
   * Takes precedence over `review` in the content, whereas the footer looks at `review` alone.
   */
  hasFailed: boolean
  media: Media
  chooseTab(tab: Tab): unknown
  moveQuestion(direction: Direction): unknown
  typeMarks(text: string): void
  typeRemarks(text: string): void
  /**
   * Receives the problems that the marks field and the remarks field report about their input.
   */
  warn(message: string): void
  save(): unknown
  exit(): unknown
  /** Fetches the answers again after a failure. */
  retry(): unknown
  back(): unknown
}

/**
 * The Review pane gives its read-only marks the same id as `marks` here. Only the pane of the
 * current tab is rendered, so the id occurs once in the page.
 */
export const fieldIds = { marks: 'QuestionObtainedMarks', remarks: 'editRemarks' }

export const reviewView = (props: Props) => html`
  <div class="question-page test-review" lang=${props.isHindi ? 'hi' : nothing}>
    ${subPage({ title: html`<span id="testName">${props.testName}</span>`, back: props.back, content: content(props) })}
    ${props.review ? footer(props.review, props) : nothing}
  </div>`

/**
 * The order of the checks matters: a failure shows the retry notice even if a review is at hand,
 * and the later lines may rely on `review` being there.
 */
function content(props: Props) {
  const { review, isOutdated, hasFailed } = props
  if (hasFailed) return noNetwork(props)
  if (!review) return nothing
  return html`
    ${studentCard(review, props)}
    ${isOutdated ? outdatedCopy : nothing}
    <div id="tab123">${tabBar(review, props)} ${panes[review.currentTab](review, props)}</div>
    <p id="noScheduleUserData" hidden>No data available</p>`
}

const noNetwork = ({ retry }: Props) => html`
  <div id="noNetwork">
    ${emptyState({
      picture: icon('offline'),
      title: 'These answers could not be loaded',
      text: 'They need a connection to your school. What you have saved is kept.',
      actions: { 'Try again': retry },
    })}
  </div>`

/**
 * A missing number becomes an empty text, but zero is kept: 7.5 gives "7.50", 0 gives "0.00" and
 * undefined gives "".
 */
const twoDecimals = (marks: number | undefined) => marks?.toFixed(2) ?? ''

/**
 * Without `students` both arrows evaluate to undefined, which lit-html renders as nothing, so the
 * same card serves a practice test.
 */
function studentCard({ total, attempt: { result } }: AttemptReview, { studentName, students }: Props) {
  const submittedAt = result?.submittedAt
  return html`
    <section id="StudentsListContainer" class="card">
      ${students && arrow('prevUserButtonImg', 'Previous student', PREVIOUS, students)}
      <hgroup aria-live="polite">
        <h2 id="StudentName"><span class="visually-hidden">Student name: </span>${studentName}</h2>
        <p id="DateTaken">${submittedAt === undefined ? nothing : html`Submitted date: <span>${formatDate(submittedAt, 'd NNN yyyy, hh:mm a')}</span>`}</p>
      </hgroup>
      ${students && arrow('nextUserButtonImg', 'Next student', NEXT, students)}
      <div class="totals">
        <p>Total obtained: <b id="MarksObtained">${twoDecimals(total)}</b></p>
        <p>Total marks: <b id="MaxMarks">${twoDecimals(result?.totalMarks)}</b></p>
      </div>
    </section>`
}

function arrow(id: string, label: string, direction: Direction, { position, count, move }: Stepping) {
  // With a count of 3, "next" ends at position 2 and "previous" at 0. In an empty list, position 0
  // is past -1, so both count as ends. The button gets `aria-disabled` rather than `disabled`: it
  // keeps the focus and still calls `move`, which must therefore cope with a step beyond the list.
  const isAtEnd = direction === NEXT ? position >= count - 1 : position === 0
  return html`
    <button id=${id} class="picture-button step" data-position=${position} aria-label=${label} aria-disabled=${isAtEnd} @click=${() => move(direction)}>
      ${icon(direction === NEXT ? 'next' : 'back')}
    </button>`
}

function tabBar({ essays, currentTab }: AttemptReview, { chooseTab }: Props) {
  const shown: Tab[] = essays.length ? ['Review', 'Evaluate', 'Remarks'] : ['Review', 'Remarks']
  // The ids become `reviewTab`, `evaluateTab` and `remarksTab`, which the panes name in
  // `aria-labelledby`. Renaming a tab changes its id too.
  const items = shown.map(tab => ({ value: tab, label: tab, id: `${tab.toLowerCase()}Tab` }))
  return tabs({ label: 'Parts of the review', items, selected: currentTab, choose: chooseTab })
}

/**
 * Typed as a record over `Tab`, so that a tab without a pane does not compile.
 */
const panes: Record<Tab, (review: AttemptReview, props: Props) => unknown> = {
  Review: ({ question, questionIndex, attempt }, { media }) =>
    question
      ? html`
        <section id="one" class="card" role="tabpanel" aria-labelledby="reviewTab">
          <header>
            ${questionNumber(questionIndex, attempt.questions.length)}
            <p>${maximum(question)} <span>Marks obtained: <b id="QuestionObtainedMarks">${twoDecimals(question.marks)}</b></span></p>
          </header>
          ${question.drawForReview(question.answer, media)}
        </section>`
      : emptyState({ picture: emptyShelf, title: QUESTIONS_EMPTY }),

  // Renders nothing without an essay. `keyed` builds a new marks field whenever the essay object
  // changes; otherwise lit-html would reuse the input of the essay before, along with whatever
  // state its element holds.
  Evaluate: ({ essay, essayIndex, essays, marks }, { media, typeMarks, warn }) =>
    essay &&
    html`
      <section id="two" class="card" role="tabpanel" aria-labelledby="evaluateTab">
        <header>${questionNumber(essayIndex, essays.length)}<p>${maximum(essay)}</p></header>
        ${essay.drawForReview(essay.answer, media)}
        <p hidden>Words limit: <span id="wordLimit">${essay.wordLimit}</span> Words in answer: <span id="wordCount">${essay.wordCount}</span></p>
        <div class="marking">
          ${keyed(essay, marksField({ id: fieldIds.marks, label: 'Marks obtained:', rule: reviewMarksRule, maximum: essay.maximum, suffix: `/ ${twoDecimals(essay.maximum)}`, value: marks, onChange: typeMarks, onProblem: warn }))}
        </div>
      </section>`,

  // Needs no key, unlike the marks: the remarks come from the review itself and stay the same from
  // question to question.
  Remarks: ({ remarks }, { typeRemarks, warn }) => html`
    <section id="three" class="card" role="tabpanel" aria-labelledby="remarksTab">
      ${remarksField({ id: fieldIds.remarks, label: 'Student remarks', placeholder: 'Enter student remarks', rule: reviewRemarksRule, value: remarks, onChange: typeRemarks, onProblem: warn })}
    </section>`,
}

const questionNumber = (index: number, count: number) =>
  html`<h3 aria-live="polite" aria-atomic="true">Question <span id="questionNum">${index + 1}</span> of ${count}</h3>`

const maximum = (question: AnsweredQuestion) => html`<span>Max. marks: <b id="QuestionMaxMarks">${twoDecimals(question.maximum)}</b></span>`

/**
 * The two footer buttons carry different ids on each tab, though they call the same `save` and
 * `exit`.
 */
const buttonIds: Record<Tab, [save: string, exit: string]> = {
  Review: ['save', 'exit'],
  Evaluate: ['Esssave', 'Essexit'],
  Remarks: ['Remsave', 'Remexit'],
}

function footer({ currentTab, attempt, questionIndex, essays, essayIndex }: AttemptReview, { moveQuestion: move, save, exit }: Props) {
  // Review steps through all questions and Evaluate through the essays only, each with its own
  // index. Both share one callback that learns just the direction, so the caller has to know which
  // list is meant. Remarks has no list and thus no arrows.
  const questions = {
    Review: { position: questionIndex, count: attempt.questions.length, move },
    Evaluate: { position: essayIndex, count: essays.length, move },
    Remarks: undefined,
  }[currentTab]
  const [saveId, exitId] = buttonIds[currentTab]
  return html`
    <footer>
      ${questions && arrow('prevButton', 'Previous question', PREVIOUS, questions)}
      <div>
        ${wayOut('Exit', exit, { id: exitId })}
        <button id=${saveId} class="main" @click=${save}>Save</button>
      </div>
      ${questions && arrow('nextButton', 'Next question', NEXT, questions)}
    </footer>`
}
