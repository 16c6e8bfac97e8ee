/*
 * Checks that `open` passes input and settings to a page, and that `resetDevice` takes the
 * settings back within one test.
 */
import { beforeEach, expect, test } from 'vitest'
import { isLiveClassOn, isZORVThemeRequired } from '../base/settings/configuration'
import { currentPage } from '../frame/navigation/currentPage'
import { headings, open, resetDevice } from './screen'

beforeEach(resetDevice)

test('a page opens with its input and settings, which end with the next reset', async () => {
  await open('About', { input: { from: 'a & b' }, settings: { isZORVThemeRequired: false, isLiveClassRequired: true } })
  expect(headings()).toContain('About')
  expect(currentPage()).toEqual({ name: 'About', input: { from: 'a & b' } })
  // The imported flag is a live binding, so it shows what `rereadSettings` last set.
  expect([isZORVThemeRequired, isLiveClassOn()]).toEqual([false, true])

  await resetDevice()
  expect([isZORVThemeRequired, isLiveClassOn()]).toEqual([true, false])
})
