import { html } from 'lit-html'
import { icon } from '../../pictures/icons'
import type { Kind } from '../kind'
import type { Question } from '../question'
import { questionFrame } from '../questionFrame'
import { nothingRecorded } from './nothingRecorded'

/** Stands in for the kind of a question whose type is unknown or whose picture or lists cannot be read. */
export const unreadable: Kind<Question> = {
  ...nothingRecorded,
  read: question => question,
  maximum: () => 0,
  drawToAnswer: (question, { media }) =>
    questionFrame(question, media, {
      choices: html`<p class="question-notice">${icon('information')}This question cannot be answered in the app.</p>`,
    }),
}
