// Which students are online, and whose devices have the lesson.
import { type Sql, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ExecArrOfQrys, updateRecordToTable } from '../../database/access'
import { SendSocketMessage } from '../../plugin/socket'
import { toastedFailure } from '../../plugin/toast'
import { announce } from './classEvents'
import { activeUsersMessage } from './classMessages'
import { askClassroom } from './classroomAnswers'
import { STUDENTS_NOT_REACHED } from './classSending'

export const getActiveStudentsFromSocketServer = async () =>
  studentIdsIn(await askClassroom('activeUsers', () => SendSocketMessage(activeUsersMessage())))

/** Returns the ids of the section's students who are online. Shows a toast and rejects if the classroom does not answer. */
export const whoIsOnline = () =>
  getActiveStudentsFromSocketServer().catch(() => {
    throw toastedFailure(STUDENTS_NOT_REACHED)
  })

/** Stores that these students of the shown section are online and the others are not. */
export async function updateActiveStudentsToDatabase(onlineIds: readonly string[]): Promise<void> {
  const isOnline = sql`StudId in (${onlineIds})`
  const inSection = sql`StudClassSecId = ${store.get('ClassSectionId')}`
  await ExecArrOfQrys([
    sql`update ClassSecStudents set active = iif(${isOnline}, '1', '0'), ScheduleLaunchStatus = iif(${isOnline}, ScheduleLaunchStatus, '0')
      where ${inSection}`,
    ...duringQuiz(
      sql`update StudentAttendance set active = iif(${isOnline}, '1', '0'), Presence = iif(${isOnline}, '1', Presence) where ${inSection}`,
    ),
  ])
  announce({ kind: 'presence' })
}

/** Stores that students left ("0") or rejoined ("1") the live class. In both cases the lesson must be launched on their devices again. */
export async function updateStudentStatusToDatabase(active: '0' | '1', studentIds: readonly string[]): Promise<void> {
  await ExecArrOfQrys([
    sql`update ClassSecStudents set active = ${active}, ScheduleLaunchStatus = '0' where StudId in (${studentIds})`,
    ...duringQuiz(sql`update StudentAttendance set active = ${active}, Presence = '1' where StudId in (${studentIds})`),
  ])
  announce(active === '1' ? { kind: 'presence', joined: studentIds } : { kind: 'presence', left: studentIds })
}

const duringQuiz = (statement: Sql) => (store.get('isInClassQuizOnProgress') === 'YES' ? [statement] : [])

export async function storeLessonReceived(studentIds: readonly string[]): Promise<void> {
  await updateRecordToTable('ClassSecStudents', sql`active = '1', ScheduleLaunchStatus = '1'`, sql`StudId in (${studentIds})`)
  announce({ kind: 'lessonReceived', studentIds })
}

/** Parses student ids from a socket message: an array, or a comma-separated and possibly quoted string. */
export const studentIdsIn = (value: unknown): string[] =>
  String(value ?? '')
    .split(',')
    .map(id => id.replace(/^[\s']+|[\s']+$/g, ''))
    .filter(Boolean)
