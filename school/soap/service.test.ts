/*
 * Tests how answerCall delivers results, using a stub handler for each of the two forms: JSON
 * inline in the envelope and documents in a zip. The log function is expect.unreachable, so a
 * refusal fails the test at once.
 */
import { Uint8ArrayReader, ZipReader } from '@zip.js/zip.js'
import { parseXmlDocument } from 'slimdom'
import { expect, test } from 'vitest'
import { handler } from '../handler'
import { emptyMemory } from '../memory'
import { envelope, post } from '../testing'
import { schoolFor } from '../visit'
import { worldNamed } from '../world/worlds'
import { nothing } from './readers'
import { json, zip } from './replies'
import { answerCall } from './service'
import { xml } from './xml'

test('a JSON reply survives clients that unescape "&lt;" and "&gt;" before parsing', async () => {
  const value = { question: 'Is 3 < 5 && 5 > 3?', markup: '&lt;b&gt;', quote: '"' }
  const request = new Request('https://demo.school', post('GetServerDateTime', envelope('GetServerDateTime')))
  const reply = await answerCall(request, {
    handlers: { './GetServerDateTime.ts': handler({ reads: nothing }, () => json(value)) },
    school: schoolFor(request, { world: worldNamed('demo'), memory: emptyMemory(), log: expect.unreachable }),
    faults: new Map(),
  })
  const received = (await reply.text()).replaceAll('&lt;', '<').replaceAll('&gt;', '>')
  const [data] = parseXmlDocument(received).getElementsByTagName('ResponseData')
  expect(JSON.parse(data?.textContent ?? '')).toEqual(value)
})

test('a reply zip holds its document and the files beside it', async () => {
  const request = new Request('https://demo.school', post('GetServerDateTime', envelope('GetServerDateTime')))
  const school = schoolFor(request, { world: worldNamed('demo'), memory: emptyMemory(), log: expect.unreachable })
  const answer = () => zip(xml`<Test/>`, { 'answer.xml': '<mine/>', 'images/1.png': new Uint8Array([1]) })
  await answerCall(request, { handlers: { './GetServerDateTime.ts': handler({ reads: nothing }, answer) }, school, faults: new Map() })
  // The reply merely refers to the zip, so its bytes are taken from the school, where answerCall
  // has kept them.
  const [kept] = school.zips.values()
  const entries = await new ZipReader(new Uint8ArrayReader(kept?.bytes ?? new Uint8Array())).getEntries()
  expect(entries.map(({ filename }) => filename)).toEqual(['ResponseData.xml', 'answer.xml', 'images/1.png'])
})
