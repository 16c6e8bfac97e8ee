/*
 * Checks which texts pass as a bare server name, and how the classroom's address follows from the
 * settings and the page's own origin.
 */
import { expect, test } from 'vitest'
import { startTestDevice } from '../../testing/device'
import { isServerName, socketAddress } from './serverAddress'

// A text of digits and dots must be four numbers up to 255 without leading zeros; it never falls
// back to the host name rule.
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

// Only addresses on the platform's host move to the proxy path.
test.each([
  ['', 'school/', `ws://${location.host}/school/classroom`],
  ['', '', 'wss://demo.school/classroom'],
  ['https://demo.school/live', 'school/', `ws://${location.host}/school/live`],
  ['wss://live.school/', 'school/', 'wss://live.school/'],
])('the classroom "%s" with the platform at "%s" answers at %s', (classroomSocket, serverPath, address) => {
  startTestDevice({ classroomSocket, serverPath })
  expect(socketAddress('demo.school')).toBe(address)
})
