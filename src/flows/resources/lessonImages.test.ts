import { beforeEach, expect, test, vi } from 'vitest'
import { storeConfiguration } from '../../base/settings/configuration'
import { services } from '../../device/services'
import { setSchoolFaults, toasts } from '../../testing/device'
import { alerts, openedPages, resetDevice, setKeys } from '../../testing/screen'
import { downloadPrelodedLessonImages, replacePreloadedTestImagePathForAndroid } from './lessonImages'

const isOnline = vi.spyOn(navigator, 'onLine', 'get')

beforeEach(async () => {
  await resetDevice()
  storeConfiguration()
})

test('the images are downloaded once, and then the lesson opens offline too', async () => {
  await downloadPrelodedLessonImages()
  isOnline.mockReturnValue(false)
  await downloadPrelodedLessonImages()
  expect(openedPages()).toEqual(['LessonPreview', 'LessonPreview'])
})

test.each([
  ['offline', () => isOnline.mockReturnValue(false), 'No network connection please try again later'],
  [
    'after a failed download',
    () => setSchoolFaults([{ fault: 'brokenZip', operation: 'prePackaged.zip' }]),
    'The lesson images could not be downloaded, please try again',
  ],
  [
    'without a repository',
    () => vi.spyOn(services.Downloader, 'CheckAndCreatePreloadedContentRepository').mockRejectedValue(new Error('No room')),
    "Create a folder 'BriselVelmonta' in device and download.",
  ],
])('%s the lesson stays closed, with a message', async (_, arrange, message) => {
  await arrange()
  await expect(downloadPrelodedLessonImages()).rejects.toThrow(message)
  expect([[...alerts(), ...toasts()], openedPages()]).toEqual([[message], []])
})

const REPOSITORY = new URL('files/storage/BriselVelmonta', document.baseURI).href

test.each([
  ['<img src="/zq_rootrepository//LessonImages/a b.png">', `<img src="${REPOSITORY}/LessonImages/a%20b.png">`],
  [
    "<matimage uri='LessonImages/a.png'></matimage> https://a.org/var",
    `<img src='${REPOSITORY}/LessonImages/a.png'></img> https://a.org/var`,
  ],
  ['<img src="https://a.org/a.png"> src="text"', '<img src="https://a.org/a.png"> src="text"'],
  ['<img src="../../secret.png">', '<img src="">'],
])('points the media of %s at the repository', (markup, expected) => {
  setKeys({ preLoadedDirectoryPath: '/storage/BriselVelmonta' })
  expect(replacePreloadedTestImagePathForAndroid(markup)).toBe(expected)
})
