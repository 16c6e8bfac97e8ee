/*
 * Shows a drop-down list on each zone of a picture. `read` parses the options of every zone up
 * front, and the other methods rely on `lists[i]` belonging to `picture.zones[i]`. The answer is
 * keyed by that position. Recorded rows already use positions, whereas submitted rows name zones
 * by ident, so `submitted` converts them before `drawForReview` reads the answer.
 */
import { unescapeOption } from '../../markup/escapedMarkup'
import { oneLineText } from '../../markup/oneLineText'
import { type Picture, type Zone, zonedPicture } from '../../pictures/zonedPicture'
import { byPosition, EVERY_MOVE, entryAt, hasEntry, type Kind, NO_ANSWER, pairedEntries, SEPARATOR, sumOfMarks, withEntry } from '../kind'
import type { Question } from '../question'
import { answerList, type ListOption, questionFrame } from '../questionFrame'
import { judgedZone } from '../verdicts'

interface Body {
  question: Question
  picture: Picture
  /** The options of each zone, in the order of the zones. */
  lists: readonly (readonly ListOption[])[]
}

/** Drop-down lists on a picture: an option for each zone. The places of the answer are the positions of the zones. */
export const listsOnPicture: Kind<Body> = {
  read(question) {
    const { picture, choices } = question
    // Choices are assigned to zones by index, so the order of both arrays matters.
    const lists = picture?.zones.map((_, index) => readOptions(choices[index]?.text ?? ''))
    // One unreadable list makes the whole question unreadable, so the other methods never meet an
    // undefined list. A picture without zones passes, with no lists.
    return picture && lists?.every(options => options !== undefined) ? { question, picture, lists } : undefined
  },

  recorded({ lists }, [row]) {
    const idents = row?.responseText?.split(SEPARATOR) ?? []
    // With 3 zones, a row of 2 idents is dropped as a whole, because it is unclear which zone each
    // ident belongs to.
    if (idents.length !== lists.length) return NO_ANSWER
    // An ident that its own zone does not offer is blanked rather than removed, which keeps the
    // later idents at their positions.
    return byPosition(idents.map((ident, index) => (lists[index]?.some(({ key }) => key === ident) ? ident : '')))
  },

  toRows({ question, lists }, answer) {
    const [first] = question.choices
    if (!first || !hasEntry(answer)) return []
    const positions = [...lists.keys()]
    const responseText = positions.map(position => entryAt(answer, position)).join(SEPARATOR)
    // One row carries all zones and is filed under the first choice. For three zones,
    // `choiceIdent` joins 0, 1 and 2. The marks are a fixed zero, as this kind computes no score.
    return [{ choiceId: first.id, choiceIdent: positions.join(SEPARATOR), responseText, marks: '0' }]
  },

  isAttempted: (_, answer) => hasEntry(answer),
  // If no zone has any options, nothing can be chosen, so no move may wait for an answer.
  movesThatNeedAnswer: ({ lists }) => (lists.some(options => options.length) ? EVERY_MOVE : []),
  score: () => undefined,
  maximum: ({ question }) => sumOfMarks(question.choices),

  drawToAnswer({ question, picture, lists }, { answer, change, media }) {
    const drawZone = (_: unknown, index: number) =>
      answerList({
        id: `select${index + 1}`,
        label: `Place ${index + 1}`,
        prompt: 'Select',
        options: lists[index] ?? [],
        chosen: entryAt(answer, index),
        choose: ident => change(withEntry(answer, String(index), ident)),
      })
    return questionFrame(question, media, { choices: zonedPicture({ picture, media, drawZone }) })
  },

  submitted({ picture }, [row]) {
    // Submitted rows are split at a literal slash, not at `SEPARATOR`.
    const chosen = row ? pairedEntries(row.choiceIdent.split('/'), row.responseText.split('/')) : NO_ANSWER
    return byPosition(picture.zones.map(({ ident }) => chosen.get(ident) ?? ''))
  },

  drawForReview({ question, picture, lists }, answer, media) {
    function drawZone(zone: Zone, index: number) {
      const option = lists[index]?.find(({ key }) => key === entryAt(answer, index))
      // The choice that judges a zone is found by ident here, not by index as in `read`.
      const isRight = question.choices.some(list => list.ident === zone.ident && list.correctChoiceIdent === option?.key)
      return judgedZone(option?.text, isRight, isRight ? 'correctMTFAnswer' : 'wrongMTFAnswer')
    }
    return questionFrame(question, media, { choices: zonedPicture({ picture, media, drawZone }) })
  },
}

function readOptions(json: string): ListOption[] | undefined {
  try {
    // Parsed JSON that is not an array has no `map`, so it throws and ends in the `catch` just
    // like malformed text.
    return JSON.parse(json).map(({ ident, text }: Record<string, unknown>) => ({
      key: String(ident),
      text: oneLineText(unescapeOption(String(text ?? ''))),
    }))
  } catch {
    return undefined
  }
}
