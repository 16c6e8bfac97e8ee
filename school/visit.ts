import { refusedEntriesFor, worldFor } from './faults'
import type { School } from './handler'
import type { Memory } from './memory'
import { type Records, visitorRecord } from './records'
import { timeFor } from './visitorClock'
import { visitorOf } from './visitors'
import type { Teacher } from './world/types/teacherTypes'
import type { World } from './world/world'

/** How many visitors the school remembers. One takes up to 1 MB, and 7 MB with the large world. */
const MAX_VISITORS = 500

const teacherChanges = visitorRecord('teacherChanges', () => new Map<string, Partial<Teacher>>())

/** The school as it is for a visitor: the world of the start, with the posted changes. */
const currentWorld = visitorRecord('currentWorld', world => ({ world, changedAt: '' }))

/** Returns the school for the sender of a request, with that visitor's changes and account faults. */
export function schoolFor(request: Request, { world, memory, log }: Pick<School, 'world' | 'log'> & { memory: Memory }): School {
  const records = recordsOf(visitorOf(request), memory)
  const changes = teacherChanges({ records, world })
  const current = currentWorld({ records, world })
  const teachers = current.world.teachers.map(teacher => ({ ...teacher, ...changes.get(teacher.id) }))
  const changed: World = { ...current.world, teachers }
  return {
    world: worldFor(request, memory.faults, changed),
    records,
    zips: memory.zips,
    now: timeFor(request, memory),
    changedAt: current.changedAt,
    refusedEntries: refusedEntriesFor(request, memory.faults),
    changeTeacher: (id, change) => void changes.set(id, { ...changes.get(id), ...change }),
    changeWorld(change) {
      current.world = change(current.world)
      current.changedAt = new Date().toISOString()
    },
    log,
  }
}

/** Returns what a visitor has changed. When there are too many visitors, the one who has been away longest is forgotten. */
function recordsOf(visitor: string, { records, faults, clockLeads }: Memory): Records {
  const own = records.get(visitor) ?? new Map()
  // Moves the visitor to the end, so that the map is in the order of the latest visits.
  records.delete(visitor)
  records.set(visitor, own)
  const [longestAway = ''] = records.keys()
  if (records.size > MAX_VISITORS) for (const states of [records, faults, clockLeads]) states.delete(longestAway)
  return own
}
