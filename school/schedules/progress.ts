// Everything that follows from a schedule and the time: states, totals, results and counts.
import { sum } from '../numbers'
import { ON_PAPER } from '../world/items'
import type { Answer, Attempt, Entry, Item, Schedule, ScoredQuestion } from '../world/types/scheduleTypes'

const PASS_SHARE = 0.35

/** Returns the attempts that have begun, as they stand at that time. */
export const attemptsSoFar = ({ attempts }: Entry, now: number): Attempt[] =>
  attempts
    .filter(({ startedAt }) => startedAt <= now)
    .map(attempt => ((attempt.submittedAt ?? now) <= now ? attempt : { ...attempt, submittedAt: undefined, rejection: undefined }))

/** Returns the attempt that was last handed in. */
export const submissionOf = (entry: Entry, now: number) =>
  attemptsSoFar(entry, now).findLast(({ submittedAt }) => submittedAt !== undefined)

/** Returns the new end that the last rejection gave the student. */
export const extendedEndOf = (entry: Entry, now: number) =>
  attemptsSoFar(entry, now).findLast(({ rejection }) => rejection)?.rejection?.newEnd

export type EntryState = 'notBegun' | 'begun' | 'unmarked' | 'rejected' | 'done'

export function stateOf(item: Item, entry: Entry, now: number): EntryState {
  const submission = submissionOf(entry, now)
  if (submission?.rejection) return 'rejected'
  if (entry.marks !== undefined) return 'done'
  if (submission) return awaitsMarks(item, entry, submission) ? 'unmarked' : 'done'
  return attemptsSoFar(entry, now).length ? 'begun' : 'notBegun'
}

function awaitsMarks(item: Item, { questionMarks }: Entry, { answers }: Attempt): boolean {
  if (item.kind !== 'test') return 'maximum' in item
  // The school has no answers of a test on paper, so all its questions wait.
  const isAnswered = (id: string) => item.subType === ON_PAPER || id in answers
  return item.questions.some(({ id, isMarkedByTeacher }) => isMarkedByTeacher && isAnswered(id) && !(id in questionMarks))
}

export function maximumOf(item: Item): number {
  if (item.kind === 'test') return sum(item.questions.map(({ maximum }) => maximum))
  return 'maximum' in item ? item.maximum : 0
}

/** Returns the student's total; what the teacher has yet to mark counts 0. */
export function totalOf(item: Item, entry: Entry, now: number): number {
  if (entry.marks !== undefined || item.kind !== 'test') return entry.marks ?? 0
  const submission = submissionOf(entry, now)
  return sum(item.questions.map(question => marksFor(question, entry, submission)))
}

export function marksFor({ id, maximum }: Pick<ScoredQuestion, 'id' | 'maximum'>, { questionMarks }: Entry, submission?: Attempt): number {
  const answer = submission?.answers[id]
  return questionMarks[id] ?? maximum * earnedShare(answer)
}

function earnedShare(answer: Answer | undefined): number {
  if (!answer || 'text' in answer) return 0
  return answer.isRight ? 1 : (answer.rightShare ?? 0)
}

/** Until it is marked, a test has the result "NA", and other work that is handed in has "F". */
export function resultOf(item: Item, entry: Entry, now: number): 'P' | 'F' | 'NA' {
  const state = stateOf(item, entry, now)
  if (state !== 'done' && (state !== 'unmarked' || item.kind === 'test')) return 'NA'
  return hasPassed(item, entry, now) ? 'P' : 'F'
}

/** Whether the marks so far are enough. */
export const hasPassed = (item: Item, entry: Entry, now: number) => totalOf(item, entry, now) >= maximumOf(item) * PASS_SHARE

export const hasHandedIn = (item: Item, entry: Entry, now: number) => !['notBegun', 'begun'].includes(stateOf(item, entry, now))

/** Counts students, not entries: retakes count once. */
export const studentCount = (entries: readonly Entry[]) => new Set(entries.map(({ student }) => student.id)).size

/** A schedule is pending until its end, extended ones included, has passed and all work that was handed in is marked. */
export const isPending = ({ item, end, entries }: Schedule, now: number) =>
  now <= end || entries.some(entry => stateOf(item, entry, now) === 'unmarked' || mayResubmit(item, entry, now))

const mayResubmit = (item: Item, entry: Entry, now: number) =>
  stateOf(item, entry, now) === 'rejected' && now <= (extendedEndOf(entry, now) ?? 0)
