/*
 * Pairs each left-hand item with a right-hand item chosen from a list. `read` splits the choices
 * into the two columns that the other methods work on. The answer maps left keys to right keys,
 * and each change goes through `withEntry` to the caller. `toRows` writes all pairs into one row
 * together with the result of `score`, while `recorded` and `submitted` turn such rows back into
 * an answer by position.
 */
import { html } from 'lit-html'
import type { Media } from '../../markup/mediaPaths'
import { oneLineText } from '../../markup/oneLineText'
import { questionMarkup } from '../../markup/questionMarkup'
import { hasEntry, type Kind, marksIn, SEPARATOR, sortedAsText, sumOf, sumOfMarks, withEntry } from '../kind'
import type { Answer, Answering, Choice, Question } from '../question'
import { answerList, type ListOption, questionFrame } from '../questionFrame'
import { verdictSign } from '../verdicts'

interface Body {
  question: Question
  left: readonly (Choice & { name: string })[]
  right: readonly RightItem[]
}

interface RightItem extends ListOption {
  /** Set if the item shows more than its text, which is all that a list can offer. */
  markup?: string
}

/** Match the following: a right-hand item for each left-hand item. */
export const match: Kind<Body> = {
  read(question) {
    const items = sortedAsText(question.choices, item => item.answerOrder)
    // Both columns arrive in one array. An `answerOrder` of "-1" marks a left item, and any other
    // value a right one.
    const isLeft = (item: Choice) => item.answerOrder === '-1'
    return {
      question,
      left: items.filter(isLeft).map((item, index) => ({ ...item, name: oneLineText(item.text) || `Item ${index + 1}` })),
      right: items.filter(item => !isLeft(item)).map(readRightItem),
    }
  },

  recorded({ left, right }, [row]) {
    const chosen = row?.responseText?.split(SEPARATOR) ?? []
    const pairs = row?.choiceIdent.split(SEPARATOR).map((leftKey, index) => [leftKey, chosen[index] ?? ''] as const) ?? []
    // A pair survives only if both of its keys belong to this question, so unknown keys never
    // reach the lists or the score.
    return new Map(
      pairs.filter(([leftKey, rightKey]) => left.some(({ key }) => key === leftKey) && right.some(({ key }) => key === rightKey)),
    )
  },

  toRows(body, answer) {
    // The row is filed under the left item whose key comes last in the answer. A `Map` iterates in
    // insertion order, so this depends on where `withEntry` puts a changed key.
    const lastChanged = body.left.find(({ key }) => key === [...answer.keys()].at(-1))
    if (!lastChanged || !hasEntry(answer)) return []
    // All left keys are written, matched or not. If only B of A, B and C is matched, the texts for
    // A and C are blank, and B still lines up with its partner.
    const keys = body.left.map(({ key }) => key)
    const responseText = keys.map(key => answer.get(key) ?? '').join(SEPARATOR)
    return [{ choiceId: lastChanged.id, choiceIdent: keys.join(SEPARATOR), responseText, marks: String(score(body, answer)) }]
  },

  isAttempted: (_, answer) => hasEntry(answer),
  // If either column is empty no pair can be made, so nothing waits for an answer.
  movesThatNeedAnswer: ({ left, right }) => (left.length && right.length ? ['link'] : []),
  score,
  maximum: ({ left }) => sumOfMarks(left),
  drawToAnswer: (body, answering) =>
    questionFrame(body.question, answering.media, {
      choices: [body.right.some(item => item.markup) ? drawMedia(body, answering.media) : '', drawPairs(body, answering)],
    }),

  // The lists are separated by "/" or "//"; the empty entries of the latter name no item.
  submitted(_, [row]) {
    // Example: "A//B" with "x//y" splits into three entries each, so A still meets x and B meets
    // y. Without a row the result is an empty map.
    const chosen = row?.responseText.split('/') ?? []
    return new Map(row?.choiceIdent.split('/').map((leftKey, index) => [leftKey, chosen[index] ?? '']))
  },

  drawForReview: (body, answer, media) => questionFrame(body.question, media, { choices: reviewedPairs(body, answer, media) }),
}

/** An item with a picture, sound or film stands beside its letter, by which the lists name it. */
function readRightItem({ key, text }: Choice): RightItem {
  const name = oneLineText(text)
  // With key B and the name Bell, an item with media is listed as "B: Bell", or as "B" if it has
  // no name. A plain item shows its name, and its key only if there is no name.
  return MEDIA.test(text) ? { key, text: [key, name].filter(Boolean).join(': '), markup: text } : { key, text: name || key }
}

/**
 * Must stay without the `g` flag, with which `test` would remember its position between calls and
 * miss matches.
 */
const MEDIA = /<(img|embed|audio|video|mataudio|matvideo)\b/i

function reviewedPairs({ question, left }: Body, answer: Answer, media: Media) {
  const drawPair = ({ key, text, correctChoiceIdent }: Choice, index: number) => {
    // Searches the original choices rather than `right`, whose texts were reduced for the lists.
    // Left items are skipped, so a left item with the same key cannot be taken for the match.
    const matched = question.choices.find(item => item.answerOrder !== '-1' && item.key === answer.get(key))
    const isRight = matched?.key === correctChoiceIdent
    return html`
      <li>
        <div class="reviewed-item">${questionMarkup(text, media, { id: `MTF${index}` })}</div>
        <div class="reviewed-item ${isRight ? 'correctMTFAnswer' : 'wrongMTFAnswer'}">
          ${questionMarkup(matched?.text ?? '', media)}${verdictSign(isRight)}
        </div>
      </li>`
  }
  return html`<ul class="options reviewed-pairs">${left.map(drawPair)}</ul>`
}

function score({ left }: Body, answer: Answer): number {
  // Unmatched items are left out and so cost nothing; only a wrong match brings in
  // `negativeMarks`.
  const matched = left.filter(({ key }) => answer.get(key))
  // Negative marks are added as they are, so they must carry their own sign: 2 and 2 for right
  // pairs and -1 for a wrong one make 3.
  return sumOf(matched.map(item => marksIn(answer.get(item.key) === item.correctChoiceIdent ? item.marks : item.negativeMarks)))
}

const drawMedia = ({ right }: Body, media: Media) => html`
  <ul class="lettered-items">
    ${right.map(({ key, markup }) => markup && html`<li><b>${key}</b>${questionMarkup(markup, media)}</li>`)}
  </ul>`

const drawPairs = ({ left, right }: Body, { answer, change, media }: Answering) => html`
  <ul class="pairs">
    ${left.map(
      ({ key, text, name }, index) => html`
        <li id="mtfOption_${key}">
          ${questionMarkup(text, media, { id: `MTF${index}` })}
          ${answerList({
            id: `mtfOptionChoice_${key}`,
            label: name,
            prompt: '',
            options: right,
            chosen: answer.get(key) ?? '',
            choose: rightKey => change(withEntry(answer, key, rightKey)),
          })}
        </li>`,
    )}
  </ul>`
