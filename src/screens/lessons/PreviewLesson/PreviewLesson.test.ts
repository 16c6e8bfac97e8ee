/*
 * Drives the lesson preview page on a simulated device and checks its cards, toasts, tables, files
 * and viewer calls. A test previews either the school's own package, chosen by lesson id, or a
 * document of its own, which servePackage puts in place of the next download and which must
 * therefore be arranged before preview is called. The viewers are spied on, so a tap can be judged
 * by the arguments that reach them. The device is reset before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { isTrustedFile } from '../../../base/files/trust'
import { sql } from '../../../base/sql/sql'
import { selectRecords } from '../../../database/access'
import { services } from '../../../device/services'
import { IsFileExists } from '../../../plugin/files'
import { fillTables, setSchoolFaults, toasts } from '../../../testing/device'
import { cardTitles } from '../../../testing/listPages'
import { alerts, deletedZips, headings, open, requests, resetDevice, spies, tap } from '../../../testing/screen'
import { addressOf, zipOf } from '../../../testing/zips'
import { previewedChapters } from './PreviewLesson.data'

/**
 * Taken before the spy goes in, so that servePackage reaches the function itself and its inner
 * call is not recorded as a second download.
 */
const { downloadFileWithRequestKey } = services.Downloader
const download = vi.spyOn(services.Downloader, 'downloadFileWithRequestKey')
const viewers = {
  document: vi.spyOn(services.OpenDoc, 'openDoc'),
  audio: vi.spyOn(services.MediaPlayer, 'playAudio'),
  video: vi.spyOn(services.MediaPlayer, 'playVideo'),
  iosLauncher: vi.spyOn(services.ResourceLauncher, 'launchResource'),
}

beforeEach(resetDevice)

const preview = (AssetId = '170201501', platform: 'android' | 'ios' = 'android') =>
  open('PreviewLesson', {
    keys: { UserID: 501, ClassSectionId: 17901, subjectId: 1702, topicid: 170201, AssetId, AssetName: 'Leaves <at> work' },
    settings: { platform },
  })

/** Replaces the school's next zip with one that holds this document. */
async function servePackage(document: string): Promise<void> {
  const address = addressOf(await zipOf({ 'ResponseData.xml': document }))
  // Only the address, the first of the arguments, is exchanged. The replacement holds for one
  // download; a later preview in the same test gets the school's own zip again.
  download.mockImplementationOnce(([, ...rest]) => downloadFileWithRequestKey([address, ...rest]))
}

/**
 * The default href has whitespace at both ends on purpose: the viewers are expected to receive the
 * path without it.
 */
const chapter = (title: string, ext: string, { order = 1, type = 'webcontent', href = ` a.${ext}\n` } = {}) =>
  `<Chapter id="1" OrderNumber="${order}" type="${type}" ext="${ext}"><Title>${title}</Title><href>${href}</href></Chapter>`
const lessonOf = (...chapters: string[]) => `<r><packageMeta><Chapters>${chapters.join('')}</Chapters></packageMeta></r>`
const FOLDER = '/storage/.QuilnRepository/.Resources/.LessonPreview/'

test.each([
  ["a chapter's second lesson", '1702015101'],
  ['a shared lesson', '1702019251'],
])('%s has a package too', async (_, lessonId) => {
  await preview(lessonId)
  expect(cardTitles()).toContain('Handout')
})

test("lists the school's package, and the next preview removes its rows and files", async () => {
  await preview()
  expect(requests('PreviewLessons')[0]).toContain(
    'userid=" 501" ClassSectionId=" 17901" SubjectId=" 1702" TopicId=" 170201" LessonId=" 170201501"',
  )
  // The angle brackets would be missing from the page's text if the name were inserted as markup.
  expect(document.body.textContent).toContain('Name : Leaves <at> work')
  expect(cardTitles().slice(3)).toEqual(['Questions for the class', 'Handout', 'Further reading'])
  const page = (await previewedChapters())[3]?.location ?? ''
  expect([isTrustedFile(page), await IsFileExists(page)]).toEqual([true, true])
  // Polled, because the page can be ready before the zip has been deleted on the server.
  await expect.poll(deletedZips).toHaveLength(1)

  await preview('1702019151')
  expect(toasts()).toEqual(['No resources available!'])
  // The path was read before the second preview, which empties the table; only so can the old file
  // still be looked up here.
  expect([await previewedChapters(), await IsFileExists(page)]).toEqual([[], false])
  // This lesson has metadata but nothing to list, so its row is stored all the same, with the 0
  // from UNSCHEDULED_LESSON.
  expect(await selectRecords(sql`select TopicId, ScheduledUserId from Lesson_metadata`)).toEqual([{ TopicId: 170201, ScheduledUserId: 0 }])
})

