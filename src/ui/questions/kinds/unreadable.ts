import { html } from 'lit-html'
import { icon } from '../../pictures/icons'
import { type Kind, NO_ANSWER } from '../kind'
import type { Question } from '../question'
import { questionFrame } from '../questionFrame'
import { nothingRecorded } from './nothingRecorded'

/** Stands in for the kind of a question whose type is unknown or whose picture or lists cannot be read. */
export const unreadable: Kind<Question> = {
  ...nothingRecorded,
  read: question => question,
  maximum: () => 0,
  drawToAnswer: (question, { media }) =>
    questionFrame(question, media, { choices: notice('This question cannot be answered in the app.') }),
  submitted: () => NO_ANSWER,
  drawForReview: (question, _, media) => questionFrame(question, media, { choices: notice('This answer cannot be shown in the app.') }),
}

const notice = (text: string) => html`<p class="question-notice">${icon('information')}${text}</p>`
