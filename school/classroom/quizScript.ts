// What the students do in a quiz. They write it into the quiz's schedule, so that reports and reviews agree with their messages.
import type { School } from '../handler'
import { markedPartsOf } from '../questions/choices'
import { visitorRecord } from '../records'
import { changeEntry, type FoundEntry, findEntry } from '../schedules/scheduleStore'
import { contentOf } from '../schedules/script'
import { testsOf } from '../world/testCatalogue'
import type { Attempt } from '../world/types/scheduleTypes'
import type { Question } from '../world/types/testQuestionTypes'
import type { Message } from './messages'
import type { StudentDevice } from './studentDevices'

/** Places in the section's list, from 0. Both students get through half of the questions; all others hand in at once. */
const HANDS_IN_AT_THE_END = 5
const NEVER_HANDS_IN = 7

/** The entry of the quiz that each student has open, by student id. */
const openQuizzes = visitorRecord('openQuizzes', () => new Map<string, string>())

/** A student's device answers the launched quiz, and reports each question. */
export function takeQuiz({ id }: StudentDevice, { businessIdentifier, value }: Message, school: School): Message[] {
  const found = findEntry(school, Object(value)[id])
  return found ? work(school, found).map(message => ({ ...message, businessIdentifier })) : []
}

/** A student's device closes the quiz that is still open. */
export function leaveQuiz({ id }: StudentDevice, { businessIdentifier }: Message, school: School): Message[] {
  const found = findEntry(school, openQuizzes(school).get(id) ?? '')
  return found ? stop(school, found).map(message => ({ ...message, businessIdentifier })) : []
}

const placeOf = ({ schedule, entry }: FoundEntry) => schedule.entries.indexOf(entry)

function work(school: School, found: FoundEntry): Message[] {
  const { schedule, entry } = found
  const place = placeOf(found)
  const isSlow = place === HANDS_IN_AT_THE_END || place === NEVER_HANDS_IN
  const questions = testsOf(school.world).find(({ id }) => id === schedule.item.assetId)?.questions ?? []
  const reached = isSlow ? questions.slice(0, Math.ceil(questions.length / 2)) : questions
  const content = contentOf(schedule.item, place)
  const attempt = { ...content, answers: answersTo(reached, content.answers, place), startedAt: school.now }
  const reports = reached.map(({ id }) => ({ action: 'questionResponseSubmitted', value: [entry.id, id, Number(id in attempt.answers)] }))
  if (!isSlow) return [...reports, handIn(school, found, attempt)]
  changeEntry(school, found, { attempts: [attempt] })
  openQuizzes(school).set(entry.student.id, entry.id)
  return reports
}

function stop(school: School, found: FoundEntry): Message[] {
  const [attempt] = found.entry.attempts
  openQuizzes(school).delete(found.entry.student.id)
  return attempt && placeOf(found) === HANDS_IN_AT_THE_END ? [handIn(school, found, attempt)] : []
}

function handIn(school: School, found: FoundEntry, attempt: Attempt): Message {
  changeEntry(school, found, { attempts: [{ ...attempt, submittedAt: school.now }] })
  return { action: 'classQuizSubmitted', value: [found.entry.id, '', '1'] }
}

/** Keeps the answers to these questions. Every second student gets half of the parts right where others get none. */
function answersTo(questions: readonly Question[], answers: Attempt['answers'], place: number): Attempt['answers'] {
  const given = questions.flatMap(question => {
    const answer = answers[question.id]
    if (!answer) return []
    const parts = markedPartsOf(question)
    const isPartlyRight = 'isRight' in answer && !answer.isRight && place % 2 === 0
    return [[question.id, isPartlyRight ? { ...answer, rightShare: Math.floor(parts / 2) / parts } : answer]]
  })
  return Object.fromEntries(given)
}
