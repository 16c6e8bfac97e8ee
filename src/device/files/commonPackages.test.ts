import { beforeEach, expect, test, vi } from 'vitest'
import { PREPACKAGE_SUPPORTING_FILES } from '../../base/files/paths'
import { changeAtSchool, setSchoolFaults, startTestDevice } from '../../testing/device'
import { storedValue, storeValue } from '../storage/storedValues'
import { completeLessonImages, refreshCommonPackages } from './commonPackages'
import { contentRepository } from './storagePaths'
import { createStoredFolder, deleteStored, isStored } from './storedFiles'

const picture = (name: string) => `${contentRepository()}/LessonImages/${name}`
const storedPictures = () => Promise.all(['leaf.png', 'root.png'].map(name => isStored(picture(name))))

beforeEach(async () => {
  vi.restoreAllMocks()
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
  await refreshCommonPackages()
  expect(await storedPictures()).toEqual([true, true])
})

test('supporting files are refreshed even if the school no longer has pictures of lessons', async () => {
  storeValue('commonPackages', { 'LessonImages.zip': { size: 1, isSecondTry: false } })
  await createStoredFolder(`${contentRepository()}/${PREPACKAGE_SUPPORTING_FILES}`)
  const realFetch = fetch
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (address, init) =>
    String(address).includes('LessonImages') ? new Response('', { status: 404 }) : realFetch(address, init),
  )
  await refreshCommonPackages()
  expect(storedValue('commonPackages')).toHaveProperty(['Supporting Files.zip'])
})

test('an unchanged package is downloaded again only for a missing picture, and then only once', async () => {
  await refreshCommonPackages()
  await deleteStored(picture('leaf.png'))
  await refreshCommonPackages()
  expect(await isStored(picture('leaf.png'))).toBe(false)
  for (const isBack of [true, false]) {
    await completeLessonImages()
    expect(await isStored(picture('leaf.png'))).toBe(isBack)
    await deleteStored(picture('leaf.png'))
  }
})
