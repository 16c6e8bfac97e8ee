import { sql } from '../../base/sql/sql'
import { updateRecordToTable } from '../../database/access'

/** Notes that students left the live class ("0") or came back ("1"). Either way their devices need the lesson anew. */
export const updateStudentStatusToDatabase = (active: '0' | '1', studentIds: readonly string[]) =>
  updateRecordToTable('ClassSecStudents', sql`active = ${active}, ScheduleLaunchStatus = '0'`, sql`StudId in (${studentIds})`)

/** Notes who is in the live class. Nothing is known of the others. */
export const updateActiveStudentsToDatabase = (studentIds: readonly string[]) =>
  updateRecordToTable('ClassSecStudents', sql`active = '1'`, sql`StudId in (${studentIds})`)

/** The classroom names students in a list, or in a text that may hold several, with commas and apostrophes. */
export const studentIdsIn = (value: unknown): string[] =>
  String(value ?? '')
    .split(',')
    .map(id => id.replace(/^[\s']+|[\s']+$/g, ''))
