/*
 * Checks which endings the device owes as time passes, without a socket. showPeriod stores the
 * current period, recordStart notes what began in it, setClock moves the time, and owed lists what
 * would be sent now. An ending falls due at the bell or when the teacher leaves. It can lapse
 * later: a quiz's end is gone by the bell and a lock's at midnight, while the end of the class is
 * still owed the next day. Newer starts in the same section can cancel older ends.
 */
import { beforeEach, expect, test } from 'vitest'
import { launchedQuizzesOf } from '../../base/liveClass/launchedQuizzes'
import { startedClass } from '../../base/liveClass/startedClasses'
import { store } from '../../base/store/store'
import { parseStoredDate } from '../../base/time/dates'
import { startTestDevice } from '../../testing/device'
import { setKeys } from '../../testing/screen'
import { listeningPage } from '../../testing/teacher'
import { setServerTime } from '../network/clock'
import { openScreen } from '../shell/screens'
import { storeValue } from '../storage/storedValues'
import { adoptEarlierRecords } from './earlierRecords'
import { owedEndings, recordEnding, recordEndOfAll, recordStart } from './endings'
import { changeIdentity } from './identity'

beforeEach(() => {
  startTestDevice()
  store.remove('startedClasses')
  // Without it the store counts as cleared, and the backup puts removed keys back.
  localStorage.setItem('device.saveNumber', '0')
})

const setClock = (time: string) => setServerTime(parseStoredDate(time) ?? 0)

/** Shows a period of VII-A that ends at 10:40 on 5 March. */
function showPeriod(id: string): void {
  setKeys({ ResSharMode: 'Launch', scheduleDetailId: id, endDate: '2027/03/05', endTime: '10:40:00' })
  changeIdentity({
    TeacherConnect_BusinessIdentifier: 'VII-A',
    TeacherConnect_ScheduleDetailId: id,
    TeacherConnect_LessonPlanAssetId: '71',
  })
}

/**
 * These name the section but no schedule, so the id in the owed endings comes from the period that
 * showPeriod has set.
 */
const starts = {
  class: '{"action":"startSchedule","businessIdentifier":"VII-A"}',
  quiz: '{"action":"launchClassQuiz","businessIdentifier":"VII-A"}',
  lock: '{"action":"eyesOnTeacher","subAction":"start","businessIdentifier":"VII-A"}',
}
const owed = () => owedEndings().map(({ action, period }) => `${action} ${period.scheduleDetailId}`)

test.each([
  ['2027/03/05 10:39:00', []],
  // From now on a colleague's quiz may run.
  ['2027/03/05 10:40:00', ['eyesOnTeacher 88', 'stopSchedule 88']],
  ['2027/03/05 23:59:00', ['eyesOnTeacher 88', 'stopSchedule 88']],
  // By now a colleague may have locked the same students.
  ['2027/03/06 00:00:00', ['stopSchedule 88']],
])('at %s, a class that was left until 10:40 owes %j', (time, expected) => {
  showPeriod('88')
  for (const start of Object.values(starts)) recordStart(start)
  setClock(time)
  expect(owed()).toEqual(expected)
})

test.each([
  ['2027/03/05 10:30:50', ['eyesOnTeacher 88', 'exitClassQuiz 88', 'stopSchedule 88']],
  // By now the teacher may have gone on with another device.
  ['2027/03/05 10:32:00', ['eyesOnTeacher 88']],
  ['2027/03/05 10:40:00', ['eyesOnTeacher 88', 'stopSchedule 88']],
])('at %s, a class that was left at 10:30 without a network owes %j', (time, expected) => {
  showPeriod('88')
  for (const start of Object.values(starts)) recordStart(start)
  setClock('2027/03/05 10:30:00')
  // Everything falls due at 10:30. After 50 seconds all three ends are still owed, after two
  // minutes only the lock's; at 10:40 the end of the class is owed again, now because of the bell.
  recordEndOfAll()
  setClock(time)
  expect(owed()).toEqual(expected)
})

test('what a newer class of the section has begun is not ended for an older one', () => {
  showPeriod('88')
  for (const start of Object.values(starts)) recordStart(start)
  setClock('2027/03/05 10:40:00')
  expect(owed()).toHaveLength(2)
  showPeriod('95')
  // Must follow showPeriod, which sets the end to 10:40: with that, the new class would be over as
  // it starts.
  setKeys({ endTime: '11:20:00' })
  recordStart(starts.class)
  // A new class cancels the older one's end, but the students may still be locked, so the lock's
  // end remains until a new lock replaces it.
  expect(owed()).toEqual(['eyesOnTeacher 88'])
  recordStart(starts.lock)
  expect(owed()).toEqual([])
})

test('reads what earlier versions have stored', () => {
  showPeriod('88')
  const channel = { businessIdentifier: 'VII-A', scheduleDetailId: '88', lessonPlanAssetId: '71', clientId: 'c' }
  const quiz = { scheduleDetailId: '88', resourceId: '4', stageCode: 'E1', name: 'Plants', scheduleId: '7', startedAt: 1 }
  setKeys({ startedClasses: JSON.stringify([channel]), runningQuizzes: JSON.stringify([quiz]) })
  storeValue('unsentEndings', ['{"action":"eyesOnTeacher","subAction":"end","businessIdentifier":"VII-B","clientId":"c"}'])
  setClock('2027/03/05 10:30:00')
  adoptEarlierRecords()
  // The second call must change nothing: the first has removed the old lists and given the class
  // its endsAt.
  adoptEarlierRecords()
  expect([startedClass('88'), launchedQuizzesOf('88')]).toMatchObject([{ class: 'running', quiz: 'running' }, [quiz]])
  expect(owedEndings().map(({ text }) => JSON.parse(text))).toMatchObject([{ subAction: 'end', businessIdentifier: 'VII-B' }])
  setClock('2027/03/05 10:40:00')
  // The first entry is the VII-B ending. The quiz's end is missing, as it is not owed once the
  // bell has gone.
  expect(owed().slice(1)).toEqual(['stopSchedule 88'])
})

test('an end that was held back is sent neither when the class is opened again nor after its new start', async () => {
  showPeriod('88')
  openScreen('TeachingConectResoursceSharing')
  await Promise.resolve()
  listeningPage()
  for (const start of Object.values(starts)) recordStart(start)
  setClock('2027/03/05 10:30:00')
  for (const ending of ['exitClassQuiz', 'stopSchedule']) recordEnding(`{"action":"${ending}","businessIdentifier":"VII-A"}`)
  // A lock cancels no other end.
  recordStart(starts.lock)
  setClock('2027/03/05 10:32:00')
  // Two minutes after they were recorded, both ends are still owed, since the class has not been
  // opened again.
  expect(owed()).toEqual(['exitClassQuiz 88', 'stopSchedule 88'])
  listeningPage()
  expect(owed()).toEqual([])
  recordStart(starts.class)
  recordEnding('{"action":"eyesOnTeacher","subAction":"end","businessIdentifier":"VII-A"}')
  // Only the ending just recorded is owed; the new start has not brought back the two from 10:30.
  expect(owed()).toEqual(['eyesOnTeacher 88'])
  openScreen('Dashboard')
})
