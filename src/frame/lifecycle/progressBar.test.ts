/*
 * Checks what the progress bar displays and how long it keeps the page busy. The tests read the
 * open popover and the document's `data-state`, and move a fake clock to reach the delayed hiding.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { busy } from './busy'
import { objProgressBar, progressBar } from './progressBar'

let bar: progressBar

beforeEach(() => {
  vi.useFakeTimers()
  document.body.innerHTML = '<main id="mainpage"></main>'
  bar = new progressBar(0, 100, 'Loading')
})

// Hiding and running the timers must come before the real clock returns, or a pending hide would
// leave the page busy for the next test.
afterEach(async () => {
  bar.hideProgressBar()
  await vi.runAllTimersAsync()
  vi.useRealTimers()
})

const overlayText = () => document.querySelector(':popover-open')?.textContent.replace(/\s+/g, ' ').trim()
const pageState = () => document.documentElement.dataset.state

// Percentages are cut, not rounded: 99.9 shows 99, and 1.5 shows 1. NaN adds nothing, 120 stops at
// 100, and twelve twelfths must end the bar even if their floating-point sum misses 100 slightly.
test.each([
  [[99.9], '99% Loading', false],
  [[0.5, 0.5, 0.5], '1% Loading', false],
  [[30, Number.NaN], '30% Loading', false],
  [[30, 30, 30, 30], '100% Loading', true],
  [Array(12).fill(100 / 12), '100% Loading', true],
])('the steps %j show %j', async (steps, text, ends) => {
  bar.showProgressBar()
  for (const step of steps) bar.updateProgressBar(step)
  await vi.advanceTimersByTimeAsync(499)
  expect([overlayText(), pageState()]).toEqual([text, 'busy'])
  await vi.advanceTimersByTimeAsync(1)
  expect([overlayText(), pageState()]).toEqual(ends ? [undefined, 'ready'] : [text, 'busy'])
})

test('counts while hidden, starts its display at 0 and changes the message at once', () => {
  bar.setProgressBar(40)
  expect(overlayText()).toBeUndefined()
  bar.showProgressBar()
  bar.setMessage('Unpacking')
  expect(overlayText()).toBe('0% Unpacking')
  // The hidden 40 was kept, so one more step shows 41.
  bar.updateProgressBar(1)
  expect(overlayText()).toBe('41% Unpacking')
})

test('a pending hide ends neither other work nor the next showing', async () => {
  bar.showProgressBar()
  bar.hideProgressBar()
  bar.showProgressBar()
  await vi.runAllTimersAsync()
  expect(overlayText()).toBe('0% Loading')
  // A value above 100 ends the bar, but the page stays busy for the surrounding work.
  bar.setProgressBar(150)
  await busy(async () => {
    await vi.runAllTimersAsync()
    expect([overlayText(), pageState()]).toEqual([undefined, 'busy'])
  })
  expect(pageState()).toBe('ready')
})

test('work that fails frees the page, and the next work counts from the start', async () => {
  // If the second attempt went on from 60, it would not show 60% again.
  for (const _attempt of [1, 2]) {
    const work = objProgressBar.showDuring(async () => {
      objProgressBar.updateProgressBar(60)
      throw new Error('no network')
    })
    await expect(work).rejects.toThrow('no network')
    expect(overlayText()).toBe('60%')
    await vi.runAllTimersAsync()
    expect([overlayText(), pageState()]).toEqual([undefined, 'ready'])
  }
})
