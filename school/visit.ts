import { refusedEntriesFor, visitorOf, worldFor } from './faults'
import type { School } from './handler'
import type { Memory } from './memory'
import { visitorRecord } from './records'
import { timeFor } from './visitorClock'
import type { Teacher } from './world/types/teacherTypes'
import type { World } from './world/world'

const teacherChanges = visitorRecord('teacherChanges', () => new Map<string, Partial<Teacher>>())

/** Returns the school for the sender of a request, with that visitor's changes and account faults. */
export function schoolFor(request: Request, { world, memory, log }: Pick<School, 'world' | 'log'> & { memory: Memory }): School {
  const visitor = visitorOf(request)
  const records = memory.records.get(visitor) ?? new Map()
  memory.records.set(visitor, records)
  const changes = teacherChanges({ records, world })
  const changed: World = { ...world, teachers: world.teachers.map(teacher => ({ ...teacher, ...changes.get(teacher.id) })) }
  return {
    world: worldFor(request, memory.faults, changed),
    records,
    zips: memory.zips,
    now: timeFor(request, memory),
    refusedEntries: refusedEntriesFor(request, memory.faults),
    changeTeacher: (id, change) => void changes.set(id, { ...changes.get(id), ...change }),
    log,
  }
}
