/*
 * Tests the element readers through a complete call: a small reader for two operations is
 * registered as a handler, and the handler echoes what was parsed as JSON. Accepted input is
 * compared with that echo, refused input with the message in the fault.
 */
import { expect, test } from 'vitest'
import { handler } from '../handler'
import { emptyMemory } from '../memory'
import { envelope, post } from '../testing'
import { schoolFor } from '../visit'
import { worldNamed } from '../world/worlds'
import { attributes, child, elements } from './readers'
import { json } from './replies'
import { answerCall } from './service'
import { exactly, id, optional, padded } from './values'

const report = attributes({ userid: padded(id), subjectId: id, Status: optional(exactly('pending', 'all')) })
const reads = elements({ Tests: child('Test', report), Labs: child('Lab', report) })
/**
 * The key has to match the name that readCall builds by joining the operations with "+" in
 * document order, so swapped or missing operations find no handler.
 */
const handlers = {
  './GetData/Tests+Labs.ts': handler({ reads, isZipRequired: [1, undefined] }, (asked, _, { isZipRequired }) =>
    json({ ...asked, isZipRequired }),
  ),
}

const tests = '<Tests><Test userid=" 501 " subjectId="3" Status="pending"/></Tests>'
const labs = '<Labs><Lab userid="501" subjectId="4"/></Labs>'
const zipFlag = (flag: number) => `<isZipRequired>${flag}</isZipRequired>`

async function ask(operations: string): Promise<string> {
  const parameter = `<tem:XmlInputText><![CDATA[<XmlData>${operations}</XmlData>]]></tem:XmlInputText>`
  const request = new Request('https://demo.school', post('GetData', envelope('GetData', parameter)))
  const school = schoolFor(request, { world: worldNamed('demo'), memory: emptyMemory(), log() {} })
  return (await answerCall(request, { handlers, school, faults: new Map() })).text()
}

test.each([
  ['without isZipRequired', '', undefined],
  ['with isZipRequired', zipFlag(1), '1'],
])('reads several operations, optional attributes and padded values, %s', async (_, flag, isZipRequired) => {
  // Labs has no Status because an absent optional attribute is left out of the result, and
  // JSON.stringify likewise drops an undefined isZipRequired. The key order matters, since the
  // comparison is between strings.
  const read = { Tests: { userid: '501', subjectId: '3', Status: 'pending' }, Labs: { userid: '501', subjectId: '4' }, isZipRequired }
  expect(await ask(tests + labs + flag)).toContain(JSON.stringify(read))
})

// Optional covers absence alone: an empty Status is still checked and refused. The "<" after
// GetData/Tests shows that the name ends there. An isZipRequired that is not last is not taken off
// as the flag, so it counts as an operation in the name.
test.each([
  ['operations in another order', labs + tests, 'There is no request GetData/Labs+Tests'],
  ['a missing operation', tests, 'There is no request GetData/Tests<'],
  ['no operation', zipFlag(1), 'is to be XmlData with its operations'],
  ['isZipRequired between operations', tests + zipFlag(1) + labs, 'There is no request'],
  ['a form of answer that is not listed', tests + labs + zipFlag(0), 'is to be 1 or left out'],
  ['a malformed optional attribute', tests.replace('pending', '') + labs, 'Test/@Status is to be'],
  ['blanks where none are allowed', tests + labs.replace('"4"', '" 4"'), 'Lab/@subjectId is to be an id'],
  ['nothing but blanks', tests.replace(' 501 ', ' ') + labs, 'Test/@userid is to be an id'],
])('refuses %s', async (_, operations, message) => {
  expect(await ask(operations)).toContain(message)
})
