/*
 * Turns a seed, whose times are counts of days, into a schedule with real times and with entries
 * from the script. The entries are made unmarked; those of the first `markedCount` students then
 * pass through `marked`, which reads their state at the same `now`.
 */
import { DAY, MINUTE } from '../platformTime'
import { gradesAt } from '../world/rubrics'
import type { Entry, Item, Schedule, ScheduleSeed } from '../world/types/scheduleTypes'
import { stateOf } from './progress'
import { abilityOf, scriptedEntries } from './script'

const PERIOD = 15 * MINUTE
const REMARKS = ['Neat and complete.', "Well reasoned. That's the way!", '']

/** Dates a seed relative to a time. Schedule 8202 gets the entries 820201, 820202 …; a retake appends its submission number. */
export function seededSchedule(seed: ScheduleSeed, now: number): Schedule {
  const { startsInDays, lastsDays, publishedAfterDays, students, script, markedCount, ...about } = seed
  const start = Math.floor(now / PERIOD) * PERIOD + startsInDays * DAY
  // The earlier of the two times counts, so `assignedOn` never lies ahead, even if the schedule
  // starts in some days.
  const schedule = { ...about, start, end: start + lastsDays * DAY, assignedOn: Math.min(start, now) - DAY }
  const entries = students.flatMap((student, place) => {
    const id = about.id + String(place + 1).padStart(2, '0')
    // The first student of 8106 gets 810601, with the retakes 81060102 and 81060110.
    const idOf = (number: number) => (number === 1 ? id : id + String(number).padStart(2, '0'))
    const own = scriptedEntries(schedule, { student, place, script, idOf })
    return place < markedCount ? own.map(entry => marked(about.item, entry, place, now)) : own
  })
  return { ...schedule, entries, publishedOn: publishedAfterDays && start + publishedAfterDays * DAY }
}

/** Returns the entry with the teacher's marks and remarks, if there is anything to mark. */
function marked(item: Item, entry: Entry, place: number, now: number): Entry {
  // In an observation nothing is handed in, so it is marked without asking for its state.
  if (item.kind !== 'observation' && stateOf(item, entry, now) !== 'unmarked') return entry
  const remarks = REMARKS[place % REMARKS.length] ?? ''
  // Rounds to half marks: for a maximum of 3 at place 0, with ability 4, 2 × 3 × 4 / 5 is 4.8,
  // rounded to 5, which gives 2.5.
  const earned = (maximum: number) => Math.round((2 * maximum * abilityOf(place)) / 5) / 2
  if ('maximum' in item) return { ...entry, remarks, marks: earned(item.maximum), grades: gradesAt(item, 5 - abilityOf(place)) }
  const questions = item.kind === 'test' ? item.questions.filter(({ isMarkedByTeacher }) => isMarkedByTeacher) : []
  return { ...entry, remarks, questionMarks: Object.fromEntries(questions.map(({ id, maximum }) => [id, earned(maximum)])) }
}
