// Sorts the students of a quiz by how they answered one question.
import * as types from '../../../base/codes/questionTypes'
import { marksIn, sumOfMarks } from '../../../ui/questions/kind'
import { acceptedTexts } from '../../../ui/questions/kinds/blanks'
import { submittedTexts } from '../../../ui/questions/kinds/typedTexts'
import type { Question } from '../../../ui/questions/question'
import { reviewable } from '../../../ui/questions/reviewable'
import type { QuestionResult, Verdict } from '../../../ui/quiz/questionReport'

export interface GivenAnswer {
  marks: string
  responseText: string
  /** The chosen keys, joined by "/". */
  choiceKeys: string
  /** False while a written answer may still wait for the teacher's marks. */
  isMarked: boolean
}

/** Students without an answer are absent. Those whose answer needs a maximum that is unknown are only counted, as `unjudged`. */
export function classifyStudents(
  question: Question,
  students: readonly { name: string; answer?: GivenAnswer }[],
): QuestionResult & { unjudged: number } {
  const verdicts = students.map(({ answer }) => (answer ? verdictOf(question, answer) : 'absent'))
  const namesOf = (verdict: (typeof verdicts)[number]) => students.filter((_, index) => verdicts[index] === verdict).map(({ name }) => name)
  return {
    names: {
      correct: namesOf('correct'),
      partial: namesOf('partial'),
      wrong: namesOf('wrong'),
      notAttempted: namesOf('notAttempted'),
      unmarked: namesOf('unmarked'),
    },
    students: students.length,
    absent: namesOf('absent').length,
    unjudged: namesOf('unjudged').length,
  }
}

function verdictOf(question: Question, answer: GivenAnswer): Verdict | 'unjudged' {
  if (answer.marks === '') return 'notAttempted'
  if (question.type === types.FILL_IN_THE_BLANKS_QUESTION) return calculateFIBAnsStatus(question, answer.responseText)
  const { maximum, isMarkedByTeacher } = reviewable(question)
  if (question.type === types.MULTIPLE_RESPONSE_QUESTION) return calculateMRQAnsStatus(question, maximum, answer.choiceKeys)
  const marks = marksIn(answer.marks)
  if (marks > 0) return maximum ? verdictFor(marks, maximum) : 'unjudged'
  if (!answer.responseText && !answer.choiceKeys) return 'notAttempted'
  return isMarkedByTeacher && !answer.isMarked ? 'unmarked' : 'wrong'
}

function verdictFor(marks: number, maximum: number): Verdict {
  if (marks <= 0) return 'wrong'
  return marks >= maximum ? 'correct' : 'partial'
}

const comparable = (text: string) => text.trim().toLowerCase()

/** Judges the typed texts against all blanks of the key. The stored marks play no part. */
function calculateFIBAnsStatus(question: Question, responseText: string): Verdict {
  if (!question.choices.length || !responseText) return 'notAttempted'
  const blanks = acceptedTexts(question).map(accepted => accepted.map(comparable).filter(Boolean))
  const typed = submittedTexts(responseText, blanks).map(comparable)
  const right = blanks.filter((accepted, position) => accepted.includes(typed[position] ?? '')).length
  if (right === blanks.length) return 'correct'
  return right ? 'partial' : 'wrong'
}

/** Judges by the marks of the chosen options. Negative marks and the stored marks play no part. */
function calculateMRQAnsStatus({ choices }: Question, maximum: number, choiceKeys: string): Verdict | 'unjudged' {
  if (!maximum) return 'unjudged'
  const chosen = choiceKeys.split('/').map(key => choices.find(choice => choice.key === key.trim()))
  if (!choiceKeys || !chosen.every(choice => choice !== undefined)) return 'notAttempted'
  return verdictFor(sumOfMarks(chosen), maximum)
}
