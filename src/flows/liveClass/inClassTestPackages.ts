import { store } from '../../base/store/store'
import { toastFailure } from '../../frame/lifecycle/failures'
import { RefusedReply } from '../../webservice/zip'
import { fetchTestPackage } from '../tests/testPackage'

/**
 * Fetches the packages of the shown period's tests side by side, and passes each to `storePackage`. A failure is toasted,
 * except for a refusal, and stops no other test.
 */
export async function downloadAllTestDetails<Test extends { assetId: string }>(
  tests: readonly Test[],
  storePackage: (test: Test, content: Element) => Promise<void>,
): Promise<void> {
  const period = { classSectionId: store.get('ClassSectionId'), subjectId: store.get('subjectId'), topicId: store.get('chapterId') }
  const download = async (test: Test) => storePackage(test, await fetchTestPackage({ ...period, testId: test.assetId }, 'inClassQuestions'))
  const results = await Promise.allSettled(tests.map(download))
  for (const result of results) if (result.status === 'rejected' && !(result.reason instanceof RefusedReply)) toastFailure(result.reason)
}
