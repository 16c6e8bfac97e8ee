/*
 * Covers the way from a raw HTTP result to a reply: first the reason why there is no answer, then
 * the content of a real one. Content may arrive as elements, escaped or in CDATA, and the tests
 * expect the same result from each form.
 */
import { expect, test } from 'vitest'
import { isUnreached, readReply, replyOf } from './reply'

// The last page has status 200 and some text, so it fails only in the parser, at the unclosed br.
test.each([
  [404, '', 'WebServer is not up'],
  [0, '', 'No network connection please try again later'],
  [504, '', 'upstream server is down'],
  [301, '', 'upstream server is down'],
  [500, '<Fault/>', 'The server answered with status 500'],
  [200, '', 'Network is weak please try again later'],
  [200, '<html>Sign in to use this network<br></html>', 'The answer of the server could not be read'],
])('status %i with %j is a reply that tells why there is no answer', (responseCode, response, exception) => {
  expect(replyOf({ responseCode, response })).toMatchObject({ exception, statusCode: '' })
})

// The parser would accept this page; only the missing Envelope element gives it away.
test("a captive portal's page is no reply, even if it is well-formed", () => {
  expect(isUnreached({ responseCode: 200, response: '<html><body>Sign in to use this network</body></html>' })).toBe(true)
})

const envelope = (data: string) =>
  `<s:Envelope xmlns:s="urn:s"><GetDataResult><StatusCode>S001</StatusCode>${data}</GetDataResult></s:Envelope>`

const json = '{"instructions":"Choose a < b\nor \\"c\\""}'

// Escaped and CDATA content is plain text after the first parse and is parsed again because it
// starts with "<". The XML declaration must go first, as it may not stand inside the wrapping
// element.
test.each([
  ['elements', '<ResponseData><Years><Year>2026</Year></Years></ResponseData>'],
  ['escaped markup', '<ResponseData>&lt;Years&gt;&lt;Year&gt;2026&lt;/Year&gt;&lt;/Years&gt;</ResponseData>'],
  [
    'markup in a CDATA section with line breaks',
    '<ResponseData><![CDATA[<?xml version="1.0"?>\n<Years>\n<Year>2026</Year></Years>]]></ResponseData>',
  ],
])('content that comes as %s is the same', (_, data) => {
  const { statusCode, data: content } = readReply(envelope(data))
  expect([statusCode, content.querySelector('Years > Year')?.textContent]).toEqual(['S001', '2026'])
})

// This text starts with "{", so the "<" further in does not get it parsed as XML.
test.each([
  ['escaped', json.replaceAll('<', '&lt;')],
  ['in a CDATA section', `<![CDATA[${json}]]>`],
])('JSON that comes %s stays text', (_, text) => {
  expect(readReply(envelope(`<ResponseData>${text}</ResponseData>`)).data.textContent).toBe(json)
})

test('a reply says whether its content waits in a zip', () => {
  const reply = readReply(envelope('<isZipRequired>1</isZipRequired><ZipFile>363\\ABC.zip</ZipFile>'))
  expect(reply).toMatchObject({ isZip: true, zipFile: '363\\ABC.zip', exception: '' })
})

// Elements are found in document order, so the outer S001 comes before the E002 inside the
// content.
test('the first status of a reply counts', () => {
  expect(readReply(envelope('<ResponseData><StatusCode>E002</StatusCode></ResponseData>')).statusCode).toBe('S001')
})
