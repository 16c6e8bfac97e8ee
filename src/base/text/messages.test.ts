/*
 * Pins the exact output of the composing helpers in `messages.ts`, including line breaks and
 * spacing. The same failure goes through the on-screen and the log variant, so a changed label or
 * separator fails here.
 */
import { expect, test } from 'vitest'
import { databaseFailureLogLine, databaseFailureText, downloadFailureText, failureLogLine, failureText } from './messages'

test('a failure reads differently for the teacher and in the log', () => {
  expect(failureText('No luck.', 'disk full')).toBe('No luck.\nERROR MESSAGE: disk full')
  expect(failureLogLine('No luck.', 'disk full')).toBe('No luck.  ERROR MESSAGE: disk full')
  expect(databaseFailureText('No luck.', 13, 'disk full')).toBe('No luck.\nERROR CODE: 13\nERROR MESSAGE: disk full')
  expect(databaseFailureLogLine('No luck.', 13, 'disk full')).toBe('No luck.ERROR CODE: 13  ERROR MESSAGE: disk full')
  expect(downloadFailureText('timeout')).toBe('Error: timeout')
})
