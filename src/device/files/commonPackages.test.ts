/*
 * Checks when the shared packages are downloaded again and when the stored ones are kept. A
 * picture in storage is the evidence: if a deleted one returns, the package was downloaded, and if
 * it stays away, the package counted as unchanged.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { PREPACKAGE_SUPPORTING_FILES } from '../../base/files/paths'
import { prePackagedAddress } from '../../base/wire/serverAddress'
import { changeAtSchool, setSchoolFaults, startTestDevice } from '../../testing/device'
import { storedValue, storeValue } from '../storage/storedValues'
import { completeLessonImages, completeSupportingFiles, isSameVersion, refreshCommonPackages } from './commonPackages'
import { downloadContentFiles } from './downloads'
import { contentRepository } from './storagePaths'
import { createStoredFolder, deleteStored, isStored } from './storedFiles'

const picture = (name: string) => `${contentRepository()}/LessonImages/${name}`
const storedPictures = () => Promise.all(['leaf.png', 'root.png'].map(name => isStored(picture(name))))

beforeEach(async () => {
  vi.restoreAllMocks()
  // Without a noted version a package counts as changed, so the first refresh of a test downloads
  // it.
  localStorage.removeItem('device.commonPackages')
  startTestDevice()
  await setSchoolFaults([])
})

test('the pictures of new lessons come with the next refresh, and a failure keeps what there is', async () => {
  await refreshCommonPackages()
  expect(await storedPictures()).toEqual([true, false])
  await changeAtSchool('lesson', { lessonId: '170201501', text: 'Look at the roots.', picture: 'root.png' })
  await setSchoolFaults([{ fault: 'brokenZip', operation: 'prePackaged.zip' }])
  await refreshCommonPackages()
  expect(await storedPictures()).toEqual([true, false])
  await setSchoolFaults([])
  // A version is noted only after a successful download, so the failed attempt does not keep this
  // refresh from fetching root.png.
  await refreshCommonPackages()
  expect(await storedPictures()).toEqual([true, true])
})

const [MONDAY, TUESDAY] = ['Mon, 29 Jun 2026 08:00:00 GMT', 'Tue, 30 Jun 2026 08:00:00 GMT']
const DAY = 24 * 60 * 60_000
const unsaid = { total: 0, lastModified: '', tag: '' }

// The first of size, date and tag that can be compared decides. A size of 500 is the same despite
// Tuesday's date, and an equal date outweighs another tag and an age of 99 days. With nothing to
// compare, the age has to be below 7 days, so exactly 7 days is too old. In the last case the
// missing time counts as 0, which is 1970.
test.each([
  ['of the same size', {}, { total: 500, lastModified: TUESDAY }, 0, true],
  ['of another size', {}, { total: 501, lastModified: MONDAY }, 0, false],
  ['without a size, but of the same date', {}, { lastModified: MONDAY, tag: '"b"' }, 99 * DAY, true],
  ['without a size, and of another date', {}, { lastModified: TUESDAY, tag: '"a"' }, 0, false],
  ['with only the same tag', {}, { tag: '"a"' }, 99 * DAY, true],
  ['with only another tag', {}, { tag: '"b"' }, 0, false],
  ['that nothing tells of, after a day', {}, {}, DAY, true],
  ['that nothing tells of, after a week', {}, {}, 7 * DAY, false],
  [
    'that nothing tells of, stored by an earlier version of the app',
    { lastModified: undefined, tag: undefined, time: undefined },
    {},
    0,
    false,
  ],
])('a package %s', (_, stored, sent, age, isSame) => {
  const time = Date.parse(MONDAY)
  // The case's own fields come last, so that its undefined values replace the defaults.
  const known = { size: 500, lastModified: MONDAY, tag: '"a"', time, isSecondTry: false, ...stored }
  expect(isSameVersion(known, { ...unsaid, ...sent }, time + age)).toBe(isSame)
})

test('an unchanged package is not downloaded again if its server sends no size', async () => {
  await refreshCommonPackages()
  await deleteStored(picture('leaf.png'))
  const realFetch = fetch
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (address, init) => {
    const reply = await realFetch(address, init)
    // Headers are listed with lower-case names, so this comparison finds the length however the
    // server wrote it.
    return new Response(reply.body, { headers: [...reply.headers].filter(([name]) => name !== 'content-length') })
  })
  await refreshCommonPackages()
  expect(await isStored(picture('leaf.png'))).toBe(false)
})

test('supporting files are refreshed even if the school no longer has pictures of lessons', async () => {
  // With a version noted, the refresh first asks the school for its present one and meets the 404
  // there.
  storeValue('commonPackages', { 'LessonImages.zip': { size: 1, isSecondTry: false } })
  // The supporting files are refreshed only if this folder exists.
  await createStoredFolder(`${contentRepository()}/${PREPACKAGE_SUPPORTING_FILES}`)
  const realFetch = fetch
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (address, init) =>
    String(address).includes('LessonImages') ? new Response('', { status: 404 }) : realFetch(address, init),
  )
  await refreshCommonPackages()
  // The name is in an array because a plain string would be split at its dot.
  expect(storedValue('commonPackages')).toHaveProperty(['Supporting Files.zip'])
})

test('an unchanged package is downloaded again only for a missing picture, and then only once', async () => {
  await refreshCommonPackages()
  await deleteStored(picture('leaf.png'))
  await refreshCommonPackages()
  expect(await isStored(picture('leaf.png'))).toBe(false)
  // In the first round the package is unchanged but not yet a second try, so it is fetched and
  // noted as one. In the second round that note prevents another download.
  for (const isBack of [true, false]) {
    await completeLessonImages()
    expect(await isStored(picture('leaf.png'))).toBe(isBack)
    await deleteStored(picture('leaf.png'))
  }
})

test('a page and an activity that need the supporting files at the same time share one download, and the next after a failure', async () => {
  const operation = 'prePackaged.zip'
  await setSchoolFaults([
    { fault: 'slow', operation, milliseconds: 1000, once: true },
    { fault: 'serverError', operation, once: true },
  ])
  const fileName = 'Supporting Files.zip'
  const needThem = async () => {
    // The server error happens once. Two separate downloads would therefore not both fail, so two
    // rejections show that they shared one.
    const ends = [completeSupportingFiles(), downloadContentFiles([prePackagedAddress() + fileName, fileName, ''])]
    return (await Promise.allSettled(ends)).map(({ status }) => status)
  }
  expect(await needThem()).toEqual(['rejected', 'rejected'])
  // A download is forgotten as soon as it ends, even by failing, so this round starts a new one.
  expect(await needThem()).toEqual(['fulfilled', 'fulfilled'])
})
