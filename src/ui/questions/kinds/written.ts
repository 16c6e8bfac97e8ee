/*
 * Draws a free-text question for the player and for a review, and reads the submitted text back.
 * `submitted` stores the text under position 0, where `drawForReview` looks it up. Both drawing
 * methods pass their finished parts to `questionFrame`.
 */
import { html } from 'lit-html'
import { CASE_BASED_QUESTION, SOURCE_BASED } from '../../../base/codes/questionTypes'
import type { Media } from '../../markup/mediaPaths'
import { answerMarkup, questionMarkup } from '../../markup/questionMarkup'
import { byPosition, entryAt, type Kind, marksIn } from '../kind'
import type { Question } from '../question'
import { questionFrame } from '../questionFrame'
import { nothingRecorded } from './nothingRecorded'

/** Essays and the other answers that a teacher marks. The player shows where a student would write, and the feedback. */
export const written: Kind<Question> = {
  ...nothingRecorded,
  read: question => question,
  maximum: ({ essayMark }) => marksIn(essayMark),

  drawToAnswer(question, { media }) {
    const withFeedback = () =>
      question.choices.map(({ feedback }) => [answerBox, feedback.trim() && drawFeedback(question, feedback, media)])
    // Without a word limit there is one box and no feedback. With one, each choice gets its own
    // box, followed by its feedback unless that is blank.
    return questionFrame(question, media, { choices: question.wordLimit === undefined ? answerBox : withFeedback() })
  },

  // Only the first row counts; no row gives an empty text, which the review shows as not answered.
  submitted: (_, [row]) => byPosition([row?.responseText ?? '']),
  // A first choice with the text "0" still wins, because only an empty or missing text falls
  // through to `essayMark`.
  maximumInReview: ({ choices, essayMark }) => marksIn(choices[0]?.marks || essayMark),

  drawForReview(question, answer, media) {
    const text = entryAt(answer, 0)
    // Spaces alone count as no answer, and returning here leaves the feedback out too.
    if (text.trim() === '') return questionFrame(question, media, { choices: html`<p class="student-answer unanswered">Not answered</p>` })
    const feedback = question.choices[0]?.feedback.trim()
    const studentAnswer = html`<section class="student-answer" aria-label="Student's answer">${answerMarkup(text, media)}</section>`
    return questionFrame(question, media, { choices: [studentAnswer, feedback && drawFeedback(question, feedback, media)] })
  },
}

const answerBox = html`<textarea class="written-answer" rows="4" cols="50" disabled aria-label="Answer" placeholder="Students write their answer here."></textarea>`

const drawFeedback = ({ type }: Question, feedback: string, media: Media) => html`
  <section class="feedback">
    ${type === SOURCE_BASED || type === CASE_BASED_QUESTION ? '' : html`<h3>Feedback :</h3>`}
    ${questionMarkup(feedback, media)}
  </section>`
