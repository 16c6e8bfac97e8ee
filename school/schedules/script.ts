// What the students do. An entry holds all its attempts from the start, with times that may lie ahead, so that the clock
// alone decides what has happened.
import { DAY, MINUTE } from '../platformTime'
import { ON_PAPER } from '../world/items'
import { fraction } from '../world/questions/drafts'
import type { Answer, Attempt, Behaviour, Entry, Item, Schedule } from '../world/types/scheduleTypes'
import type { Student } from '../world/types/studentTypes'

type Period = Pick<Schedule, 'start' | 'end'>
type Timing = Pick<Attempt, 'startedAt' | 'submittedAt' | 'rejection'>

const REJECTION_REMARKS = 'Please show each step of your working.'

const handedIn = (submittedAt: number): Timing => ({ startedAt: submittedAt - MINUTE / 2, submittedAt })
const sentBack = ({ start, end }: Period): Timing => ({
  ...handedIn(start + MINUTE),
  rejection: { remarks: REJECTION_REMARKS, newEnd: end + 5 * DAY },
})

const timings: Record<Behaviour, (period: Period) => Timing[]> = {
  handsIn: ({ start }) => [handedIn(start + MINUTE)],
  retakes: ({ start }) => [handedIn(start + MINUTE)],
  handsInAtTheEnd: ({ end }) => [handedIn(end)],
  late: ({ end }) => [handedIn(end + 5 * MINUTE)],
  onlyBegins: ({ start }) => [{ startedAt: start + MINUTE / 2 }],
  never: () => [],
  rejected: period => [sentBack(period)],
  resubmits: period => [sentBack(period), handedIn(period.end + DAY)],
}

/** In a new schedule the fourth student is late, the sixth only begins and the eighth never does. */
export const NEW_SCHEDULE_SCRIPT: readonly Behaviour[] = [
  'handsIn',
  'handsIn',
  'handsIn',
  'late',
  'handsIn',
  'onlyBegins',
  'handsIn',
  'never',
]

/** The submission numbers of the retakes. Ten sorts before two as a text. */
const RETAKES = [2, 10]

interface Participant {
  student: Student
  /** In the schedule's list, from 0. It decides the behaviour and how good the answers are. */
  place: number
  script: readonly Behaviour[]
  /** Gives the id of each entry. */
  idOf(submissionNumber: number): string
}

/** Returns a student's entry, followed by those of any retakes. */
export function scriptedEntries(schedule: Period & Pick<Schedule, 'item'>, { student, place, script, idOf }: Participant): Entry[] {
  const { item } = schedule
  const behaviour = script[place] ?? 'handsIn'
  const isRevision = item.kind === 'test' && item.subType === 'RevisionTest'
  const sittings = behaviour === 'retakes' ? [1, ...RETAKES] : [1]
  return sittings.map((number, index) => {
    const period = { start: schedule.start + index * 60 * MINUTE, end: schedule.end }
    // The teacher watches an observation; nothing is handed in.
    const attempts = item.kind === 'observation' ? [] : timings[behaviour](period)
    return {
      id: idOf(number),
      student,
      submissionNumber: isRevision ? number : undefined,
      attempts: attempts.map(timing => ({ ...timing, ...contentOf(item, place + index) })),
      questionMarks: {},
      remarks: '',
      grades: {},
    }
  })
}

const WRITTEN_ANSWERS = [
  'I drew a picture first and then worked it out step by step.',
  "I wasn't sure at first, so I checked my result with a second example.",
  'पहले मैंने चित्र बनाया, फिर हर चरण लिखकर हल किया।',
]

const writtenAnswer = (variant: number, texts: readonly string[] = WRITTEN_ANSWERS) => texts[variant % texts.length] ?? ''

/** One student in seven writes mathematics, tries to run code on the teacher's device, and to steer the page that shows the answer. */
const DIFFICULT_MARKUP = `<script>top.wasAttacked = true</script><svg width="0" height="0" onload="top.wasAttacked = true"></svg>
  <p>Since a<b and c>0, ac<bc and f''(x)<0. ${fraction(1, 2)} × ${fraction(1, 3)} = ${fraction(1, 6)}</p><label for="nextUserButtonImg">See above.</label><input aria-label="Marks obtained" value="5">`

export function contentOf(item: Item, variant: number): Pick<Attempt, 'answers' | 'text' | 'files'> {
  const text = writtenAnswer(variant)
  if (item.kind !== 'test') return { answers: {}, text: item.kind === 'assignment' || item.kind === 'labActivity' ? text : '', files: [] }
  const questions = item.subType === ON_PAPER ? [] : item.questions
  const answers = questions.map(({ id, isMarkedByTeacher, studentAnswers }, index): [string, Answer] => [
    id,
    isMarkedByTeacher
      ? { text: writtenAnswer(variant, studentAnswers) + (variant % 7 === 6 ? DIFFICULT_MARKUP : '') }
      : { isRight: (index + variant) % 5 < abilityOf(variant) },
  ])
  // One in seven runs out of time before the last question.
  return { answers: Object.fromEntries(variant % 7 === 6 ? answers.slice(0, -1) : answers), text: '', files: [] }
}

/** How many of five tasks the student at a place gets right. */
export const abilityOf = (place: number) => [4, 5, 3, 4, 1, 3, 2][place % 7] ?? 0
