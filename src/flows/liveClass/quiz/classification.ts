// Sorts the students of a quiz by how they answered one question.
import * as types from '../../../base/codes/questionTypes'
import { marksIn, SEPARATOR, sumOf, sumOfMarks } from '../../../ui/questions/kind'
import { acceptedTexts } from '../../../ui/questions/kinds/blanks'
import type { Choice } from '../../../ui/questions/question'
import type { QuestionResult, Verdict } from '../../../ui/quiz/questionReport'

export interface JudgedQuestion {
  type: number
  maxChoices: number
  choices: readonly Pick<Choice, 'key' | 'text' | 'marks'>[]
  /** The maximum of a question without choices. */
  essayMark?: string
}

export interface GivenAnswer {
  marks: string
  responseText: string
  /** The chosen keys, joined by "/". */
  choiceKeys: string
}

/** Students without an answer are absent. Those whose answer needs a maximum that is unknown are only counted, as `unjudged`. */
export function classifyStudents(
  question: JudgedQuestion,
  students: readonly { name: string; answer?: GivenAnswer }[],
): QuestionResult & { unjudged: number } {
  const verdicts = students.map(({ answer }) => (answer ? verdictOf(question, answer) : 'absent'))
  const namesOf = (verdict: (typeof verdicts)[number]) => students.filter((_, index) => verdicts[index] === verdict).map(({ name }) => name)
  return {
    names: { correct: namesOf('correct'), partial: namesOf('partial'), wrong: namesOf('wrong'), notAttempted: namesOf('notAttempted') },
    students: students.length,
    absent: namesOf('absent').length,
    unjudged: namesOf('unjudged').length,
  }
}

function verdictOf(question: JudgedQuestion, answer: GivenAnswer): Verdict | 'unjudged' {
  if (answer.marks === '') return 'notAttempted'
  if (question.type === types.FILL_IN_THE_BLANKS_QUESTION) return calculateFIBAnsStatus(question, answer.responseText)
  if (question.type === types.MULTIPLE_RESPONSE_QUESTION) return calculateMRQAnsStatus(question, answer.choiceKeys)
  const marks = marksIn(answer.marks)
  if (marks <= 0) return answer.responseText || answer.choiceKeys ? 'wrong' : 'notAttempted'
  const maximum = getQueMaxMarks(question)
  if (maximum === undefined) return 'unjudged'
  return marks >= maximum ? 'correct' : 'partial'
}

const comparable = (text: string) => text.trim().toLowerCase()

/** Judges the typed texts against all blanks of the key. The stored marks play no part. */
function calculateFIBAnsStatus({ choices: [key] }: JudgedQuestion, responseText: string): Verdict {
  if (!key || !responseText) return 'notAttempted'
  const typed = responseText.split(SEPARATOR).map(comparable)
  const blanks = acceptedTexts(key.text).map(accepted => accepted.map(comparable).filter(Boolean))
  const right = blanks.filter((accepted, position) => accepted.includes(typed[position] ?? '')).length
  if (right === blanks.length) return 'correct'
  return right ? 'partial' : 'wrong'
}

/** Judges by the marks of the chosen options. Negative marks and the stored marks play no part. */
function calculateMRQAnsStatus(question: JudgedQuestion, choiceKeys: string): Verdict | 'unjudged' {
  const maximum = getQueMaxMarks(question)
  if (maximum === undefined) return 'unjudged'
  const chosen = choiceKeys.split('/').map(key => question.choices.find(choice => choice.key === key.trim()))
  if (!choiceKeys || !chosen.every(choice => choice !== undefined)) return 'notAttempted'
  const marks = sumOfMarks(chosen)
  if (marks === maximum) return 'correct'
  return marks > 0 ? 'partial' : 'wrong'
}

function getQueMaxMarks({ type, maxChoices, choices, essayMark }: JudgedQuestion): number | undefined {
  const marks = choices.map(choice => marksIn(choice.marks))
  if (!marks.length) return essayMark ? marksIn(essayMark) : undefined
  if (type === types.MULTIPLE_CHOICE_QUESTION || type === types.TRUE_FALSE_QUESTION) return Math.max(0, ...marks)
  if (type === types.MULTIPLE_RESPONSE_QUESTION) return sumOf(marks.toSorted((a, b) => b - a).slice(0, maxChoices))
  return marks[0]
}
