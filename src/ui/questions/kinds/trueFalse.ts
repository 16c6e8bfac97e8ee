import { type Kind, sortedAsText } from '../kind'
import type { Question } from '../question'
import { drawRadioButtons, oneChoice } from './oneChoice'

/** True or false: one of two options, "T" before "F". */
export const trueFalse: Kind<Question> = {
  ...oneChoice,
  read: question => ({ ...question, choices: sortedAsText(question.choices, option => option.key).reverse() }),
  drawToAnswer: (question, answering) => drawRadioButtons('TFRadioButton', question, answering),
}
