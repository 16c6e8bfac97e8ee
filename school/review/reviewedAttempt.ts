/*
 * Joins a schedule entry to its full test through the asset id, and gives undefined if any step
 * fails.
 */
import type { School } from '../handler'
import { type FoundEntry, findEntry } from '../schedules/scheduleStore'
import { scheduledTests } from '../world/scheduledTests'
import { testsOf } from '../world/testCatalogue'
import type { Test } from '../world/types/testTypes'

/** Finds a student's entry in the schedule of a test, with that test. */
export function findAttempt(school: School, scheduleUserId: string, studentId: string): (FoundEntry & { test: Test }) | undefined {
  const found = findEntry(school, scheduleUserId)
  // Also covers an unknown entry, whose kind is then undefined.
  if (found?.schedule.item.kind !== 'test' || found.entry.student.id !== studentId) return undefined
  // The scheduled tests are searched first, so they win over a catalogue test with the same id.
  const test = [...Object.values(scheduledTests), ...testsOf(school.world)].find(({ id }) => id === found.schedule.item.assetId)
  return test && { ...found, test }
}
