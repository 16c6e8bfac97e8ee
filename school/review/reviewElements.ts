// Writes questions and a student's answers as elements of a review package.
import { type Choice, choicesOf, letterAt, markedPartsOf, maximumOf, zoneIdent } from '../questions/choices'
import { cdata } from '../questions/questionElements'
import { marksFor, submissionOf } from '../schedules/progress'
import { type Xml, xml } from '../soap/xml'
import type { Answer, Entry } from '../world/types/scheduleTypes'
import type { Question } from '../world/types/testQuestionTypes'

/** Unlike a preview, a review names lists and labels by an ident, and has the marks of a sequence on its items. */
export const reviewChoicesOf = (question: Question): Choice[] =>
  choicesOf(question).map((choice, index) => ({
    ...choice,
    ident: question.kind === 'listsOnPicture' ? zoneIdent(index) : choice.key,
    marks: question.kind === 'sequence' ? question.marks : choice.marks,
  }))

/** What a student answered to a question, and the marks for it. */
export function answerTo(question: Question, entry: Entry, now: number) {
  const submission = submissionOf(entry, now)
  const answer = submission?.answers[question.id]
  const text = answer && 'text' in answer ? answer.text : ''
  const marks = marksFor({ id: question.id, maximum: maximumOf(question) }, entry, submission)
  return { answer, text, marks, wordCount: text.match(/\S+/g)?.length ?? 0 }
}

/** A question without an answer is left out, unless the teacher has marked it. */
export function answerElement(question: Question, entry: Entry, now: number): Xml {
  const { answer, text, marks, wordCount } = answerTo(question, entry, now)
  if (!answer && !(question.id in entry.questionMarks)) return xml``
  const { choices = [], responses = [text], idents = [] } = answer && 'isRight' in answer ? responseTo(question, answer) : {}
  return xml`<answer Qid="${question.id}" Choice="${choices.join('/')}" ResponseText="${responses.join('/')}" ChoiceIdent="${idents.join('/')}"
    ObtainedMarks="${marks}" NoOfWordsInAnswer="${wordCount}">${cdata(text)}</answer>`
}

type Response = Partial<Record<'choices' | 'responses' | 'idents', readonly string[]>>

/** Makes up an answer that earns all marks, a share of them, or none. */
function responseTo(question: Question, { isRight, rightShare = Number(isRight) }: Exclude<Answer, { text: string }>): Response {
  const choices = choicesOf(question)
  const keysOf = (some: readonly Choice[]) => some.map(({ key }) => key)
  const rightParts = Math.round(rightShare * markedPartsOf(question))
  /** The first parts stand where they should, each of the others where the next one should. */
  const given = <T>(right: readonly T[], count = rightParts) =>
    right.map((part, index) => (index < count ? part : (right[index + 1] ?? right[count < index ? count : 0] ?? part)))
  switch (question.kind) {
    case 'oneChoice':
    case 'manyChoices':
    case 'trueFalse':
      if (rightParts) return { choices: keysOf(choices.filter(({ marks }) => marks).slice(0, rightParts)) }
      return { choices: keysOf(choices.filter(({ marks }) => !marks).slice(0, 1)) }
    case 'blanks':
      return {
        choices: choices[0]?.key.split('//'),
        responses: question.accepted.map(([key = ''], index) => {
          const right = asTyped(key)
          return index < rightParts ? right : mistaken(right)
        }),
      }
    case 'match': {
      const left = choices.filter(({ answerOrder }) => answerOrder === -1)
      return { idents: keysOf(left), responses: given(left.map(({ correctChoiceIdent = '' }) => correctChoiceIdent)) }
    }
    case 'sequence': {
      const inOrder = choices.toSorted((a, b) => Number(a.correctChoiceIdent) - Number(b.correctChoiceIdent))
      const arranged = given(inOrder, isRight ? inOrder.length : inOrder.length - 2)
      return { responses: arranged.map(({ key, content }) => `${key}:${content}`) }
    }
    case 'listsOnPicture':
      return {
        idents: question.zones.map((_, index) => zoneIdent(index)),
        responses: question.zones.map(({ options, right }, index) => letterAt(index < rightParts ? right : (right + 1) % options.length)),
      }
    case 'labelsOnPicture':
      return { idents: keysOf(choices), responses: given(choices.map(({ correctChoiceIdent = '' }) => correctChoiceIdent)) }
    default:
      return {}
  }
}

/** A key is markup; students type plain text. */
const asTyped = (key: string) => key.replace(/<[^>]*>/g, '').replaceAll('&amp;', '&')

/** A number that is off by one, or a word that lacks its second letter. */
const mistaken = (right: string) =>
  /\d/.test(right) ? right.replace(/\d+/, digits => String(Number(digits) + 1)) : right.slice(0, 1) + right.slice(2)
