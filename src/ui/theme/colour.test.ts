/*
 * Pins the limit of `isColorDark`: grey 128 is still dark and 129 is light, the "#" is optional,
 * and short or empty input counts as light.
 */
import { expect, test } from 'vitest'
import { isColorDark } from './colour'

test.each([
  ['#000000', true],
  ['#808080', true],
  ['#818181', false],
  ['#FFFFFF', false],
  ['1e3a8a', true],
  ['#ffd54f', false],
  ['#000', false],
  ['', false],
])('white text on %j: %s', (colour, isDark) => {
  expect(isColorDark(colour)).toBe(isDark)
})
