/*
 * Lets the student put items into order. The answer maps positions to item keys, and
 * `inShownOrder` turns it into the list of items on which the rows, the score, the attempted check
 * and the drawn list all rest. While answering, `sortableItems` keeps one list element alive: a
 * drag moves its nodes, the new order is read from them and passed to `change`, and the answer
 * that comes back moves nodes only if the order differs.
 */
import { html, render } from 'lit-html'
import { unselectable } from '../../drag/dragElements'
import { isDragging } from '../../drag/pickAndPlace'
import { sortable } from '../../drag/sortable'
import type { Media } from '../../markup/mediaPaths'
import { type Widget, withOwnNodes } from '../../markup/ownNodes'
import { questionMarkup } from '../../markup/questionMarkup'
import { icon } from '../../pictures/icons'
import { byPosition, entryAt, type Kind, marksIn, NO_ANSWER, SEPARATOR, sortedAsText } from '../kind'
import type { Answer, Answering, Choice, Question } from '../question'
import { answerHint, questionFrame } from '../questionFrame'
import { verdictSign } from '../verdicts'

/** Sequencing: an order of the items. Until one has been moved, the answer is empty and they stand in the order of their keys. */
export const sequence: Kind<Question> = {
  // This order is both what the student sees first and what `isAttempted` compares with.
  read: question => ({ ...question, choices: sortedAsText(question.choices, item => item.key) }),
  recorded: (_, [row]) => (row ? byPosition(row.choiceIdent.split(SEPARATOR)) : NO_ANSWER),

  toRows(question, answer) {
    const items = inShownOrder(question, answer)
    const last = items.at(-1)
    // The untouched order is not an answer, so it writes no row even though `items` is filled.
    if (!last || !answer.size) return []
    const choiceIdent = items.map(({ key }) => key).join(SEPARATOR)
    const responseText = items.map(({ text }) => text.trim().replaceAll('"', "'")).join(SEPARATOR)
    // The row is filed under the item shown last. Marks have two decimals, so 1 is written as
    // "1.00".
    return [{ choiceId: last.id, choiceIdent, responseText, marks: score(question, answer).toFixed(2) }]
  },

  // Compares the objects themselves, which works because sorting does not copy them. Items moved
  // and then put back count as not attempted, although the answer is no longer empty.
  isAttempted: (question, answer) => inShownOrder(question, answer).some((item, position) => item !== question.choices[position]),

  movesThatNeedAnswer: ({ choices }) => (choices.length > 1 ? ['next'] : []),
  score,
  maximum: ({ choices }) => marksIn(choices[0]?.questionMarks),

  drawToAnswer(question, answering) {
    const hint = answerHint('Drag the items into order, or tap one and then its place.')
    return questionFrame(question, answering.media, { choices: question.choices.length > 0 && [hint, sortableItems(question, answering)] })
  },

  // Splitting an empty text gives one empty entry rather than none, which would pass for an
  // answer, so it is caught beforehand.
  submitted: (_, [row]) => (row?.choiceIdent ? byPosition(row.choiceIdent.split(SEPARATOR)) : NO_ANSWER),
  // Review reads the maximum from `marks`, whereas `maximum` reads it from `questionMarks`.
  maximumInReview: ({ choices }) => marksIn(choices[0]?.marks),
  drawForReview: (question, answer, media) =>
    questionFrame(question, media, { choices: question.choices.length > 0 && bothOrders(question, answer, media) }),
}

