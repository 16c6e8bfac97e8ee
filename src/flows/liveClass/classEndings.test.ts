import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { store } from '../../base/store/store'
import { services } from '../../device/services'
import { leaveClassroom } from '../../device/socket/classroom'
import { dynamicSocketConnection, SendSocketMessage } from '../../plugin/socket'
import { deferred } from '../../testing/deferred'
import { alerts, resetDevice, setKeys } from '../../testing/screen'
import { listeningPage } from '../../testing/teacher'
import { readClassChannel, storeClassChannel } from './classChannel'
import { endQuiz, exitCC } from './classEndings'

const sent = vi.spyOn(WebSocket.prototype, 'send')
const readIdentity = vi.spyOn(services.GetSharedPrefValues, 'Get_Teacher_Business_Id')
/**
 * Keeps the texts that open with `role`, the first member of an ending. Other traffic on the
 * socket would upset the exact comparisons, and an ending whose members were reordered would no
 * longer be found.
 */
const endings = () => sent.mock.calls.map(([text]) => String(text)).filter(text => text.startsWith('{"role"'))
const classKeys = () => [store.get('isInClassQuizOnProgress'), store.get('activeStageId')]

let reports: ReturnType<typeof listeningPage>

beforeEach(async () => {
  await resetDevice()
  reports = listeningPage()
  setKeys({ isLiveClassRequired: true, isInClassQuizOnProgress: 'YES', activeStageId: 'E0012' })
  await storeClassChannel({ businessIdentifier: 'VII-A', lessonPlanAssetId: '71', scheduleDetailId: '88' })
  await dynamicSocketConnection('demo.school')
})
// Real timers come back here rather than in the test that fakes them, so that a failure halfway
// through it cannot stall the waits of the next test.
afterEach(() => {
  vi.useRealTimers()
  leaveClassroom()
})

async function expectAccepted(action: string): Promise<void> {
  const { clientId } = await readClassChannel()
  const period = '"businessIdentifier":"VII-A","scheduleDetailId":"88","lessonPlanAssetId":"71"'
  expect(endings()).toEqual([`{"role":1,${period},"clientId":"${clientId}","action":"${action}"}`])
  // The classroom reads in order, and only logs what it refuses.
  await SendSocketMessage({ action: 'Status' })
  // Once this later message has been answered, the ending before it has been dealt with. Without
  // the wait, the log could be read before a refusal is in it.
  await expect.poll(() => reports).toContainEqual(['onDataSent', { action: 'Status' }])
  expect(await (await fetch('/school/log')).text()).not.toContain(`refuses a message: ${action}`)
}

function runningQuiz() {
  // `storeResults` resolves `downloadEnded`, which ends the wait for submissions early. Until a
  // test calls it, only the 30-second limit can end that wait.
  const results = deferred()
  const quiz = { CheckAllStudsSubmitted: vi.fn(async () => {}), getInClassQuizReviewData: vi.fn(async () => {}) }
  return { ...quiz, downloadEnded: results.promise, storeResults: results.resolve }
}

test('stops the class on the devices of the students', async () => {
  await exitCC(await readClassChannel())
  await expectAccepted('stopSchedule')
  expect(classKeys()).toEqual(['NO', 'null'])
})

// The two cases stop at different points of `exitCC`: the first returns before anything is sent,
// the second after the send has come back as "owed". Both must leave the keys alone, since the
// class goes on.
test.each([
  ['the live class is off', () => setKeys({ isLiveClassRequired: false })],
  ['the connection is lost', leaveClassroom],
])('stopping changes nothing when %s', async (_, arrange) => {
  arrange()
  await exitCC(await readClassChannel())
  expect([endings(), classKeys()]).toEqual([[], ['YES', 'E0012']])
})

test('End Quiz blocks the page until the results are stored', async () => {
  const quiz = runningQuiz()
  const ending = endQuiz(quiz)
  // `endQuiz` asks for the submissions only after the outcome "received", so from here on the
  // ending is known to be out.
  await expect.poll(() => quiz.CheckAllStudsSubmitted).toHaveBeenCalled()
  await expectAccepted('exitClassQuiz')
  expect(document.querySelector('.busy-reason')?.textContent).toBe('Please wait while all students submit the test')
  quiz.storeResults()
  await ending
  expect(quiz.getInClassQuizReviewData).not.toHaveBeenCalled()
  expect(document.documentElement.dataset.state).toBe('ready')
})

test('End Quiz fetches the results after 30 seconds', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const quiz = runningQuiz()
  const start = deferred()
  // Signals that the wait is about to begin. Advancing the clock earlier would use up time before
  // the 30-second timer exists.
  quiz.CheckAllStudsSubmitted.mockImplementation(async () => start.resolve())
  const ending = endQuiz(quiz)
  await start.promise
  await vi.advanceTimersByTimeAsync(29_000)
  expect(quiz.getInClassQuizReviewData).not.toHaveBeenCalled()
  // This brings the total to 59 seconds, past the limit of 30, whereas the 29 before it fell just
  // short.
  await vi.advanceTimersByTimeAsync(30_000)
  await ending
  expect(quiz.getInClassQuizReviewData).toHaveBeenCalledOnce()
})

test('a quiz that is ended long after the bell waits for no submissions, but fetches the results', async () => {
  // With an end this far in the past the outcome is "tooLate": no ending goes out and nobody is
  // asked to submit, but the results are fetched once, after the busy message has been cleared.
  setKeys({ endDate: '2020/03/05', endTime: '10:40:00' })
  const quiz = runningQuiz()
  quiz.getInClassQuizReviewData.mockImplementation(async () => {
    expect(document.querySelector('.busy-reason')?.textContent).toBe('')
  })
  await endQuiz(quiz)
  expect([endings(), quiz.CheckAllStudsSubmitted.mock.calls.length, quiz.getInClassQuizReviewData.mock.calls.length]).toEqual([[], 0, 1])
})

test('End Quiz frees the page when the stored channel cannot be read', async () => {
  // The channel is read before the ending is built, so this failure must leave nothing sent and
  // still release the page.
  readIdentity.mockRejectedValue(new Error('No storage'))
  await expect(endQuiz(runningQuiz())).rejects.toThrow()
  expect([alerts(), endings(), document.documentElement.dataset.state]).toEqual([['failure'], [], 'ready'])
})
