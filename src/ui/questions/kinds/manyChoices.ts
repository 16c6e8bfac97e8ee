/*
 * Lets the student tick several options, up to a limit. It takes the shared `optionRules` and
 * replaces what depends on that limit. `tap` enforces the limit by changing the answer or
 * refusing, and the checkboxes are drawn from the answer.
 */
import { type Kind, marksIn, sumOf, withEntry, without } from '../kind'
import type { Choice, Question } from '../question'
import { answerHint, questionFrame } from '../questionFrame'
import { answerWith, drawKeyOptions, optionList, optionRules, placeOf, recordedOptions } from './options'

/** Multiple response: up to `maxChoices` of the options. */
export const manyChoices: Kind<Question> = {
  ...optionRules,
  recorded: (question, rows) => answerWith(recordedOptions(question, rows)),
  // With a limit of 0, `tap` refuses every option, so demanding an answer would hold the student
  // up for good.
  movesThatNeedAnswer: question => (question.maxChoices > 0 ? optionRules.movesThatNeedAnswer(question) : []),

  maximum({ choices, maxChoices }) {
    // The best total within the limit: marks of 1, 3 and 2 with `maxChoices` 2 give 3 + 2 = 5.
    const highestFirst = choices.map(option => marksIn(option.marks)).sort((a, b) => b - a)
    return sumOf(highestFirst.slice(0, maxChoices))
  },

  drawToAnswer(question, { answer, change, refuse, media }) {
    function tap(option: Choice, event: Event): void {
      const place = placeOf(option)
      if (answer.has(place)) change(without(answer, place))
      else if (answer.size < question.maxChoices) change(withEntry(answer, place, ''))
      else {
        // The browser has already ticked the box when the click arrives. Preventing the click
        // takes the tick back, so the box agrees with the unchanged answer.
        event.preventDefault()
        refuse('Maximum choice is reached')
      }
    }
    const limit = Math.min(question.maxChoices, question.choices.length)
    const options = optionList(question, { name: 'mrqcheckbox', type: 'checkbox', answer, media, tap })
    return questionFrame(question, media, { choices: [limit > 0 ? answerHint(`Choose up to ${limit}.`) : '', options] })
  },

  drawKey: (question, media) => drawKeyOptions('checkbox', question, media),
}
