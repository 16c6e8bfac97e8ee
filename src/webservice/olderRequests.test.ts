/*
 * Checks which envelope the older request functions put on the wire, and which page handler then
 * gets the outcome. Requests go out through `fetch`, whose spy lets `sentBodies` read back what
 * stood in the SOAP body, while the mocks in `handlers` record the texts they are given and
 * `handled` lists them. A test sends one or more requests and compares both records as whole
 * arrays, so an extra request or a second handler call fails it too.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { log } from '../base/log'
import { type Parameter, requestDocument } from '../base/wire/envelope'
import { readReply } from '../base/wire/reply'
import { textOf, Xml, xml } from '../base/wire/xml'
import { setSchoolFaults, toasts } from '../testing/device'
import { resetDevice, setSettings } from '../testing/screen'
import { invokePymWebService, invokeWebService, sendServerTimeRequest } from './olderRequests'
import { AsyncWSUtilityTrackingRep, invokeAsyncWebService } from './transport'

const fetched = vi.spyOn(window, 'fetch')
const logged = vi.spyOn(log, 'error')

const handlers = {
  handleAuthenticateUserResponse: vi.fn(),
  handleDashboardResponse: vi.fn(),
  handleAppHeaderUserResponse: vi.fn(),
  handleTestPageResponse: vi.fn(),
}

/**
 * Gives one pair of name and text for each call, grouped in the order of `handlers` and not in the
 * order of the calls.
 */
const handled = () => Object.entries(handlers).flatMap(([name, handler]) => handler.mock.calls.map(([text]) => [name, text]))

/** The bodies of the envelopes sent so far. */
const sentBodies = () => fetched.mock.calls.flatMap(([, init]) => /<soap:Body>(.*)<\/soap:Body>/.exec(String(init?.body))?.[1] ?? [])

/**
 * The 0 asks for an answer inside the reply instead of a zip, so the status code can be looked for
 * in the text a handler gets.
 */
const questions: Parameter[] = [
  { name: 'XmlInputText', value: requestDocument(xml`<SecureQuestions><SecureQuestion userid="501"/></SecureQuestions>`, 0) },
]

/**
 * The document in `XMLPath` travels as CDATA, so its markup counts as text and not as elements of
 * the envelope.
 */
const attempt: Parameter[] = [
  { name: 'ScheduleUserID', value: xml`88` },
  { name: 'timespent', value: xml`3` },
  { name: 'XMLPath', value: new Xml('<![CDATA[<rootNode/>]]>') },
]

beforeEach(resetDevice)
afterAll(() => setSchoolFaults([]))

/**
 * `invokePymWebService` resolves with nothing, so the reply is taken from the handler's last call
 * and parsed. That works because the promise resolves after the handler has run.
 */
async function uploadByReverseSync() {
  await invokePymWebService('UploadTestXML', attempt, 'testReverseSync', handlers)
  return readReply(handlers.handleTestPageResponse.mock.lastCall?.[0])
}

test.each([
  {
    form: 'test upload',
    send: () => invokeAsyncWebService('UploadTestXML', attempt),
    body: /^<tem:UploadTestXML><tem:ScheduleUserID>.*<\/tem:XMLPath><\/tem:UploadTestXML><tem:Time>/,
    result: 'UploadTestXMLResult',
  },
  {
    form: 'tracking',
    send: () => AsyncWSUtilityTrackingRep('GetServerDateTime'),
    body: /^<tem:GetServerDateTime> <tem:GetServerDateTimeRequest><\/tem:GetServerDateTimeRequest><\/tem:GetServerDateTime><tem:Time>/,
    result: 'GetServerDateTimeResult',
  },
  {
    form: 'reverse sync',
    send: uploadByReverseSync,
    body: /^<tem:UploadTestXML><tem:ScheduleUserID>.*<\/tem:XMLPath><\/tem:UploadTestXML>$/,
    result: 'UploadTestXMLResult',
  },
])('the school answers a request in the $form form', async ({ send, body, result }) => {
  const { document } = await send()
  // The first two forms end in a Time after the method's element. The third pattern closes with
  // `$`, so a Time there would fail.
  expect(sentBodies()).toEqual([expect.stringMatching(body)])
  expect(textOf(document, result)).not.toBe('')
})

test('the server time request has no Time, and the school accepts it', async () => {
  // `settledResults` holds each fetch, also one without a SOAP body, which `sentBodies` would
  // skip. The comparison below allows exactly one entry.
  fetched.mockClear()
  await sendServerTimeRequest()
  expect(sentBodies()).toEqual(['<tem:GET_SERVER_TIME> <tem:GetDataRequest></tem:GetDataRequest></tem:GET_SERVER_TIME>'])
  // No route takes this reply, so the status is read from what `fetch` resolved with.
  expect(fetched.mock.settledResults).toMatchObject([{ value: { status: 200 } }])
})

test('iOS sends no server time request', async () => {
  setSettings({ platform: 'ios' })
  await sendServerTimeRequest()
  expect(sentBodies()).toEqual([])
})

// The same request is sent for each screen, so the name alone decides. `timetable` stands in no
// route, and its reply reaches nobody.
test.each([
  ['login', ['handleAuthenticateUserResponse']],
  ['managefiles', ['handleAuthenticateUserResponse']],
  ['dashboard', ['handleDashboardResponse']],
  ['appheader', ['handleAppHeaderUserResponse']],
  ['timetable', []],
])('a reply for the screen %s goes to %j', async (screenName, names) => {
  await invokeWebService('GetData', questions, screenName, handlers)
  expect(handled()).toEqual(names.map(name => [name, expect.stringContaining('S001')]))
})

// `login` does have a route, but a route must match the method as well as the screen.
test('a reply to another method is dropped', async () => {
  await invokeWebService('GetServerDateTime', [], 'login', handlers)
  expect(handled()).toEqual([])
})

// The status is not looked at once there is a body. Neither `&amp;` nor `%3C` may be decoded on
// the way.
test('an error page counts as a reply, and arrives unchanged', async () => {
  fetched.mockResolvedValueOnce(new Response('Salt &amp; %3C', { status: 500 }))
  await invokeWebService('GetData', questions, 'login', handlers)
  expect(handled()).toEqual([['handleAuthenticateUserResponse', 'Salt &amp; %3C']])
})

// Offline, `fetch` rejects and `postFromPage` logs it, once for each of the two requests. An empty
// body is an answer with no text, so nothing goes to the error log. Both end with an empty
// response, for which the `login` route names no handler and the reverse sync route does.
test.each([
  ['offline', 2],
  ['emptyBody', 0],
])('of the failure %s, only the reverse sync tells its handler', async (fault, logLines) => {
  await setSchoolFaults([{ fault }])
  await invokeWebService('GetData', questions, 'login', handlers)
  await invokePymWebService('GetData', questions, 'PYMASSIGNREVERSESYNC', handlers)
  expect(handled()).toEqual([['handleAuthenticateUserResponse', 'No network connection please try again later']])
  expect(logged.mock.calls).toEqual(
    Array(logLines).fill([expect.stringMatching(/^Failed to call web service method. {2}ERROR MESSAGE: ./)]),
  )
  expect(toasts()).toEqual([])
})
