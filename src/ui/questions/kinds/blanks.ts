/*
 * Handles questions whose text contains blanks to type into. One choice row holds the keys and
 * marks of all blanks, joined by a separator, and read splits them into one entry per blank. While
 * answering, the typed texts live in the answer under positions counted from 0; toRows joins and
 * scores them for storage. Review and key drawing go back to the key row for the accepted texts.
 */
import { html } from 'lit-html'
import { textToBase64 } from '../../../base/text/base64'
import { type Blank, blankBox, countBlanks } from '../../markup/blankBoxes'
import { htmlDecode } from '../../markup/sanitiser'
import { byPosition, EVERY_MOVE, entryAt, hasEntry, type Kind, marksIn, SEPARATOR, sumOf, withEntry } from '../kind'
import type { Answer, Choice, Question } from '../question'
import { questionFrame } from '../questionFrame'
import { judgedBlank } from '../verdicts'
import { recordedTexts, submittedTexts } from './typedTexts'

interface Body {
  question: Question
  /** The one choice that holds the keys and marks of all blanks. */
  keyRow: Choice | undefined
  /**
   * One for each blank in the text, even if the key row has fewer parts. A part that is lacking
   * accepts nothing and counts 0.
   */
  blanks: readonly BlankKey[]
}

interface BlankKey {
  accepted: readonly string[]
  marks: number
  /**
   * Added to the score as it stands, not subtracted.
   */
  negativeMarks: number
}

/** Fill in the blanks: a typed text for each blank in the question's text. */
export const blanks: Kind<Body> = {
  read(question) {
    const [keyRow] = question.choices
    return { question, keyRow, blanks: Array.from({ length: countBlanks(question.text) }, (_, index) => readKey(question, index)) }
  },

  recorded: ({ blanks }, [row]) => byPosition(recordedTexts(row?.responseText ?? '', keysOf(blanks))),

  toRows(body, answer) {
    // No row is stored while all blanks are empty, or without a key row to name in it.
    if (!body.keyRow || !hasEntry(answer)) return []
    // Empty blanks keep their place: "Paris" and an empty second blank are joined as "Paris//"
    // before encoding.
    const responseText = textToBase64(body.blanks.map((_, index) => entryAt(answer, index)).join(SEPARATOR))
    return [{ choiceId: body.keyRow.id, choiceIdent: body.keyRow.key, responseText, marks: String(score(body, answer)) }]
  },

  isAttempted: (_, answer) => hasEntry(answer),
  movesThatNeedAnswer: ({ blanks }) => (blanks.length ? EVERY_MOVE : []),
  score,
  // Taken from the row's field, so "1//0.5" gives 1.5.
  maximum: ({ keyRow }) => sumOf(keyRow?.marks.split(SEPARATOR).map(marksIn) ?? []),

  drawToAnswer({ question }, { answer, change, media }) {
    function drawBlank(blank: Blank) {
      // Blanks are numbered from 1, the places of an answer from 0.
      const position = blank.number - 1
      return blankBox(blank, { text: entryAt(answer, position), type: text => change(withEntry(answer, String(position), text)) })
    }
    return questionFrame(question, media, { drawBlank })
  },

  submitted: ({ blanks }, [row]) => byPosition(submittedTexts(row?.responseText ?? '', keysOf(blanks))),

  drawForReview({ question, keyRow }, answer, media) {
    const keys = keyRow ? acceptedAnswers(question, keyRow) : []
    function drawBlank(blank: Blank) {
      const typed = entryAt(answer, blank.number - 1)
      // Heeds the case flags, which score does not. Without a key row, every blank is drawn as
      // wrong.
      return judgedBlank(blank, typed, keys[blank.number - 1]?.some(accepted => matches(typed, accepted)) ?? false)
    }
    return questionFrame(question, media, { drawBlank, choices: keyRow && correctAnswers(keys) })
  },

  drawKey({ question, keyRow }, media) {
    const texts = acceptedTexts(question).map(alternatives => alternatives.join(' || '))
    // A row with an empty marks field gets plain boxes without the answers.
    const drawBlank = (blank: Blank) => (keyRow?.marks ? judgedBlank(blank, texts[blank.number - 1] ?? '', true) : blankBox(blank))
    return questionFrame(question, media, { drawBlank })
  },
}