/** The student's order beside the right one. Items that the student did not place come last, without a verdict. */
function bothOrders({ choices }: Question, answer: Answer, media: Media) {
  const keys = [...answer.values()]
  // Counted from 0, since it is compared with an index into `keys`.
  const rightPosition = (item: Choice) => Number.parseInt(item.correctChoiceIdent, 10)
  // Items the answer lacks share the position just past the last key. Sorting is stable, so they
  // keep their order among themselves.
  const givenPosition = (item: Choice) => (keys.includes(item.key) ? keys.indexOf(item.key) : keys.length)
  const plainItem = (item: Choice) => html`<li class="reviewed-item">${questionMarkup(item.text, media)}</li>`
  const judgedItem = (item: Choice) => {
    if (!keys.includes(item.key)) return plainItem(item)
    const isRight = givenPosition(item) === rightPosition(item)
    return html`
      <li class="reviewed-item ${isRight ? 'correctSeqAnswer' : 'wrongSeqAnswer'}">${questionMarkup(item.text, media)}${verdictSign(isRight)}</li>`
  }
  const orderedBy = (position: (item: Choice) => number) => choices.toSorted((a, b) => position(a) - position(b))
  return html`
    <div class="both-orders">
      <section><h3>Student Answer</h3><ol class="options">${orderedBy(givenPosition).map(judgedItem)}</ol></section>
      <section><h3>Correct Answer</h3><ol class="options">${orderedBy(rightPosition).map(plainItem)}</ol></section>
    </div>`
}

/** An item that the answer does not name keeps its own position. */
function inShownOrder({ choices }: Question, answer: Answer): Choice[] {
  // Read by position, because the insertion order of the map need not be the order of the items.
  const keys = Array.from({ length: answer.size }, (_, position) => entryAt(answer, position))
  // Example: for the choices A, B, C and an answer naming C, then A, the positions are A 1, B 1
  // and C 0. The tie keeps the order of the choices, so the result is C, A, B.
  const positionOf = (item: Choice) => (keys.includes(item.key) ? keys.indexOf(item.key) : choices.indexOf(item))
  return choices.toSorted((a, b) => positionOf(a) - positionOf(b))
}

function score(question: Question, answer: Answer): number {
  // Without this check, a starting order that happens to be right would earn marks untouched.
  if (!answer.size) return 0
  const items = inShownOrder(question, answer)
  // All or nothing: one misplaced item makes the whole order wrong. The marks for either case come
  // from the item shown last.
  const isRight = items.every((item, position) => Number.parseInt(item.correctChoiceIdent, 10) === position)
  return marksIn(isRight ? items.at(-1)?.questionMarks : items.at(-1)?.negativeMarks)
}

const sortableItems = withOwnNodes((question: Question, first: Answering): Widget<Answering> => {
  // Replaced at each update, so that a drag calls the latest callback and not the one from the
  // first drawing.
  let { change } = first
  const list = Object.assign(document.createElement('ol'), { id: 'sortable', className: 'sequence' })
  // Keyed by the item objects, which `inShownOrder` returns uncopied, so each item finds its one
  // entry again.
  const entries = new Map(question.choices.map((item, index) => [item, entryFor(item, index, first)]))
  const keyOf = new Map<Element, string>([...entries].map(([item, entry]) => [entry, item.key]))
  // Selected by class, because the markup of an item may hold lists of its own.
  const selectors = { nodes: '.sequenceLi', container: '.sequence' }
  // Children that are not entries of this list have no key and are skipped, so they take up no
  // position in the answer.
  const update = () => change(byPosition([...list.children].flatMap(entry => keyOf.get(entry) ?? [])))
  sortable([list], { ...selectors, scroll: true, update })
  unselectable([list])
  return {
    node: list,
    update(answering) {
      change = answering.change
      // Appending nodes that are already in the list moves them, so the whole list is reordered
      // without building entries anew. During a drag this is held back, as it would shift nodes
      // under the pointer.
      const wanted = inShownOrder(question, answering.answer).flatMap(item => entries.get(item) ?? [])
      // Moving a node costs it the focus, so the list is left alone when it is in order already.
      if (!isDragging(list) && wanted.some((entry, position) => entry !== list.children[position])) list.append(...wanted)
    },
  }
})

function entryFor(item: Choice, index: number, { media }: Answering): HTMLElement {
  const entry = Object.assign(document.createElement('li'), { id: `seqOption_${item.key}`, className: 'sequenceLi', tabIndex: 0 })
  entry.ariaRoleDescription = 'sortable item'
  // Rendered once for each entry; later updates only move it.
  render(html`${questionMarkup(item.text, media, { id: `MTF${index}` })}${icon('grip')}`, entry)
  return entry
}
