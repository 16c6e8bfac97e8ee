import { store } from '../../base/store/store'
import { toastFailure } from '../../frame/lifecycle/failures'
import { RefusedReply } from '../../webservice/zip'
import { fetchTestPackage } from '../tests/testPackage'

/**
 * Fetches the packages of the shown period's tests one after another, and passes each to `storePackage`. A failure is
 * toasted, except for a refusal, and the next test follows in every case.
 */
export async function downloadAllTestDetails<Test extends { assetId: string }>(
  tests: readonly Test[],
  storePackage: (test: Test, content: Element) => Promise<void>,
): Promise<void> {
  const period = { classSectionId: store.get('ClassSectionId'), subjectId: store.get('subjectId'), topicId: store.get('chapterId') }
  for (const test of tests) {
    try {
      await storePackage(test, await fetchTestPackage({ ...period, testId: test.assetId }, 'inClassQuestions'))
    } catch (error) {
      if (!(error instanceof RefusedReply)) toastFailure(error)
    }
  }
}
