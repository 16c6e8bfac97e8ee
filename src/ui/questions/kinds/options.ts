import { html } from 'lit-html'
import { live } from 'lit-html/directives/live.js'
import type { Media } from '../../markup/mediaPaths'
import { questionMarkup } from '../../markup/questionMarkup'
import { EVERY_MOVE, marksIn, sumOf } from '../kind'
import type { Answer, AnswerRow, Choice, Question, SubmittedRow } from '../question'
import { questionFrame } from '../questionFrame'
import { verdictClass, verdictSign } from '../verdicts'

/** The place of an option in an answer. */
export const placeOf = (option: Choice) => String(option.id)

export const answerWith = (options: readonly Choice[]): Answer => new Map(options.map(option => [placeOf(option), '']))

export const recordedOptions = ({ choices }: Question, rows: readonly AnswerRow[]) =>
  choices.filter(option => rows.some(row => row.choiceId === option.id))

const chosenOptions = ({ choices }: Question, answer: Answer) => choices.filter(option => answer.has(placeOf(option)))

const marksFor = (option: Choice) => marksIn(option.marks) || marksIn(option.negativeMarks)

/** What the kinds that are answered by choosing options have in common. */
export const optionRules = {
  read: (question: Question) => question,
  toRows: (question: Question, answer: Answer): AnswerRow[] =>
    chosenOptions(question, answer).map(option => ({
      choiceId: option.id,
      choiceIdent: option.key,
      responseText: null,
      marks: String(marksFor(option)),
    })),
  isAttempted: (question: Question, answer: Answer) => chosenOptions(question, answer).length > 0,
  movesThatNeedAnswer: ({ choices }: Question) => (choices.length ? EVERY_MOVE : []),
  score: (question: Question, answer: Answer) => sumOf(chosenOptions(question, answer).map(marksFor)),
  submitted: ({ choices }: Question, rows: readonly SubmittedRow[]) =>
    answerWith(choices.filter(option => rows.some(row => row.choiceIdent === option.key))),
  drawForReview: (question: Question, answer: Answer, media: Media) =>
    questionFrame(question, media, { choices: reviewedOptions(question, answer, media) }),
}

/** Only picked options get a verdict: a right one that was not picked looks like the others. */
function reviewedOptions({ choices }: Question, answer: Answer, media: Media) {
  const drawOption = (option: Choice, index: number) => {
    const isRight = answer.has(placeOf(option)) ? marksIn(option.marks) > 0 : undefined
    return html`
      <li class="reviewed-item ${verdictClass(isRight)}">${verdictSign(isRight)}${questionMarkup(option.text, media, { id: `option${index}` })}</li>`
  }
  return html`<ul id="ChoiceList" class="options">${choices.map(drawOption)}</ul>`
}

/** Draws the options that are worth at least one mark as right, with disabled controls. */
export function drawKeyOptions(type: OptionList['type'], question: Question, media: Media) {
  const right = question.choices.filter(option => marksIn(option.marks) >= 1)
  const selected = type === 'radio' ? right.slice(-1) : right
  const drawOption = (option: Choice) => html`
    <label class="reviewed-item ${verdictClass(right.includes(option) || undefined)}">
      <input type=${type} disabled .checked=${selected.includes(option)} />${questionMarkup(option.text, media)}
    </label>`
  return questionFrame(question, media, { choices: html`<div class="options">${question.choices.map(drawOption)}</div>` })
}

interface OptionList {
  /** The name of the group; each control's id is this name and its position. */
  name: string
  type: 'radio' | 'checkbox'
  answer: Answer
  media: Media
  /** The event can be prevented, which leaves the control as it was. */
  tap(option: Choice, event: Event): void
}

export const optionList = ({ choices }: Question, { name, type, answer, media, tap }: OptionList) => html`
  <div class="options ${name}" role=${type === 'radio' ? 'radiogroup' : 'group'} aria-labelledby="questionText">
    ${choices.map(
      (option, index) => html`
        <label class="option">
          <input
            id="${name}${index}"
            type=${type}
            name=${name}
            .checked=${live(answer.has(placeOf(option)))}
            @click=${(event: Event) => tap(option, event)}
          />
          ${questionMarkup(option.text, media, { id: `${name}${index}` })}
        </label>`,
    )}
  </div>`
