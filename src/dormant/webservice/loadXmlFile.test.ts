/*
 * Checks three outcomes of `loadXmlFile`: the text is returned, the dashboard's handler gets it
 * unless the screen is `coursecatalog`, and a failed load ends in a toast and `undefined` instead
 * of a rejection.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { toasts } from '../../testing/device'
import { resetDevice } from '../../testing/screen'
import { loadXmlFile } from './loadXmlFile'

const handleDashboardResponse = vi.fn()

beforeEach(resetDevice)

test.each([
  ['dashboard', 1],
  ['coursecatalog', 0],
])('a file loaded for the screen %s is returned, and handled %i times', async (screenName, times) => {
  expect(await loadXmlFile('/icon.svg', screenName, { handleDashboardResponse })).toContain('<svg')
  expect(handleDashboardResponse).toHaveBeenCalledTimes(times)
})

test('a file that cannot be loaded is reported', async () => {
  expect(await loadXmlFile('/school/gone.xml', 'dashboard', { handleDashboardResponse })).toBeUndefined()
  // Only the start is compared, because the rest is the message of whatever error `loadHTML`
  // threw.
  expect(toasts()).toEqual([expect.stringMatching(/^Failed to call web service method.\nERROR MESSAGE: /)])
  expect(handleDashboardResponse).not.toHaveBeenCalled()
})
