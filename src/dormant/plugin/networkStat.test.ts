/*
 * Checks that the answer follows the browser's state from online to offline.
 */
import { expect, test } from 'vitest'
import { goOffline } from '../../testing/device'
import { NetworkStat } from './networkStat'

test('tells whether there is a network', () => {
  expect(NetworkStat()).toBe(true)
  goOffline()
  expect(NetworkStat()).toBe(false)
})
