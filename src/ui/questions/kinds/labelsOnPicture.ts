/*
 * Defines the question kind in which labels are placed on the zones of a picture.
 * `nothingRecorded` is spread first, so the members after it replace its defaults; recording, rows
 * and scoring stay as it has them. While the student answers, `labelBoard` does the drawing. For
 * review, `submitted` turns a row into pairs of zone ident and label key, and `drawForReview`
 * looks up each zone in them.
 */
import { html, nothing } from 'lit-html'
import { questionMarkup } from '../../markup/questionMarkup'
import { htmlDecode } from '../../markup/sanitiser'
import { type Picture, type Zone, zonedPicture, zoneSizeFor } from '../../pictures/zonedPicture'
import { hasEntry, type Kind, NO_ANSWER, pairedEntries, SEPARATOR, sumOfMarks } from '../kind'
import type { Question } from '../question'
import { answerHint, questionFrame } from '../questionFrame'
import { judgedZone } from '../verdicts'
import { labelBoard } from './labelBoard'
import { nothingRecorded } from './nothingRecorded'

const PIXELS_PER_CHARACTER = 8
const MIN_ZONE_WIDTH = 48

/** Labels that are dragged onto a picture. The answer leads from the ident of a zone to the key of its label, and is never stored. */
export const labelsOnPicture: Kind<Question & { picture: Picture }> = {
  ...nothingRecorded,
  read: question => question.picture && { ...question, picture: question.picture },
  // Must stand after the spread, whose own `isAttempted` always says false.
  isAttempted: (_, answer) => hasEntry(answer),
  maximum: ({ choices }) => sumOfMarks(choices),
  drawToAnswer: (question, answering) =>
    questionFrame(question, answering.media, {
      choices: [answerHint('Drag each label to its place, or tap the label and then the place.'), labelBoard(question, answering)],
    }),

  submitted({ choices }, [row]) {
    const keyOf = (ident: string) => choices.find(label => label.ident === ident)?.key ?? ''
    // `responseText` lists the zones and `choiceIdent` the labels, matched by position. The answer
    // holds label keys, so each label ident is translated first.
    return row ? pairedEntries(row.responseText.split(SEPARATOR), row.choiceIdent.split(SEPARATOR).map(keyOf)) : NO_ANSWER
  },

  drawForReview(question, answer, media) {
    const { picture, choices } = question
    function drawZone({ ident }: Zone) {
      const label = choices.find(({ key }) => key === answer.get(ident))
      if (!label) return nothing
      const isRight = label.correctChoiceIdent === ident
      return judgedZone(questionMarkup(label.text, media), isRight, isRight ? 'dADCorrectAnswerLi' : 'dADWrongAnswerLi')
    }
    // The longest label sets one width for all zones: 10 characters give 80 pixels, while 5 give
    // 40, which is raised to 48. Without labels the minimum alone remains.
    const width = Math.max(MIN_ZONE_WIDTH, ...choices.map(({ text }) => htmlDecode(text).length * PIXELS_PER_CHARACTER))
    const board = zonedPicture({ picture, media, zoneSize: zoneSizeFor(width), drawZone })
    return questionFrame(question, media, { choices: html`<div class="reviewed-labels">${board}</div>` })
  },
}
