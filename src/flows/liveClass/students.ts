import { sql } from '../../base/sql/sql'
import { updateRecordToTable } from '../../database/access'

/** Stores that students left ("0") or rejoined ("1") the live class. In both cases the lesson must be launched on their devices again. */
export const updateStudentStatusToDatabase = (active: '0' | '1', studentIds: readonly string[]) =>
  updateRecordToTable('ClassSecStudents', sql`active = ${active}, ScheduleLaunchStatus = '0'`, sql`StudId in (${studentIds})`)

/** Marks these students as online, leaving the others unchanged. */
export const updateActiveStudentsToDatabase = (studentIds: readonly string[]) =>
  updateRecordToTable('ClassSecStudents', sql`active = '1'`, sql`StudId in (${studentIds})`)

/** Parses student ids from a socket message: an array, or a comma-separated and possibly quoted string. */
export const studentIdsIn = (value: unknown): string[] =>
  String(value ?? '')
    .split(',')
    .map(id => id.replace(/^[\s']+|[\s']+$/g, ''))
