/*
 * Takes requests through the whole path, from sending an operation to the content, failure or
 * toast that a screen ends up with. Most tests send with `askSettings` or `askTerms`, set a fault
 * at the simulated school where needed, and pass the reply to `hndlWSResp`. Others spy on a device
 * service to see what is sent, or hand in a reply written by hand. The device is started once for
 * the file, so a test that starts it with other settings changes it for those that follow.
 */
import { afterEach, beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { ShownFailure } from '../base/failure'
import { store } from '../base/store/store'
import { readReply } from '../base/wire/reply'
import { attributeOf, elementsOf, textOf, xml } from '../base/wire/xml'
import { services } from '../device/services'
import { deleteFileAtServerSide } from '../plugin/files'
import { fetchServerTime, GetCurrentServerTime } from '../plugin/time'
import { RestWebService } from '../plugin/transport'
import { goOffline, setSchoolFaults, startTestDevice, toasts } from '../testing/device'
import { sendGeneralWebServiceRequest } from './request'
import { handleServerTime, sendWStoGetServerTime } from './serverTime'
import { cancelNatAsyncWebService, invokeAsyncWebService } from './transport'
import { hndlWSResp, RefusedReply, zippedReplyOptions } from './zip'

/**
 * Asks for the answer inside the reply, so no download is involved.
 */
const askSettings = () =>
  sendGeneralWebServiceRequest(xml`<getApplicationSettings><getApplicationSetting role="teacher"/></getApplicationSettings>`, {
    isZipRequired: 0,
  })

/**
 * Asks for a zip, so reading the reply takes a second transfer that can fail by itself.
 */
const askTerms = () =>
  sendGeneralWebServiceRequest(xml`<termsAndConditions><termsAndCondition userId="501"/></termsAndConditions>`, { isZipRequired: 1 })

beforeAll(() => startTestDevice())

beforeEach(() => {
  document.body.replaceChildren()
  store.set('UserID', 501)
})

// Spies and faults would otherwise reach into the next test, since the device is not started anew.
afterEach(async () => {
  vi.restoreAllMocks()
  await setSchoolFaults([])
})

test('takes the content out of a reply', async () => {
  const [setting] = elementsOf(await hndlWSResp(await askSettings()), 'ApplicationSetting')
  expect(setting && JSON.parse(attributeOf(setting, 'mobileAppVersionCode'))).toHaveProperty('android')
})

test('takes the content out of a zip, which then is gone from the server', async () => {
  const reply = await askTerms()
  const content = await hndlWSResp(reply)
  expect(textOf(content, 'termsAndCondition')).toMatch(/^https:/)
  // The reply still names the zip, but the first reading had it deleted, so a second download
  // finds nothing.
  await expect(hndlWSResp(reply)).rejects.toThrow('Error in downloading')
})

// Failures of the request itself share one message, and those of the zip another. A fault for
// `termsAndConditions.zip` spares the request and hits the download alone.
test.each([
  ['no connection', { fault: 'offline' }, 'No network connection please try again later'],
  ['an error of the server', { fault: 'serverError' }, 'No network connection please try again later'],
  ['a reply that is no XML', { fault: 'noXml' }, 'No network connection please try again later'],
  ['an empty reply', { fault: 'emptyBody' }, 'No network connection please try again later'],
  ['a damaged zip', { fault: 'brokenZip' }, 'Error in downloading,Please sync and download.'],
  ['a zip that does not come', { fault: 'offline', operation: 'termsAndConditions.zip' }, 'Error in downloading,Please sync and download.'],
])('%s shows exactly one failure', async (_, fault, message) => {
  await setSchoolFaults([fault])
  await expect(askTerms().then(hndlWSResp)).rejects.toThrow(message)
  // Comparing the whole list also catches a second toast for the same failure.
  expect(toasts()).toEqual([message])
})

test('a zipped reply needs no flag that it is zipped, and its zip is deleted while the screen goes on', async () => {
  // The delay of 700 ms keeps the zip on the server long enough to be seen there after the content
  // has been returned.
  await setSchoolFaults([{ fault: 'slow', operation: 'DeleteFiles', milliseconds: 700 }])
  const reply = await askTerms()
  // Tells whether the zip is still on the server by trying to read the reply again.
  const isThere = () => hndlWSResp(reply, { isPreloaded: true }).then(Boolean, () => false)
  // The reply's own flag is turned off, so the options alone must lead to the download.
  expect(textOf(await hndlWSResp({ ...reply, isZip: false }, zippedReplyOptions), 'termsAndCondition')).toMatch(/^https:/)
  expect(await isThere()).toBe(true)
  await expect.poll(isThere).toBe(false)
})

// The first pattern is anchored at both ends, so nothing may be added to the screen's own words.
// The second wants the underlying error in place of the usual download message.
test.each([
  ['that no answer came', { fault: 'offline' }, { exceptionMessage: 'Try again after school' }, /^Try again after school$/],
  ['why a packed answer did not come', { fault: 'brokenZip' }, zippedReplyOptions, /^Error: ./],
])('a screen may say in its own words %s', async (_, fault, step, message) => {
  await setSchoolFaults([fault])
  await expect(askTerms().then(reply => hndlWSResp(reply, step))).rejects.toThrow(message)
  expect(toasts()).toEqual([expect.stringMatching(message)])
})

test.each([
  ['a package', '<URLS><URL path="Class 1\\EVS\\a.zip"/></URLS>', 'Class 1/EVS/a.zip'],
  ['a learning tool', 'LearningToolsResources/atlas.zip', 'LearningToolsResources/atlas.zip'],
])('a reply may name %s that the server keeps for everybody', async (_, data, path) => {
  // The download resolves with ready content, so the address it was called with is what matters
  // here.
  const download = vi.spyOn(services.Downloader, 'downloadFileWithRequestKey').mockResolvedValue('<package/>')
  const send = vi.spyOn(services.WS1, 'WS1')
  await hndlWSResp(readReply(`<GetDataResult><StatusCode>S001</StatusCode><ResponseData>${data}</ResponseData></GetDataResult>`))
  // The backslashes of the first path have become slashes, and both paths hang under the shared
  // folder.
  expect(download.mock.lastCall?.[0][0]).toBe(`https://demo.school/ZQ_RootRepository/PrePackagedMetadataSecured/${path}`)
  // The reply was written by hand and needed no request, so a call here could only come from
  // reading it, such as one to delete the shared file.
  expect(send).not.toHaveBeenCalled()
})

// CDATA turns even `<Tool>` into plain text, so the path shows up in the text of the data in both
// cases. Getting back the very element `reply.data` proves that nothing was downloaded in its
// place.
test.each([
  ['JSON in CDATA', '<![CDATA[{"path":"LearningToolsResources/atlas.zip"}]]>'],
  ['markup in CDATA', '<![CDATA[<Tool>LearningToolsResources/atlas.zip</Tool>]]>'],
])('%s that mentions a learning tool is content, not a path', async (_, data) => {
  const reply = readReply(`<GetDataResult><StatusCode>S001</StatusCode><ResponseData>${data}</ResponseData></GetDataResult>`)
  expect(await hndlWSResp(reply)).toBe(reply.data)
})

test('methods of older services answer as all others do', async () => {
  const [year] = elementsOf(await hndlWSResp(await invokeAsyncWebService('GetYears')), 'Year')
  expect(year && attributeOf(year, 'IsCurrentYear')).toBe('Y')
  // `GetYears` is posted by the page, which reports a lost connection as status 0 and does not
  // reject. The caller must still find the same `exception` as with other methods.
  await setSchoolFaults([{ fault: 'offline' }])
  expect(await invokeAsyncWebService('GetYears')).toMatchObject({ exception: 'No network connection please try again later' })
})

test('the answers of a test go out without an element around them', async () => {
  const response = '<UploadTestXMLResult>S001</UploadTestXMLResult>'
  const send = vi.spyOn(services.WS1, 'WS1').mockResolvedValue({ responseCode: 200, response })
  const { document } = await invokeAsyncWebService('UploadTestXML', [{ name: 'ScheduleUserID', value: xml`88` }])
  // The fourth argument is the envelope. The parameter follows the method's element directly,
  // where other methods have a request element in between.
  expect(send.mock.lastCall?.[0][3]).toContain('<tem:UploadTestXML><tem:ScheduleUserID>88</tem:ScheduleUserID></tem:UploadTestXML>')
  expect(textOf(document, 'UploadTestXMLResult')).toBe('S001')
})

// The network check comes before the envelope is built, so the failure is made on the device.
test('without a network nothing is sent', async () => {
  goOffline()
  const send = vi.spyOn(window, 'fetch')
  expect(await askSettings()).toMatchObject({ exception: 'No network connection please try again later' })
  expect(send).not.toHaveBeenCalled()
})

// The status is changed by hand in an otherwise good reply. The rejection has a class of its own,
// by which a screen can tell a refusal from a lost connection and choose its own words.
test('what the school refuses reaches the screen with its status, and no toast hides what it means', async () => {
  const reply = { ...(await askSettings()), statusCode: 'S003' }
  await expect(hndlWSResp(reply)).rejects.toBeInstanceOf(RefusedReply)
  expect(toasts()).toEqual([])
})

// The content has already arrived when the deletion fails, so the failure must not reach the
// reader. The direct call resolves as well.
test('a zip that the server cannot delete causes no failure', async () => {
  await setSchoolFaults([{ fault: 'offline', operation: 'DeleteFiles' }])
  expect(textOf(await hndlWSResp(await askTerms()), 'termsAndCondition')).not.toBe('')
  await expect(deleteFileAtServerSide('demo\\gone.zip')).resolves.toBeUndefined()
})

test('`keepServedZips` leaves a zip on the server', async () => {
  startTestDevice({ keepServedZips: true })
  // Puts the usual device back even if an expectation fails, because later tests count on zips
  // being deleted.
  onTestFinished(() => startTestDevice())
  const reply = await askTerms()
  await hndlWSResp(reply)
  // Reading the same reply twice works here, whereas it fails with the default settings.
  expect(textOf(await hndlWSResp(reply), 'termsAndCondition')).toMatch(/^https:/)
})

test('a request is cancelled by its key, without a toast', async () => {
  // Holds the request until it is aborted.
  const held = vi
    .spyOn(window, 'fetch')
    .mockImplementationOnce(
      (_, init) => new Promise((_, reject) => init?.signal?.addEventListener('abort', () => reject(init.signal?.reason))),
    )
  // The `catch` is attached at once, so the rejection becomes a value to inspect and is never left
  // unhandled.
  const outcome = invokeAsyncWebService('GetServerDateTime', [], '17020102').catch(error => error)
  // Cancelling has to wait until `fetch` has been called, since the held request ends through the
  // abort signal passed to it.
  await expect.poll(() => held.mock.calls.length).toBe(1)
  await cancelNatAsyncWebService('17020102')
  expect(await outcome).toBeInstanceOf(ShownFailure)
  expect(toasts()).toEqual([])
})

test("the device's clock runs on the time of the server", async () => {
  const serverTime = (await fetchServerTime()) ?? Number.NaN
  // Sets the device's clock to 1970 after the server's time is known, so that the two clearly
  // differ.
  vi.spyOn(Date, 'now').mockReturnValue(0)
  const { currentServerTime, absoluteOffSet } = await GetCurrentServerTime()
  expect(currentServerTime - serverTime).toBeLessThan(60_000)
  // 19 800 000 ms are 5 hours and 30 minutes, the same as the zone `+05:30` in the times read
  // below.
  expect(absoluteOffSet).toBe(19_800_000)
})

// An offline reply has no time element, so the text is empty and `Date.parse` gives NaN. That must
// end in an error, since a 0 would pass for a valid time.
test('a missing time is a failure, not the year 1970', async () => {
  expect(Math.abs(handleServerTime(await sendWStoGetServerTime()) - Date.now())).toBeLessThan(60_000)
  await setSchoolFaults([{ fault: 'offline' }])
  expect(await fetchServerTime()).toBeUndefined()
  await expect(sendWStoGetServerTime().then(handleServerTime)).rejects.toThrow('The server told no time')
})

// All three are the same moment. The first has no zone and is taken as the school's: 09:30 less
// 5:30 gives 04:00 UTC. The others carry a zone and are parsed as they stand. Month 2 is March, as
// `Date.UTC` counts from 0.
test.each(['2027-03-05T09:30:00', '2027-03-05T09:30:00.000+05:30', '2027-03-05T04:00:00Z'])('reads the server time %s', text => {
  expect(handleServerTime(readReply(`<GetServerDateTimeResult>${text}</GetServerDateTimeResult>`))).toBe(Date.UTC(2027, 2, 5, 4))
})

test('the iOS transport gives the same answers', async () => {
  startTestDevice({ platform: 'ios' })
  const [setting] = elementsOf(await hndlWSResp(await askSettings()), 'ApplicationSetting')
  expect(setting && JSON.parse(attributeOf(setting, 'mobileAppVersionCode'))).toHaveProperty('ios')
  expect(textOf(await hndlWSResp(await askTerms()), 'termsAndCondition')).toMatch(/^https:/)

  // Each escape must arrive as written. Decoding `%22` alone would put bare quotes inside the JSON
  // string and break it.
  const text = '{"link":"https://demo.school/?q=%22half%22&amp;in=%5C%0D%250A"}'
  vi.spyOn(window, 'fetch').mockResolvedValueOnce(new Response(text))
  expect(await RestWebService('/school/', 'POST', '', '')).toMatchObject({ response: text })
})
