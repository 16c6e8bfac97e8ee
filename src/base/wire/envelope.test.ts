/*
 * Pins the request text character by character, then parses a request back to show that a value
 * stays inside its CDATA section. The test device must start first, since the envelope takes its
 * namespace from the settings.
 */
import { beforeAll, expect, test } from 'vitest'
import { startTestDevice } from '../../testing/device'
import { requestDocument, soapEnvelope } from './envelope'
import { readXml, xml } from './xml'

/**
 * Built and printed in the device's zone, so the expected text holds in every zone. Month 0 prints
 * as 1.
 */
const midnight = new Date(2025, 0, 1, 0, 5, 9)

beforeAll(() => startTestDevice())

// An undefined wrapper falls back to GetDataRequest, while an empty one also drops the space
// before it.
test.each([
  ['GetServerDateTime', undefined, ' <tem:GetDataRequest></tem:GetDataRequest>'],
  ['GetStudentSummaryReport', 'StudentSummaryReportRequest', ' <tem:StudentSummaryReportRequest></tem:StudentSummaryReportRequest>'],
  ['GetYears', '', ''],
])('the envelope of %s has the exact text that the platform reads', (method, wrapper, content) => {
  expect(soapEnvelope(method, [], midnight, wrapper)).toBe(
    '<soap:Envelope xmlns:soap="http://www.w3.org/2003/05/soap-envelope" xmlns:tem="https://demo.school/services/">' +
      `<soap:Header/><soap:Body><tem:${method}>${content}</tem:${method}>` +
      '<tem:Time>1/1/2025 @ 0:5:9</tem:Time></soap:Body></soap:Envelope>',
  )
})

test('no value can end the section that carries the document', () => {
  const operation = xml`<Remark text="${']]></tem:XmlInputText>'}"/>`
  const envelope = soapEnvelope('GetData', [{ name: 'XmlInputText', value: requestDocument(operation, 0) }], midnight)
  // The outer parse yields the CDATA text, which is itself a document to parse.
  const document = readXml(readXml(envelope).getElementsByTagName('tem:XmlInputText')[0]?.textContent ?? '')
  expect(document.querySelector('Remark')?.getAttribute('text')).toBe(']]></tem:XmlInputText>')
  expect(document.querySelector('XmlData > isZipRequired')?.textContent).toBe('0')
})
