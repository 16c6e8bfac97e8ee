/*
 * Drives the classroom connection through the plugin's functions, against a test school that can
 * be told to fail, and checks what reaches the page and what goes out on the WebSocket. Each test
 * starts with no started classes, no faults and a new page that collects events in reports. The
 * tests bind a class, connect, cut the line, lose messages or shift the clock. Many of them follow
 * endings, which stay owed until the classroom confirms them or they are no longer due.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { startedClass } from '../../base/liveClass/startedClasses'
import { store } from '../../base/store/store'
import { formatDate } from '../../base/time/dates'
import {
  BindUniqIdToSocket,
  dynamicSocketConnection,
  GetSocketServerConnectionStatus,
  SendEnding,
  SendSocketMessage,
} from '../../plugin/socket'
import { getLiveClassIdentity } from '../../plugin/storedValues'
import { setSchoolFaults, startTestDevice } from '../../testing/device'
import { loseMessages } from '../../testing/loseMessages'
import { listeningPage } from '../../testing/teacher'
import { serverTimeNow, setServerTime } from '../network/clock'
import { leaveClassroom, signOutOfClassroom } from './classroom'
import { owedEndings, recordStart } from './endings'

const period = { lessonPlanAssetId: '1701', scheduleDetailId: '88' }
const accepted = ['onDataSent', { action: 'RegistrationStatus', value: 'Accepted' }]

let reports: ReturnType<typeof listeningPage>

beforeEach(async () => {
  startTestDevice()
  store.remove('startedClasses')
  await setSchoolFaults([])
  reports = listeningPage()
})
// The connection and the registration are module state and would carry over into the next test.
afterEach(leaveClassroom)

const states = () => reports.filter(([name]) => name === 'onConnectionStatusReceived').map(([, state]) => state)
const registrations = () => reports.filter(([, message]) => Object(message).action === 'RegistrationStatus')
const setStudents = (...ids: string[]) => fetch('/school/classroom', { method: 'POST', body: JSON.stringify(ids) })
const isConnected = () => expect.poll(GetSocketServerConnectionStatus).toBe('Connected')

test('a reconnection keeps the client id and does not restart the class', async () => {
  await BindUniqIdToSocket('VII-A', '501')
  await dynamicSocketConnection('demo.school')
  const { clientId } = await getLiveClassIdentity()
  expect(clientId).not.toBe('')
  // Only a registration with a schedule makes the page await the reply, so this one is reported.
  await BindUniqIdToSocket('VII-A', '501', period)
  await expect.poll(() => reports).toContainEqual(accepted)

  await setSchoolFaults([{ fault: 'offline', operation: 'classroom', once: true }])
  await expect.poll(GetSocketServerConnectionStatus).toBe('Disconnected')
  await isConnected()
  await SendSocketMessage({ action: 'Status' })
  await expect.poll(() => reports).toContainEqual(['onDataSent', { action: 'Status' }])

  expect(states()).toEqual(['Connecting', 'Connected', 'Disconnected', 'Connecting', 'Connected'])
  // The teacher registers again after the reconnect, but isRegistrationAwaited is false by then,
  // so the second reply is dropped.
  expect(registrations()).toEqual([accepted])
  expect(await getLiveClassIdentity()).toMatchObject({ clientId })
})

test('on iOS, the first registration names the client that the classroom has just admitted', async () => {
  startTestDevice({ platform: 'ios' })
  const send = vi.spyOn(WebSocket.prototype, 'send')
  await BindUniqIdToSocket('VII-A', '501')
  await dynamicSocketConnection('demo.school')
  // This event is reported after handleMessage has stored the new client id and sent the
  // registration, so both can be read now.
  await expect.poll(() => reports).toContainEqual(['onDataReceived', expect.objectContaining({ action: 'connected' })])
  const { clientId } = await getLiveClassIdentity()
  const sent = send.mock.calls.map(([text]) => JSON.parse(String(text)))
  expect(sent).toContainEqual(expect.objectContaining({ action: 'register', userId: clientId }))
  expect(clientId).not.toBe('')
})

test('goes on trying when the first attempt fails, and tells the page that waits for its class', async () => {
  await setSchoolFaults([{ fault: 'offline', operation: 'classroom', once: true }])
  await expect(dynamicSocketConnection('demo.school')).rejects.toThrow('cannot be reached')
  // The line is down, so this only remembers the class; the registration goes out when a retry
  // succeeds.
  await BindUniqIdToSocket('VII-A', '501', period)
  await expect(SendSocketMessage({ action: 'Status' })).rejects.toThrow('You are not connected to live class')
  await expect.poll(() => reports).toContainEqual(accepted)
  expect(reports.map(([name]) => name)).not.toContain('onDataError')
})

test('events wait for the next page, in order', async () => {
  await dynamicSocketConnection('demo.school')
  await setStudents()
  await BindUniqIdToSocket('VII-A', '501', period)
  await expect.poll(() => reports).toContainEqual(accepted)
  document.body.innerHTML = '<iframe class="screen"></iframe>'
  // The new frame has no listening page yet, so these two events are held until listeningPage runs
  // below.
  await setStudents('1790101')
  await setStudents()
  reports = listeningPage()
  await setStudents('1790101')
  const news = () => reports.filter(([, message]) => Object(message).value === '1790101').map(([, message]) => Object(message).action)
  await expect.poll(news).toEqual(['reconnected', 'disconnected', 'reconnected'])
})

test('detects a dead connection', async () => {
  await dynamicSocketConnection('demo.school')
  loseMessages()
  // The timers must be fake before the event, since only those started afterwards can be advanced.
  vi.useFakeTimers()
  document.dispatchEvent(new Event('visibilitychange'))
  vi.advanceTimersByTime(10_000)
  vi.useRealTimers()
  vi.restoreAllMocks()
  expect(await GetSocketServerConnectionStatus()).toBe('Disconnected')
})

const eyes = (subAction: string) => ({ action: 'eyesOnTeacher', role: 'T', businessIdentifier: 'VII-A', clientId: '', subAction })

test('an ending that was lost on a dead connection is sent after a restart', async () => {
  await dynamicSocketConnection('demo.school')
  await BindUniqIdToSocket('VII-A', '501', period)
  const lost = loseMessages()
  const ending = SendEnding(eyes('end'))
  // One call is the ending, the other the ping of confirm. Leaving earlier could close the line
  // before both were sent.
  await expect.poll(() => lost).toHaveBeenCalledTimes(2)
  leaveClassroom()
  await expect(ending).rejects.toThrow('not connected')
  vi.restoreAllMocks()
  // Leaving cleared the registration and no class is bound now, so deliverOwedEndings registers
  // with the period of the owed ending itself.
  await dynamicSocketConnection('demo.school')
  await expect.poll(() => reports).toContainEqual(['onEndingSent', 'eyesOnTeacher'])
  expect(owedEndings()).toEqual([])
})

test('an ending that waits is also sent for a teacher who leads no class', async () => {
  await expect(SendEnding(eyes('end'))).rejects.toThrow('not connected')
  // register drops the empty channel, which lets deliverOwedEndings register for VII-A, the
  // section of the ending.
  await BindUniqIdToSocket('', '502')
  await dynamicSocketConnection('demo.school')
  await expect.poll(() => reports).toContainEqual(['onEndingSent', 'eyesOnTeacher'])
})

test('a new start overtakes the ending that waits', async () => {
  await expect(SendEnding(eyes('end'))).rejects.toThrow('not connected')
  expect(owedEndings()).toHaveLength(1)
  await dynamicSocketConnection('demo.school')
  // With an end far ahead, the new lock is not itself due to end.
  store.set('endDate', '2099/03/05')
  store.set('endTime', '10:40:00')
  await SendSocketMessage(eyes('start'))
  expect(owedEndings()).toEqual([])
})

test('a wrong clock after a restart does not end a class that is still taught', async () => {
  const end = Date.now() + 1_800_000
  store.set('endDate', formatDate(end, 'yyyy/MM/dd'))
  store.set('endTime', formatDate(end, 'HH:mm:ss'))
  recordStart(JSON.stringify({ action: 'startSchedule', businessIdentifier: 'VII-A', ...period }))
  // The device now believes that it is a day after the end. readClock clears isClockRead at the
  // "connected" message, so no owed ending is delivered by this time.
  setServerTime(end + 86_400_000)
  await dynamicSocketConnection('demo.school')
  await expect.poll(serverTimeNow).toBeLessThan(end)
  // Each readable message that arrives triggers deliverOwedEndings, so the answer gives a wrong
  // ending the chance to go out before the check.
  await SendSocketMessage({ action: 'Status' })
  await expect.poll(() => reports).toContainEqual(['onDataSent', { action: 'Status' }])
  expect(startedClass(period.scheduleDetailId)?.class).toBe('running')
})

test("the end of another section's class leaves the registration of the running class alone", async () => {
  store.set('endDate', '2020/03/05')
  recordStart(JSON.stringify({ action: 'startSchedule', businessIdentifier: 'VII-B', ...period, scheduleDetailId: '87' }))
  await BindUniqIdToSocket('VII-A', '501', period)
  const send = vi.spyOn(WebSocket.prototype, 'send')
  // The registration of VII-A exists already, so the ending of VII-B goes out under it and no
  // second class is registered.
  await dynamicSocketConnection('demo.school')
  await expect.poll(() => reports).toContainEqual(['onEndingSent', 'stopSchedule'])
  const registered = send.mock.calls.map(([text]) => JSON.parse(String(text))).filter(({ action }) => action === 'register')
  expect(registered.map(({ businessIdentifier }) => businessIdentifier)).toEqual(['VII-A'])
})

test('a class page that wakes up long after the bell does not end the quiz that runs by then', async () => {
  store.set('endDate', '2020/03/05')
  store.set('endTime', '10:40:00')
  await dynamicSocketConnection('demo.school')
  const send = vi.spyOn(WebSocket.prototype, 'send')
  const ending = { role: 1, ...period, businessIdentifier: 'VII-A', clientId: '' }
  // Both calls resolve: the quiz's ending is too late, so sendEnding forgets it and returns false,
  // while the end of the class is sent.
  for (const action of ['exitClassQuiz', 'stopSchedule']) await SendEnding({ ...ending, action })
  expect(send.mock.calls.join()).toMatch(/^(?!.*exitClassQuiz).*stopSchedule/)
})

test('a sign-out frees the students, and what does not arrive stays owed', async () => {
  store.set('endDate', '2099/03/05')
  store.set('endTime', '10:40:00')
  await dynamicSocketConnection('demo.school')
  await SendSocketMessage(eyes('start'))
  const send = vi.spyOn(WebSocket.prototype, 'send')
  signOutOfClassroom()
  expect(send.mock.calls.join()).toContain('"subAction":"end"')
  // signOutOfClassroom sends and closes without waiting for an answer, so it never calls
  // forgetEnding and the ending is kept for the next sign-in.
  expect(owedEndings()).toHaveLength(1)
})
