/*
 * Records four page names, the last one twice, and checks that going back opens the page before
 * the repeated one.
 */
import { beforeEach, expect, test } from 'vitest'
import { openedPages, resetDevice } from '../../../testing/screen'
import { NavigateToPreviousPage, PrviousPageToggler } from './previousPagePair'

beforeEach(resetDevice)

test('a page that is recorded twice keeps the page before it', async () => {
  // If the second "Profile" were recorded too, it would become its own previous page.
  for (const name of ['About', 'Tests', 'Profile', 'Profile'] as const) PrviousPageToggler(name)
  await NavigateToPreviousPage()
  expect(openedPages()).toEqual(['Tests'])
})
