import { sql } from '../../base/sql'
import { selectRecords } from '../../database/access'

/** Notes that students left the live class ("0") or came back ("1"). Either way their devices need the lesson anew. */
export async function updateStudentStatusToDatabase(active: '0' | '1', studentIds: readonly string[]): Promise<void> {
  await selectRecords(sql`update ClassSecStudents set active = ${active}, ScheduleLaunchStatus = '0' where StudId in (${studentIds})`)
}

/** Notes who is in the live class. Nothing is known of the others. */
export async function updateActiveStudentsToDatabase(studentIds: readonly string[]): Promise<void> {
  await selectRecords(sql`update ClassSecStudents set active = '1' where StudId in (${studentIds})`)
}

/** The classroom names students in a list, or in a text that may hold several, with commas and apostrophes. */
export const studentIdsIn = (value: unknown): string[] =>
  String(value ?? '')
    .split(',')
    .map(id => id.replace(/^[\s']+|[\s']+$/g, ''))
