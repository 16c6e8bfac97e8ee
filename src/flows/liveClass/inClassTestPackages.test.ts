import { beforeEach, expect, test } from 'vitest'
import { elementsOf } from '../../base/wire/xml'
import { setSchoolFaults, toasts } from '../../testing/device'
import { requests, resetDevice, setKeys } from '../../testing/screen'
import { downloadAllTestDetails } from './inClassTestPackages'

beforeEach(resetDevice)

test('goes on after a failed download, a refusal and a package that cannot be stored', async () => {
  setKeys({ UserID: 501, ClassSectionId: 17901, subjectId: 1702100, chapterId: 170201 })
  await setSchoolFaults([{ fault: 'brokenZip', operation: 'PreviewTests.zip', once: true }])
  const stored: string[] = []
  const tests = ['170201701', '404', '9900703', '9900702'].map(assetId => ({ assetId }))
  await downloadAllTestDetails(tests, async ({ assetId }, content) => {
    if (!elementsOf(content, 'Question').length) throw new Error('No questions')
    stored.push(assetId)
  })
  expect(stored).toEqual(['9900702'])
  expect(requests('PreviewTests')[0]).toContain('userid=" 501 " ClassSectionId="17901" SubjectId="1702100" TopicId=" 170201"')
  await expect.poll(toasts).toEqual([expect.stringMatching(/^Error: ./), 'Something went wrong. Please try again.'])
})
