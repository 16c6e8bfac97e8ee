import type { Change } from '../changes'
import { MINUTE } from '../platformTime'
import { Refusal } from '../Refusal'
import { changeEntry, findEntry } from '../schedules/scheduleStore'
import { scriptedEntries } from '../schedules/script'

/** A student hands in work now, once more if need be. */
const handIn: Change = (school, { scheduleUserId }) => {
  const found = findEntry(school, String(scheduleUserId))
  if (!found) throw new Refusal('No student has this scheduleUserId')
  const { schedule, entry } = found
  const place = schedule.entries.indexOf(entry)
  const [{ attempts } = entry] = scriptedEntries(schedule, { student: entry.student, place, script: [], idOf: () => entry.id })
  const timing = { startedAt: school.now - MINUTE, submittedAt: school.now }
  changeEntry(school, found, { attempts: [...entry.attempts, ...attempts.map(attempt => ({ ...attempt, ...timing }))] })
}

export default handIn
