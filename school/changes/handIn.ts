/*
 * Appends attempts to a student's entry, with content taken from the scripted entries and times
 * set relative to the school's clock. Earlier attempts stay in front of the new ones.
 */
import type { Change } from '../changes'
import { MINUTE } from '../platformTime'
import { Refusal } from '../Refusal'
import { changeEntry, findEntry } from '../schedules/scheduleStore'
import { scriptedEntries } from '../schedules/script'

/** A student hands in work now, or `minutesAgo`, once more if need be. */
const handIn: Change = (school, { scheduleUserId, minutesAgo = 0 }) => {
  const found = findEntry(school, String(scheduleUserId))
  if (!found) throw new Refusal('No student has this scheduleUserId')
  const { schedule, entry } = found
  const place = schedule.entries.indexOf(entry)
  // Should no scripted entry come back, the default is the student's own entry, whose attempts are
  // then repeated.
  const [{ attempts } = entry] = scriptedEntries(schedule, { student: entry.student, place, script: [], idOf: () => entry.id })
  // With `minutesAgo` 5, the work starts six minutes before now and is submitted five minutes
  // before.
  const submittedAt = school.now - Number(minutesAgo) * MINUTE
  const timing = { startedAt: submittedAt - MINUTE, submittedAt }
  changeEntry(school, found, { attempts: [...entry.attempts, ...attempts.map(attempt => ({ ...attempt, ...timing }))] })
}

export default handIn
