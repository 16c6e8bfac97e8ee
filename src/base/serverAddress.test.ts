import { expect, test } from 'vitest'
import { isServerName } from './serverAddress'

test.each([
  ['school.example', true],
  ['localhost', true],
  ['my-school.example', true],
  ['10.0.0.25', true],
  ['10.0.0.256', false],
  ['10.0.0.025', false],
  ['10.0.0', false],
  ['school-.example', false],
  ['school..example', false],
  ['school.example:8080', false],
  ['school.example/app', false],
  ['', false],
])('"%s" is a server name: %s', (text, isName) => {
  expect(isServerName(text)).toBe(isName)
})
