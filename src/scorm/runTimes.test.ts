/*
 * Runs the SCORM run-times against the device services and their tables. A book is selected, its
 * saved record is loaded as JSON, and the run-time answers from that copy while it hands each
 * written value to the device. Opening the book again therefore shows what the device kept, and
 * the upload queue shows what still has to reach the school.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { sql } from '../base/sql/sql'
import { selectRecords } from '../database/access'
import { uploadBookProgress } from '../device/books/progressUpload'
import { services } from '../device/services'
import { initResourceParams, tracking } from '../plugin/tracking'
import { fillTables, setSchoolFaults } from '../testing/device'
import { resetDevice } from '../testing/screen'
import { listeningPage } from '../testing/teacher'
import { scorm12, scorm2004 } from './runTimes'
import { readUserTrackData } from './UserTrackData'

const setScoAsComplete = vi.spyOn(services.JCommunicatorPlugin, 'setScoAsComplete')
const getSco = vi.spyOn(services.JCommunicatorPlugin, 'getSco')

beforeEach(async () => {
  await resetDevice()
  const book = { UserId: '501', Downloaded: '1' }
  // Asset 1 alone has package and structure ids; the last book test relies on 2 and 3 lacking
  // them.
  await fillTables({
    LessonResources: [
      { ...book, assetId: '1', packageAssetId: '12', contentStructureAssestId: '13' },
      { ...book, assetId: '2' },
      { ...book, assetId: '3' },
    ],
  })
})

async function openBook(assetId = '1') {
  // Selecting comes first, because the load names no book itself. A failed load is traced and
  // resolves to undefined, which then counts as an empty record.
  await initResourceParams('501', '0', assetId)
  return scorm12(readUserTrackData((await tracking.loadUserTrackData()) ?? ''))
}

const queue = () => selectRecords(sql`select data ->> 'cmi_lesson_location' as page from scoUploadableData`)

test('answers a value at once, and again in the next run although nothing was committed', async () => {
  const api = await openBook()
  api.LMSSetValue('cmi.suspend_data', "बादल's note")
  api.LMSSetValue('cmi.interactions.0.id', 'q1')
  // The interaction id is not a tracked element, so setting it succeeds but reading it gives an
  // empty string.
  expect([api.LMSGetValue('cmi.suspend_data'), api.LMSGetValue('cmi.interactions.0.id')]).toEqual(["बादल's note", ''])
  ;(await openBook()).LMSSetValue('cmi.core.lesson_location', 4)

  const next = await openBook()
  // "constructor" exists on every plain object, so it would give a function if values were looked
  // up on one instead of in a map.
  const elements = ['cmi.suspend_data', 'cmi.core.lesson_location', 'cmi.core.lesson_status', 'constructor']
  expect(elements.map(element => next.LMSGetValue(element))).toEqual(["बादल's note", '4', '', ''])
  // This call resolves to nothing, as the answer is only traced, so the value is checked on the
  // spy.
  await tracking.getSco('cmi.core.lesson_location')
  expect(getSco).toHaveResolvedWith('4')
})

test.each([
  ['suspend', 'resume'],
  ['logout', ''],
  ['', ''],
])('after an exit with "%s", the next run begins with the entry "%s"', async (exit, entry) => {
  const api = await openBook()
  expect(api.LMSGetValue('cmi.core.entry')).toBe('')
  api.LMSSetValue('cmi.core.exit', exit)
  expect((await openBook()).LMSGetValue('cmi.core.entry')).toBe(entry)
})

test('reports every completed or passed status as it was written', async () => {
  const api = scorm12(readUserTrackData('{"position":7}'))
  // Case is ignored when matching but kept when reporting, "failed" is skipped, and a repeated
  // "passed" is reported again.
  for (const status of ['Completed', 'failed', 'passed', 'passed']) api.LMSSetValue('cmi.core.lesson_status', status)
  expect(setScoAsComplete.mock.calls.map(([[position, status]]) => `${position} ${status}`)).toEqual([
    '7 Completed',
    '7 passed',
    '7 passed',
  ])
})

// The cases cover no record, a JSON null, text that cannot be parsed and a null field.
test.each(['', 'null', '{"lessonLocation":', '{"lessonLocation":null}'])('starts empty from the saved record %j', json => {
  expect(scorm12(readUserTrackData(json)).LMSGetValue('cmi.core.lesson_location')).toBe('')
})

test('SCORM 2004 content plays, but nothing is stored', async () => {
  await openBook()
  const api = scorm2004()
  expect([api.SetValue('cmi.location', '5'), api.Commit(''), api.GetValue('cmi.location')]).toEqual(['true', 'true', '0'])
  expect(await tracking.loadUserTrackData()).toBe('')
})

test('keeps one copy of the record queued until the school confirms it', async () => {
  await setSchoolFaults([{ fault: 'serverError' }])
  const api = await openBook()
  for (const page of [2, 3]) {
    api.LMSSetValue('cmi.core.lesson_location', page)
    await tracking.commit('')
  }
  await uploadBookProgress('501')
  expect(await queue()).toEqual([{ page: '3' }])

  await setSchoolFaults([])
  // Finishing returns before its request is done, hence the polling.
  api.LMSFinish()
  await expect.poll(queue).toEqual([])
})

test('a page that is turned during an upload stays queued', async () => {
  const api = await openBook()
  for (const page of [1, 2]) api.LMSSetValue('cmi.core.lesson_location', page)
  // The page writes are not awaited, so this later request lets them finish before the upload
  // starts.
  await tracking.getSco('cmi.core.lesson_location')
  const send = window.fetch
  const sending = vi.spyOn(window, 'fetch').mockImplementation(async (...request) => {
    // Page 3 is written after the upload has begun sending page 2, so the school's confirmation
    // must not remove the newer value from the queue.
    await tracking.setSco('cmi.core.lesson_location', '3')
    return send(...request)
  })
  await uploadBookProgress('501')
  sending.mockRestore()
  expect(await queue()).toEqual([{ page: '3' }])
})

test('books without ids keep a place each, on the device only', async () => {
  ;(await openBook('2')).LMSSetValue('cmi.core.lesson_location', 9)
  expect((await openBook('3')).LMSGetValue('cmi.core.lesson_location')).toBe('')
  expect((await openBook('2')).LMSGetValue('cmi.core.lesson_location')).toBe('9')
  expect(await queue()).toEqual([])
})

test("`onBack` reaches the page's handler for the back key", async () => {
  const reports = listeningPage()
  await tracking.onBack()
  expect(reports).toEqual([['onBackKey']])
})
