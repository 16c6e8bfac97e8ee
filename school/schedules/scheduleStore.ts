// One visitor's schedules: the world's seeds, with that visitor's changes.
import type { School } from '../handler'
import { visitorRecord } from '../records'
import type { Behaviour, Entry, Schedule } from '../world/types/scheduleTypes'
import type { Student } from '../world/types/studentTypes'
import { NEW_SCHEDULE_SCRIPT, scriptedEntries } from './script'
import { seededSchedule } from './seeding'

// Seeded by the real time, so that moving the visitor's clock on moves past the seeds.
const stored = visitorRecord('schedules', world => new Map(world.scheduleSeeds.map(seed => [seed.id, seededSchedule(seed, Date.now())])))

export const schedulesOf = (school: School): Schedule[] => [...stored(school).values()]

/** Adds a schedule, or replaces the one with its id. */
export function saveSchedule(school: School, schedule: Schedule): Schedule {
  stored(school).set(schedule.id, schedule)
  return schedule
}

const withdrawnIds = visitorRecord('withdrawnSchedules', () => new Set<string>())

export function withdrawSchedule(school: School, { id }: Schedule): void {
  stored(school).delete(id)
  withdrawnIds(school).add(id)
}

export const isWithdrawn = (school: School, scheduleId: string) => withdrawnIds(school).has(scheduleId)

/** Makes a schedule whose students follow the script. */
export const addSchedule = (
  school: School,
  about: Omit<Schedule, 'id' | 'assignedOn' | 'entries'>,
  students: readonly Student[],
  script?: readonly Behaviour[],
) => setStudents(school, { ...about, id: newId(), assignedOn: school.now, entries: [] }, students, script)

/** Gives a schedule exactly these students, each once. Those who stay keep their entries. */
export function setStudents(school: School, schedule: Schedule, students: readonly Student[], script = NEW_SCHEDULE_SCRIPT): Schedule {
  const distinct = [...new Map(students.map(student => [student.id, student])).values()]
  const entries = distinct.flatMap((student, place) => {
    const kept = schedule.entries.filter(entry => entry.student.id === student.id)
    return kept.length ? kept : scriptedEntries(schedule, { student, place, script, idOf: newId })
  })
  return saveSchedule(school, { ...schedule, entries })
}

export interface FoundEntry {
  schedule: Schedule
  entry: Entry
}

export function findEntry(school: School, scheduleUserId: string): FoundEntry | undefined {
  for (const schedule of stored(school).values()) {
    const entry = schedule.entries.find(({ id }) => id === scheduleUserId)
    if (entry) return { schedule, entry }
  }
  return undefined
}

/** Changes an entry that `findEntry` has just returned, and returns it as it is now. */
export function changeEntry(school: School, { schedule, entry }: FoundEntry, change: Partial<Entry>): Entry {
  const changed = { ...entry, ...change }
  saveSchedule(school, { ...schedule, entries: schedule.entries.map(each => (each === entry ? changed : each)) })
  return changed
}

let lastId = 0

/** Ids follow the real time, so that a restarted school never gives one that a device still holds. */
function newId(): string {
  lastId = Math.max(lastId + 1, Date.now())
  return String(lastId)
}
