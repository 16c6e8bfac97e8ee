/*
 * Checks which SOAP calls are accepted and which are refused, mostly by sending a whole request
 * through a new school and comparing the status and the log. The refusal cases spoil one valid
 * envelope by a single replacement and expect 400 with one log line. Later cases use the older
 * headers, which change the rules for Time, the wrapper and the content type. The last test calls
 * the parser directly, so headers and handlers play no part in it.
 */
import { expect, test } from 'vitest'
import { emptyMemory } from '../memory'
import { openSchool } from '../school'
import { document, envelope, post } from '../testing'
import { readCall, SERVICES } from './call'

const SERVICE = 'https://demo.school/ZQpymmobileSecured/QuilnPymMobile.asmx'
const good = envelope('GetData', document('<SecureQuestions><SecureQuestion userid="501"/></SecureQuestions>', 0))

/**
 * Opens a school with empty memory for the call, so the returned log holds the lines of this
 * request alone.
 */
function ask(body: string, method = 'GetData', headers = {}) {
  const log: string[] = []
  const school = openSchool({ world: 'demo', memory: emptyMemory(), log: line => log.push(line) })
  return school(new Request(SERVICE, post(method, body, headers))).then(({ status }) => ({ status, log }))
}

test('accepts a valid request', async () => {
  expect(await ask(good)).toEqual({ status: 200, log: [] })
})

// Columns: the case, the part to replace, its replacement, and a piece of the expected message.
// Patterns that rename a tag carry the g flag, because opening and closing tag must change
// together for the XML to stay well-formed. In '$11' the pattern has one group, so it means group
// 1 followed by a literal 1, which turns isZipRequired from 0 to 1.
test.each([
  ['an envelope that is cut off', '</soap:Envelope>', '', 'The envelope is no well-formed XML'],
  ['SOAP 1.1', 'http://www.w3.org/2003/05/soap-envelope', 'http://schemas.xmlsoap.org/soap/envelope/', 'no SOAP 1.2 envelope'],
  ['another namespace of the services', 'https://demo.school/services/', 'https://demo.school/', 'GetData stands in a wrong namespace'],
  ['no header', '<soap:Header/>', '', 'Envelope is to hold Header and Body'],
  ['no time', /<tem:Time>.*<\/tem:Time>/, '', 'Body is to hold a method and Time'],
  ['a padded time', '9:7:3', '09:07:03', 'Time is to be a time like'],
  ['no wrapper', /tem:GetDataRequest/g, 'tem:Request', 'GetData is to hold GetDataRequest'],
  ['a document outside the wrapper', /(<tem:GetDataRequest>)(.*)(<\/tem:GetDataRequest>)/, '$1$3$2', 'XmlInputText stands outside'],
  ['a document without CDATA', /<!\[CDATA\[(.*)\]\]>/, '$1', 'XmlInputText is to hold one CDATA section'],
  ['a document type', '<XmlData>', '<!DOCTYPE XmlData><XmlData>', 'may not declare a document type'],
  ['an unescaped value', '"501"', '"hunter2 & co"', 'The document is no well-formed XML (line 1, character'],
  ['a value that ends too early', '"501"', '"501"hunter2"', 'The document is no well-formed XML (line 1, character'],
  ['an unknown request', /SecureQuestions/g, 'SecretQuestions', 'There is no request GetData/SecretQuestions'],
  ['a missing attribute', ' userid="501"', '', 'SecureQuestion/@userid is missing'],
  ['an attribute in another case', 'userid', 'userId', 'SecureQuestion does not know the attribute userId'],
  ['a malformed attribute', '501', 'hunter2', 'SecureQuestion/@userid is to be an id'],
  ['an item too many', /(<SecureQuestion .*?>)/, '$1$1', 'SecureQuestions may hold one SecureQuestion only'],
  ['no item', /<SecureQuestion .*?>/, '', 'SecureQuestions holds no SecureQuestion'],
  ['a text between the elements', '<SecureQuestions>', '<SecureQuestions>hunter2', 'SecureQuestions may hold no text of its own'],
  ['another form of answer', /(<isZipRequired>)0/, '$11', 'isZipRequired of GetData/SecureQuestions is to be 0'],
  ['no form of answer', /<isZipRequired>.*<\/isZipRequired>/, '', 'isZipRequired of GetData/SecureQuestions is to be 0'],
])('refuses %s, and says so in one line without any value', async (_, part, replacement, message) => {
  const { status, log } = await ask(good.replace(part, replacement))
  expect(status).toBe(400)
  expect(log).toEqual([expect.stringContaining(message)])
  // Several rows plant hunter2 in the document, so finding it here would mean that a message
  // quotes what was sent.
  expect(log[0]).not.toMatch(/hunter2|\n/)
})

// The body names GetData but the headers name GetServerDateTime; checkHeaders compares them before
// a handler is looked up.
test('refuses an envelope that is not for the method in the header', async () => {
  expect(await ask(good, 'GetServerDateTime')).toEqual({ status: 400, log: [expect.stringContaining('not that of GetData')] })
})

/**
 * GetYears has no wrapper in olderMethods, so the empty one is cut out. Time stays, because
 * methods listed there need it even with the older headers.
 */
const years = envelope('GetYears').replace(' <tem:GetDataRequest></tem:GetDataRequest>', '')
const older = (method: string) => ({ 'Content-Type': 'text/xml; charset=utf-8', SOAPAction: `${SERVICES}${method}` })

test.each([
  ['takes it as it is to be', years, older('GetYears'), []],
  ['refuses the usual wrapper', envelope('GetYears'), older('GetYears'), [expect.stringContaining('GetYears may hold no content')]],
  ['refuses the usual headers', years, {}, [expect.stringContaining('Content-Type of GetYears is to be text/xml')]],
  ['refuses another action', years, older('GetData'), [expect.stringContaining('not that of GetYears')]],
])('of a method of older services, %s', async (_, body, headers, log) => {
  expect(await ask(body, 'GetYears', headers)).toEqual({ status: log.length ? 400 : 200, log })
})

// GetData is not in olderMethods, so a SOAPAction header makes readCall treat it as untimed, and
// Time must then be absent.
test.each([
  ['takes it without Time', good.replace(/<tem:Time>.*<\/tem:Time>/, ''), []],
  ['refuses Time', good, [expect.stringContaining('Body is to hold a method and no Time')]],
])('of a usual method with the older headers, %s', async (_, body, log) => {
  expect(await ask(body, 'GetData', older('GetData'))).toEqual({ status: log.length ? 400 : 200, log })
})

test('an older method may have a wrapper of its own', () => {
  const usual = envelope('GetStudentSummaryReport', '<tem:XmlInputText><![CDATA[<XmlData><SummaryReport/></XmlData>]]></tem:XmlInputText>')
  expect(readCall(usual.replaceAll('GetDataRequest', 'StudentSummaryReportRequest')).name).toBe('GetStudentSummaryReport/SummaryReport')
  expect(() => readCall(usual)).toThrow('is to hold StudentSummaryReportRequest')
})