/** The texts that a question's key accepts for each blank. With one blank, "//" belongs to the text, as in "https://". */
export function acceptedTexts({ text, choices: [keyRow] }: Question): string[][] {
  const key = keyRow?.text ?? ''
  const parts = countBlanks(text) === 1 ? [key] : key.split(SEPARATOR)
  // "colour || color" becomes two alternatives, trimmed after decoding.
  return parts.map(alternatives => alternatives.split('||').map(each => asTyped(each).trim()))
}

/** Students type plain text: "salt & pepper" for the key "salt &amp; pepper", "H2O" for "H<sub>2</sub>O", but "<b>" for "<b>". */
const asTyped = (markup: string) => htmlDecode(markup.replace(/<(su[bp])>(.*?)<\/\1>/gi, '$2').replaceAll('<', '&lt;'))

const keysOf = (blanks: readonly BlankKey[]) => blanks.map(({ accepted }) => accepted)

interface Accepted {
  text: string
  isCaseSensitive: boolean
}

/** The accepted answers of each blank. The flags of several alternatives follow a leading "|". */
function acceptedAnswers(question: Question, { key, caseFlags = '' }: Choice): Accepted[][] {
  const texts = acceptedTexts(question)
  return key.split(SEPARATOR).map((_, index) => {
    const alternatives = texts[index] ?? []
    const flagText = caseFlags.split(SEPARATOR)[index] ?? ''
    // For two alternatives, "|Yes|No" splits into an empty part, "Yes" and "No", and the first is
    // dropped so that positions agree. A single alternative has its flag without the bar.
    const flags = alternatives.length > 1 ? flagText.split('|').slice(1) : [flagText]
    return alternatives.map((text, position) => ({ text, isCaseSensitive: flags[position] === 'Yes' }))
  })
}

function matches(typed: string, { text, isCaseSensitive }: Accepted): boolean {
  const comparable = (each: string) => (isCaseSensitive ? each.trim() : each.trim().toLowerCase())
  // An empty blank matches nothing, even where an accepted text is empty too.
  return typed.trim() !== '' && comparable(typed) === comparable(text)
}

const correctAnswers = (keys: readonly Accepted[][]) => html`
  <section class="feedback correct-answers">
    <h3>Correct Answer(s):</h3>
    ${keys.map((accepted, index) => html`<p>Textbox ${index + 1}: ${accepted.map(({ text }) => text).join(' or ')}</p>`)}
  </section>`

/**
 * Picks the part at this index from each joined field. Empty alternatives are left out, so that an
 * empty blank cannot earn marks.
 */
function readKey(question: Question, index: number): BlankKey {
  const [keyRow] = question.choices
  const partOf = (field = '') => field.split(SEPARATOR)[index] ?? ''
  return {
    accepted: acceptedTexts(question)[index]?.filter(Boolean) ?? [],
    marks: marksIn(partOf(keyRow?.marks)),
    negativeMarks: marksIn(partOf(keyRow?.negativeMarks)),
  }
}

/** Letter case never matters here. An empty blank counts as wrong, unless all are empty. */
function score({ blanks }: Body, answer: Answer): number {
  if (!hasEntry(answer)) return 0
  const marksOf = ({ accepted, marks, negativeMarks }: BlankKey, index: number) => {
    // With marks "1//1" and negative marks "-0.25//-0.25", one right text and one empty blank give
    // 0.75.
    const typed = entryAt(answer, index).trim().toLowerCase()
    return accepted.some(text => text.toLowerCase() === typed) ? marks : negativeMarks
  }
  return sumOf(blanks.map(marksOf))
}