test("scripts never run in a colleague's lesson", async () => {
  // This row marks the lesson as a colleague's. Its page is unpacked like the school's, but
  // isTrustedFile answers false for it, where the test above expects true.
  await fillTables({ LessonAsset: [{ LessonAssetID: '1702019251', createdBy: 'Shared' }] })
  await preview('1702019251')
  const page = (await previewedChapters())[3]?.location ?? ''
  expect([isTrustedFile(page), await IsFileExists(page)]).toEqual([false, true])
  await preview()
  expect(await IsFileExists(page)).toBe(false)
})

test('orders by number and skips unknown kinds', async () => {
  // Sorted as text, 10 would come before 9. The extension of "Nine" has capitals, an encoded line
  // break and a space, and lessonFileOf reduces it to pdf. The extension mov is in no row of
  // fileKinds, so "Unknown" is dropped.
  await servePackage(lessonOf(chapter('Ten', 'mpe', { order: 10 }), chapter('Unknown', 'mov'), chapter('Nine', 'PDF&#10; ', { order: 9 })))
  await preview()
  expect(cardTitles()).toEqual(['Nine', 'Ten'])
})

/**
 * One message only: fetchLessonPackage passes this failure on as it is, without adding its "no
 * data".
 */
const unreadable = ['Failed to parse the XML.\nERROR MESSAGE: The text is no XML.']

// In the first two cases "no data" from fetchLessonPackage follows the message of the failed step.
// The last case is well-formed XML with a chapter but no packageMeta, so nothing is stored and the
// page reports an empty lesson, not a failure.
test.each<[string, () => Promise<void>, unknown[]]>([
  ['no answer', () => setSchoolFaults([{ fault: 'serverError' }]), ['Network is not available please try again later', 'no data']],
  ['a broken zip', () => setSchoolFaults([{ fault: 'brokenZip' }]), [expect.stringMatching(/^Error: ./), 'no data']],
  ['plain text', () => servePackage('Service unavailable'), unreadable],
  ['broken XML', () => servePackage('<r><packageMeta></r>'), unreadable],
  ['no lesson', () => servePackage(`<r><Chapters>${chapter('A', 'pdf')}</Chapters></r>`), ['No resources available!']],
])('says so after %s', async (_, arrange, messages) => {
  await arrange()
  await preview()
  await expect.poll(toasts).toEqual(messages)
  expect(cardTitles()).toEqual([])
})

test.each(['Service unavailable', '<r><packageMeta></r>'])('the zip with the unreadable text %s is deleted on the server', async text => {
  await servePackage(text)
  await preview()
  await expect.poll(deletedZips).toHaveLength(1)
})

test('a refused preview leaves a page that leads back', async () => {
  await preview('404')
  expect(toasts()).toEqual(['no data'])
  // The failed view is drawn before the error is thrown on, which is why the page still has a
  // heading and a way back.
  expect(headings()).toContain('The lesson could not be loaded')
  await tap('Back')
  await expect.poll(() => spies.back).toHaveBeenCalled()
})

test.each([
  ['docx', viewers.document, ['application/msword', true]],
  ['jpg', viewers.document, ['image/jpeg', true]],
  ['wma', viewers.audio, [true]],
  ['mpe', viewers.video, [true]],
])('opens "%s" in its viewer', async (extension, viewer, rest) => {
  // Resolves at once, so the tap opens no viewer and only the arguments count.
  viewer.mockResolvedValue()
  await servePackage(lessonOf(chapter('File', extension)))
  await preview()
  await tap('File')
  // A service method takes a single array, so this compares its whole content: the file's address,
  // then the remaining arguments.
  await expect.poll(() => viewer.mock.calls[0]?.[0]).toEqual([`file://${FOLDER}a.${extension}`, ...rest])
})

test('iOS opens a file in its launcher', async () => {
  // The rejection shows that an error of the launcher reaches the user as an alert.
  viewers.iosLauncher.mockRejectedValue(new Error('No viewer'))
  await preview('170201501', 'ios')
  await tap('Handout')
  await expect.poll(alerts).toEqual(['No viewer'])
  expect(await IsFileExists(viewers.iosLauncher.mock.calls[0]?.[0][0] ?? '')).toBe(true)
})

test('opens only web addresses as links, and says what it cannot open', async () => {
  const link = (title: string, href: string) => chapter(title, 'pdf', { type: 'LinkedResource', href })
  const outside = chapter('Outside', 'png', { href: '../../.Extracted/work.png' })
  await servePackage(
    lessonOf(link('Web', ' https://example.org/a '), link('Script', 'javascript:"https://"'), chapter('Flash', 'swf'), outside),
  )
  await preview()
  for (const title of ['Web', 'Script', 'Flash', 'Outside']) await tap(title)
  await expect.poll(alerts).toHaveLength(1)
  expect(spies.openWindow.mock.calls.map(([[page]]) => page)).toEqual([{ address: 'https://example.org/a' }])
  expect(toasts()).toEqual(['This link is not a web address and cannot be opened.', 'file not supported to Android'])
})
