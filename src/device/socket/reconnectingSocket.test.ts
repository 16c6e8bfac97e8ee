/*
 * Drives reconnectingSocket through loss, silence and return, with fake timers and a stub in place
 * of WebSocket. Each test sets the conditions, calls connect, moves the clock and then reads what
 * the stub and the listener have noted in the shared arrays. The clock only moves when a test says
 * so, which makes the pauses exact.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type ReconnectingSocket, reconnectingSocket } from './reconnectingSocket'

let isReachable = false
let isInUse = true
let sent: string[] = []
let attempts: number[] = []
let states: string[] = []
let connection: ReconnectingSocket

/** A stub server that sends a greeting on connection and nothing else. */
class Line {
  onmessage?: (event: { data: string }) => void
  onclose?: () => void

  constructor() {
    attempts.push(Date.now())
    // Waits for a microtask because the socket assigns its handlers only after the constructor has
    // returned.
    queueMicrotask(() => (isReachable ? this.onmessage?.({ data: 'Welcome' }) : this.onclose?.()))
  }
  send(text: string) {
    sent.push(text)
  }
  close() {}
}

function connect(to: { isReachable: boolean }): void {
  isReachable = to.isReachable
  // Emptied before the call below, which opens the first connection and reports its state at once.
  attempts = []
  states = []
  sent = []
  connection = reconnectingSocket(() => 'wss://demo.school/classroom', 'Are you there?', {
    changed: state => states.push(state),
    received() {},
    isInUse: () => isInUse,
  })
}

beforeEach(() => {
  isInUse = true
  vi.useFakeTimers()
  vi.stubGlobal('WebSocket', Line)
})

afterEach(() => {
  vi.restoreAllMocks()
  // Removes the listeners on window and document, which would otherwise react to the next test's
  // events. It comes before the real timers return, so that it clears a fake one.
  connection.close()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

/**
 * Also runs pending promise callbacks, so zero seconds are enough for the greeting to arrive.
 */
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000)

/** The seconds from each attempt to the next. */
const pauses = () => attempts.slice(1).map((time, index) => (time - (attempts[index] ?? 0)) / 1000)

test('retries with growing pauses until it is closed', async () => {
  connect({ isReachable: false })
  await seconds(100)
  expect(pauses()).toEqual([1, 2, 4, 8, 16, 30, 30])
  connection.close()
  await seconds(100)
  // Attempts fall at 0, 1, 3, 7, 15, 31, 61 and 91 seconds. The next would come at 121.
  expect(attempts).toHaveLength(8)
})

test.each([
  ['a network that comes back', () => dispatchEvent(new Event('online'))],
  ['an app that comes back to the front', () => document.dispatchEvent(new Event('visibilitychange'))],
  ['a teacher who is about to start a class', () => connection.retryNow()],
])('%s ends a long pause', async (_, comeBack) => {
  connect({ isReachable: false })
  // The last attempt was at 31 seconds and the next is due at 61, so only the event can cause one
  // now.
  await seconds(40)
  attempts = []
  comeBack()
  await seconds(4)
  expect(pauses()).toEqual([1, 2])
})

test.each([
  ['in front', ['Are you there?'], 'visible', false],
  ['in the background', [], 'hidden', false],
  ['in the background during a class', ['Are you there?'], 'hidden', true],
] as const)('an app %s that hears nothing for 20 seconds sends %j', async (_, expected, visibility, isUsed) => {
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(visibility)
  isInUse = isUsed
  connect({ isReachable: true })
  await seconds(20)
  expect(sent).toEqual(expected)
})

// In the background no ping goes out, so the state stays Connected through 600 seconds of silence.
// On return that exceeds the 30 seconds allowed, and a new socket is opened without a ping first.
test('a connection that was silent in the background is replaced at once when the app comes back to the front', async () => {
  const visibility = vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden')
  isInUse = false
  connect({ isReachable: true })
  await seconds(600)
  expect(states).toEqual(['Connecting', 'Connected'])
  visibility.mockReturnValue('visible')
  document.dispatchEvent(new Event('visibilitychange'))
  await seconds(0)
  expect(states.slice(2)).toEqual(['Disconnected', 'Connecting', 'Connected'])
})

// Silence takes 30 seconds to show: a ping after 20, then 10 without a reply.
test.each([
  ['that the device notices', () => dispatchEvent(new Event('offline')), 0],
  ['that shows only by silence, as after a sleep or in another network', () => {}, 30],
])('comes back after a loss %s', async (_, lose, time) => {
  connect({ isReachable: true })
  await seconds(0)
  expect(states).toEqual(['Connecting', 'Connected'])
  lose()
  await seconds(time)
  expect(states.slice(2)).toEqual(['Disconnected'])
  // The greeting had reset the backoff, so the first retry comes after one second.
  await seconds(1)
  expect(states.slice(3)).toEqual(['Connecting', 'Connected'])
})
