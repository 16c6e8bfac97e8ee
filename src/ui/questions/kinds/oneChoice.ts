/*
 * Lets the student pick exactly one option through radio buttons. It takes `optionRules` and
 * narrows them to a single choice.
 */
import { type Kind, marksIn } from '../kind'
import type { Answering, Question } from '../question'
import { questionFrame } from '../questionFrame'
import { answerWith, drawKeyOptions, optionList, optionRules, recordedOptions } from './options'

/** Multiple choice: one of the options. */
export const oneChoice: Kind<Question> = {
  ...optionRules,
  // If several options were recorded, the one that stands last in the question wins, whatever the
  // order of the rows.
  recorded: (question, rows) => answerWith(recordedOptions(question, rows).slice(-1)),
  // The 0 keeps the maximum from going negative, and from being -Infinity when there are no
  // options.
  maximum: ({ choices }) => Math.max(0, ...choices.map(option => marksIn(option.marks))),
  drawToAnswer: (question, answering) => drawRadioButtons('mcqRadioButton', question, answering),
  drawKey: (question, media) => drawKeyOptions('radio', question, media),
}

/**
 * Each tap builds a new answer from the tapped option alone, which drops the previous choice.
 */
export const drawRadioButtons = (name: string, question: Question, { answer, change, media }: Answering) =>
  questionFrame(question, media, {
    choices: optionList(question, { name, type: 'radio', answer, media, tap: option => change(answerWith([option])) }),
  })
