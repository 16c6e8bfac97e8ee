/*
 * Feeds codes in order, because the filter remembers the previous call, even across cases. No case
 * ends on 16, so none shifts the next one's first key.
 */
import { expect, test } from 'vitest'
import { isInvalidvalidChars } from './keyFilter'

test.each([
  ['a digit, a letter and a full stop', [49, 65, 190], [true, true, true]],
  ['shift and 1, then 1', [16, 49, 49], [false, false, true]],
  ['an at sign and a capital', [16, 50, 16, 90], [false, true, false, true]],
  ['a slash, then a question mark', [191, 16, 191], [false, false, true]],
])('filters %s', (_, keyCodes, allowed) => {
  expect(keyCodes.map(isInvalidvalidChars)).toEqual(allowed)
})
