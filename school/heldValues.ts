import type { School } from './handler'
import { schedulesOf } from './schedules/scheduleStore'

/**
 * Returns what the school holds about the visitor's schedules, their students and the teachers: every single value by its id and
 * path, such as `820203.remarks`.
 */
export function heldValues(school: School): Record<string, unknown> {
  const schedules = schedulesOf(school)
  const students = schedules.flatMap(({ entries }) => entries)
  const holders = [...schedules.map(schedule => ({ ...schedule, entries: undefined })), ...students, ...school.world.teachers]
  return Object.fromEntries(holders.flatMap(holder => valuesIn(holder, holder.id)))
}

const valuesIn = (value: unknown, path: string): [string, unknown][] =>
  value instanceof Object ? Object.entries(value).flatMap(([key, inner]) => valuesIn(inner, `${path}.${key}`)) : [[path, value]]
