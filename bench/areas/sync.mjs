/*
 * Opens the synchronisation page once and runs five rounds in its frame, reporting the median time
 * but the worst block.
 */
import { openPage, startApp } from '../kit/app.mjs'
import { ms } from '../kit/table.mjs'
import { medians } from '../kit/timing.mjs'

const ROUNDS = 5

export const prepare = startApp

export async function measure(page) {
  const frame = await openPage(page, 'BenchmarkSync')
  const blocks = []
  async function synchronise() {
    const { time, longestBlock } = await frame.evaluate(() => window.synchronise())
    // The helper for medians keeps just the returned time, so the blocks are collected on the
    // side.
    blocks.push(longestBlock)
    return time
  }
  const times = await medians({ synchronise }, ROUNDS)
  return [
    { what: 'first synchronisation with one class', result: ms(times.synchronise), aim: 'under 3000 ms' },
    { what: 'longest block of the screen meanwhile', result: ms(Math.max(...blocks)), aim: 'under 50 ms' },
  ]
}
