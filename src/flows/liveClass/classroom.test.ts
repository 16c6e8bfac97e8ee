import { beforeEach, expect, test } from 'vitest'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { selectRecords } from '../../database/access'
import { emptyDevice, fillTables, toasts } from '../../testing/device'
import { classroomHandlers } from './classroom'

const { onConnectionStatusReceived, onDataError, onDataReceived, onDataSent } = classroomHandlers

beforeEach(async () => {
  await emptyDevice()
  await fillTables({
    ClassSecStudents: [
      { StudId: '1', active: '1', ScheduleLaunchStatus: '1' },
      { StudId: '2', active: '0', ScheduleLaunchStatus: '1' },
      { StudId: "o'3", active: '0', ScheduleLaunchStatus: '0' },
    ],
  })
})

/** Who is online, with "+" behind those who have the lesson. */
const students = async () =>
  (
    await selectRecords(sql`select StudId || iif(ScheduleLaunchStatus = '1', '+', '') as student from ClassSecStudents where active = '1'`)
  ).map(({ student }) => student)

test.each([
  [{ action: 'disconnected', value: ' 1 ' }, []],
  [{ action: 'reconnected', value: '2' }, ['1+', '2']],
  [{ action: 'reconnected', value: "'1', 'o'3'" }, ['1', "o'3"]],
  [{ action: 'reconnected', value: "9') or ('1' = '1" }, ['1+']],
  [{ action: 'EyesOnTeacher' }, ['1+']],
])('after %j these are in class: %j', async (message, expected) => {
  await onDataReceived(message)
  expect(await students()).toEqual(expected)
})

test.each([
  ['ForStudScheduleLanuch', [2, "o'3"], ['1+', '2+', "o'3"]],
  ['ForStudScheduleLanuch', [], ['1+']],
  ['true', ['2'], ['1+']],
])('the answer who is online counts when a lesson starts: %s %j', async (step, value, expected) => {
  store.set('CheckOnlineUsers', step)
  await onDataSent({ action: 'activeUsers', value })
  expect(await students()).toEqual(expected)
})

test('pages find the state of the connection, and teachers hear of its errors', async () => {
  onConnectionStatusReceived('Connecting')
  expect(store.get('socketConnectionStatus')).toBe('Connecting')
  onDataError('no answer')
  await expect.poll(toasts).toEqual(['Survey Submission Error - no answer'])
})
