import type { Picture } from '../../pictures/zonedPicture'
import { hasEntry, type Kind, sumOfMarks } from '../kind'
import type { Question } from '../question'
import { answerHint, questionFrame } from '../questionFrame'
import { labelBoard } from './labelBoard'
import { nothingRecorded } from './nothingRecorded'

/** Labels that are dragged onto a picture. The answer leads from the ident of a zone to the key of its label, and is never stored. */
export const labelsOnPicture: Kind<Question & { picture: Picture }> = {
  ...nothingRecorded,
  read: question => question.picture && { ...question, picture: question.picture },
  isAttempted: (_, answer) => hasEntry(answer),
  maximum: ({ choices }) => sumOfMarks(choices),
  drawToAnswer: (question, answering) =>
    questionFrame(question, answering.media, {
      choices: [answerHint('Drag each label to its place, or tap the label and then the place.'), labelBoard(question, answering)],
    }),
}
