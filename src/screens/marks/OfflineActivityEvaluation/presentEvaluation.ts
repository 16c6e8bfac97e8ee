// What the school has by now of a student's evaluation, for a save that sends it back together with the teacher's input.
import { isRecent } from '../../../base/time/isRecent'
import type { ZipStep } from '../../../webservice/zip'
import { type Input, type ObservedStudent, presentMarks } from './OfflineActivityEvaluation.data'
import { presentRubrics } from './rubricRequests'

/** Limits the age of what is sent back, since a colleague may have changed it meanwhile. */
const EARLY_LIFE_MS = 10_000

let early: { input: Input; askedAt: number; present: ReturnType<typeof ask> } | undefined

/** Asks while the teacher answers whether to save this input, so that the next student comes sooner. */
export function askEarly(student: ObservedStudent, input: Input): void {
  early = { input, askedAt: Date.now(), present: ask(student, input, { isInBackground: true }) }
}

/** Returns what was asked for early for this very input. Otherwise, or if that has failed, asks now. */
export function presentEvaluation(student: ObservedStudent, input: Input): ReturnType<typeof ask> {
  const isAsked = early?.input === input && isRecent(early.askedAt, EARLY_LIFE_MS)
  const asked = isAsked ? early?.present : undefined
  early = undefined
  return asked?.catch(() => ask(student, input)) ?? ask(student, input)
}

/** Asks only for what the input lacks, and at once, because the teacher has to wait for every request. Stores nothing. */
async function ask(student: ObservedStudent, { score, remarks, levels }: Input, step?: ZipStep) {
  const areMarksTyped = score !== undefined && remarks !== undefined
  const [marks, rubrics] = await Promise.all([
    areMarksTyped ? student.saved : presentMarks(student, step),
    levels ? presentRubrics(step) : undefined,
  ])
  return { marks, rubrics }
}
