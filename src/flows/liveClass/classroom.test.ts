/*
 * Hands messages to the classroom handlers directly and reads back from the student table who is
 * online and who has the lesson. Before each test, student 1 is online with the lesson, 2 is
 * offline with it, and o'3 is offline without it.
 */
import { beforeEach, expect, test } from 'vitest'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { selectRecords } from '../../database/access'
import { emptyDevice, fillTables, toasts } from '../../testing/device'
import { classroomHandlers } from './classroom'
import { studentIdsIn, updateActiveStudentsToDatabase } from './presence'

const { onConnectionStatusReceived, onDataError, onDataReceived } = classroomHandlers

beforeEach(async () => {
  await emptyDevice()
  await fillTables({
    ClassSecStudents: [
      { StudId: '1', active: '1', ScheduleLaunchStatus: '1' },
      { StudId: '2', active: '0', ScheduleLaunchStatus: '1' },
      { StudId: "o'3", active: '0', ScheduleLaunchStatus: '0' },
    ].map(row => ({ ...row, StudClassSecId: '7' })),
  })
})

/** Who is online, with "+" behind those who have the lesson. */
const students = async () =>
  (
    await selectRecords(sql`select StudId || iif(ScheduleLaunchStatus = '1', '+', '') as student from ClassSecStudents where active = '1'`)
  ).map(({ student }) => student)

// Coming back clears the lesson mark, even for student 1, who was online already: "1+" becomes
// "1". Ids may arrive padded, quoted or as an array, and an id that contains SQL matches no
// student, so the table stays as it was.
test.each([
  [{ action: 'disconnected', value: ' 1 ' }, []],
  [{ action: 'reconnected', value: '2' }, ['1+', '2']],
  [{ action: 'reconnected', value: "'1', 'o'3'" }, ['1', "o'3"]],
  [{ action: 'reconnected', value: "9') or ('1' = '1" }, ['1+']],
  [{ action: 'resourceDownloaded', value: ["o'3"] }, ['1+', "o'3+"]],
  [{ action: 'EyesOnTeacher' }, ['1+']],
])('after %j these are in class: %j', async (message, expected) => {
  await onDataReceived(message)
  expect(await students()).toEqual(expected)
})

// Student 1 is missing from the first answer and goes offline. Student 2 comes online but keeps
// the lesson mark, unlike after "reconnected". An empty answer takes everyone offline.
test.each([
  [
    [2, "o'3"],
    ['2+', "o'3"],
  ],
  [[], []],
])('the answer %j to who is online counts both ways', async (value, expected) => {
  store.set('ClassSectionId', '7')
  await updateActiveStudentsToDatabase(studentIdsIn(value))
  expect([await students(), studentIdsIn(value).length]).toEqual([expected, expected.length])
})

test('pages find the state of the connection, and teachers hear of its errors', async () => {
  onConnectionStatusReceived('Connecting')
  expect(store.get('socketConnectionStatus')).toBe('Connecting')
  onDataError('no answer')
  await expect.poll(toasts).toEqual(['Survey Submission Error - no answer'])
})
