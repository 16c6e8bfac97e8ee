/*
 * Checks how media paths in lesson markup are rewritten to addresses in the repository, while web
 * addresses and running text stay as they are.
 */
import { beforeEach, expect, test } from 'vitest'
import { storeConfiguration } from '../../base/settings/configuration'
import { resetDevice, setKeys } from '../../testing/screen'
import { replacePreloadedTestImagePathForAndroid } from './lessonImages'

beforeEach(async () => {
  await resetDevice()
  storeConfiguration()
})

const REPOSITORY = new URL('files/storage/BriselVelmonta', document.baseURI).href

// In the first case the server folder and the doubled slash disappear and the space becomes %20. A
// path that climbs with .. ends as an empty src.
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
