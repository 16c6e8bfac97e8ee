/*
 * Checks the injected faults from outside, through the same requests that a client sends. A helper
 * opens a fresh school, posts the faults to its control path and sends the returned cookie with
 * each later request, which ties those requests to the visitor who has the faults. The tests then
 * look at replies, delays, downloads and refusals.
 */
import { expect, test } from 'vitest'
import { emptyMemory } from './memory'
import { openSchool } from './school'
import { document, envelope, post } from './testing'

const terms = document('<termsAndConditions><termsAndCondition userId="501"/></termsAndConditions>', 1)

/** Creates a visitor with these faults active. */
async function visitor(...faults: readonly object[]) {
  const school = openSchool({ world: 'demo', memory: emptyMemory(), log: () => {} })
  const visit = (path: string, request?: RequestInit) => school(new Request(`https://demo.school/${path}`, request))
  // Has to come first, since its cookie identifies the visitor. The status is handed on for the
  // tests of refused faults.
  const set = await visit('control', { method: 'POST', body: JSON.stringify(faults) })
  const headers = { Cookie: set.headers.get('Set-Cookie') ?? '' }
  const ask = (method: string, parameters = '') =>
    visit('ZQpymmobileSecured/QuilnPymMobile.asmx', post(method, envelope(method, parameters), headers))
  return {
    status: set.status,
    askTime: () => ask('GetServerDateTime'),
    async downloadTerms() {
      // The reply names the zip with a backslash after "demo", which becomes a slash for the URL
      // below.
      const [path = ''] = /demo\\.+?\.zip/.exec(await (await ask('GetData', terms)).text()) ?? []
      return visit(`ZQ_RootRepository/Ruvo/${path.replace('\\', '/')}`, { headers })
    },
  }
}

/**
 * Reads the body into a plain object that `toMatchObject` can compare. A network error has the
 * type "error".
 */
const seen = async (response: Response) => ({ type: response.type, status: response.status, text: await response.text() })

// Asking twice shows that a fault without `once` stays active. The brokenZip row expects a whole
// reply, because that fault touches downloads only.
test.each([
  ['offline', { type: 'error' }],
  ['serverError', { status: 500 }],
  ['noXml', { status: 200, text: expect.stringMatching(/^<html>.*<br>/) }],
  ['emptyBody', { status: 200, text: '' }],
  ['brokenZip', { status: 200, text: expect.stringContaining('GetServerDateTimeResult') }],
])('the fault %s gives its response', async (fault, end) => {
  const { askTime } = await visitor({ fault })
  expect(await seen(await askTime())).toMatchObject(end)
  expect(await seen(await askTime())).toMatchObject(end)
})

test('the fault slow delays the reply', async () => {
  const { askTime } = await visitor({ fault: 'slow', milliseconds: 200 })
  const start = performance.now()
  expect((await askTime()).status).toBe(200)
  // The bound is 10 ms below the delay, which tolerates a timer that fires slightly early.
  expect(performance.now() - start).toBeGreaterThan(190)
})

test('breaks the download of one operation, once', async () => {
  const { askTime, downloadTerms } = await visitor({ fault: 'brokenZip', operation: 'termsAndConditions.zip', once: true })
  // A request that doesn't match must not use up the `once` fault.
  await askTime()
  const [broken, whole] = [await downloadTerms(), await downloadTerms()]
  expect((await broken.arrayBuffer()).byteLength).toBeLessThan((await whole.arrayBuffer()).byteLength - 100)
})

// In turn: a misspelt fault, an unknown operation, a zip fault without ".zip", an unknown key, and
// an account change with an extra key.
test.each([
  [{ fault: 'ofline' }],
  [{ fault: 'offline', operation: 'SecretQuestions' }],
  [{ fault: 'brokenZip', operation: 'termsAndConditions' }],
  [{ fault: 'offline', onse: true }],
  [{ fault: 'accountDeactivated', once: true }],
])('refuses %j as a fault', async fault => {
  expect((await visitor(fault)).status).toBe(400)
})
