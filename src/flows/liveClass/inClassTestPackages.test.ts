/*
 * Runs four downloads that meet different fates in one call, and checks that each ends without
 * holding up the others and that only real failures are toasted.
 */
import { beforeEach, expect, test } from 'vitest'
import { elementsOf } from '../../base/wire/xml'
import { setSchoolFaults, toasts } from '../../testing/device'
import { holdNext } from '../../testing/marks'
import { requests, resetDevice, setKeys } from '../../testing/screen'
import { downloadAllTestDetails } from './inClassTestPackages'

beforeEach(resetDevice)

test('a slow download, a failed one, a refusal and a package that cannot be stored hold up no other', async () => {
  setKeys({ UserID: 501, ClassSectionId: 17901, subjectId: 1702100, chapterId: 170201 })
  const slow = holdNext('reply', 'PreviewTests')
  const arrived: string[] = []
  const tests = ['170201701', '404', '9900703', '9900702'].map(assetId => ({ assetId }))
  const download = downloadAllTestDetails(tests, async ({ assetId }, content) => {
    arrived.push(assetId)
    if (!elementsOf(content, 'Question').length) throw new Error('No questions')
  })
  // Both packages are handed over while the reply for the first test is still held, which shows
  // that the downloads run side by side.
  await expect.poll(() => arrived.toSorted()).toEqual(['9900702', '9900703'])
  // Must be set before the release, so that the held download is the one that meets the broken
  // zip.
  await setSchoolFaults([{ fault: 'brokenZip', operation: 'PreviewTests.zip', once: true }])
  slow.release()
  await download
  expect(arrived).toHaveLength(2)
  expect(requests('PreviewTests')[0]).toContain('userid=" 501 " ClassSectionId="17901" SubjectId="1702100" TopicId=" 170201"')
  // Three of the four tests fail, but the refusal gets no toast.
  await expect.poll(toasts).toEqual([expect.stringMatching(/^Error: ./), 'Something went wrong. Please try again.'])
})
