/*
 * Checks when a lost request is repeated and when the school is given up. Requests are simulated
 * by delays on fake timers, so minutes pass at once, and the tests compare both the outcome and
 * the seconds it took.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { delay } from '../../base/time/delay'
import { NoConnection } from '../../base/wire/reply'
import { resender } from './resend'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/**
 * Stands for a stop that does not come, so pauses last their full length.
 */
const never = new Promise(() => {})

const answersAfter = (milliseconds: number) => () => delay(milliseconds).then(() => 'answer')

const isLostAfter = (milliseconds: number) => () =>
  delay(milliseconds).then(() => {
    // Only this kind of error is repeated; others are passed on at once.
    throw new NoConnection('lost')
  })

/** Resolves with the answer, or with "lost", and says how many seconds that took. */
async function end(request: Promise<string>): Promise<[string, seconds: number]> {
  const startedAt = performance.now()
  const result = await request.catch(() => 'lost')
  return [result, Math.round((performance.now() - startedAt) / 1000)]
}

test('a school that takes 25 seconds for each answer is asked again after a broken connection, and so are the others', async () => {
  const send = resender(never)
  // The first call is lost after 24 seconds. With a pause of 0.5 and a second try of 25, it ends
  // at 49.5, rounded to 50.
  const broken = vi.fn<() => Promise<string>>(answersAfter(25_000)).mockImplementationOnce(isLostAfter(24_000))
  const ends = Promise.all([broken, broken, answersAfter(25_000)].map(each => end(send(each))))
  await vi.advanceTimersByTimeAsync(60_000)
  expect(await ends).toEqual([
    ['answer', 50],
    ['answer', 25],
    ['answer', 25],
  ])
})

test('a download that still runs keeps a lost request from ending the others', async () => {
  const send = resender(never)
  const download = send(async onArrival => {
    for (let second = 0; second < 90; second++) await delay(1000).then(onArrival)
    return 'answer'
  })
  const ends = Promise.all([end(download), end(send(isLostAfter(0))), end(send(isLostAfter(60_000)))])
  await vi.advanceTimersByTimeAsync(61_000)
  const later = end(send(answersAfter(1000)))
  await vi.advanceTimersByTimeAsync(300_000)
  expect([await later, ...(await ends).map(([result]) => result)]).toEqual([['answer', 1], 'answer', 'lost', 'lost'])
})

// Refused connections use up all pauses, 0.5 + 1 + 2 = 3.5 seconds, rounded to 4. The silent
// network runs into the timeout, so it gets no second try.
test.each([
  ['refuses every connection', 0, 4],
  ['answers nothing', 60_000, 60],
])('a network that %s ends the run within a minute', async (_, lostAfter, seconds) => {
  const send = resender(never)
  const first = end(send(isLostAfter(lostAfter)))
  await vi.advanceTimersByTimeAsync(60_000)
  const further = vi.fn(answersAfter(0))
  expect([await first, await end(send(further))]).toEqual([
    ['lost', seconds],
    ['lost', 0],
  ])
  expect(further).not.toHaveBeenCalled()
})
