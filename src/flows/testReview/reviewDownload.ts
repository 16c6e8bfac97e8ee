import { DOWNLOADED_TEST_REVIEW, TEST_SUBMITTED } from '../../base/codes/submissionStates'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { selectRecords } from '../../database/access'
import { busy } from '../../frame/lifecycle/busy'
import { CustomMessage } from '../../plugin/toast'
import { fetchReviewPackage, type WantedAttempt } from './reviewPackage'

/**
 * Downloads a test's questions and the answers of all who have submitted, for reviewing without a network. Returns false if
 * nobody has submitted. Rejects after a toast, and then keeps the earlier download.
 */
export const TestDownloadClicked = (testId: string): Promise<boolean> =>
  busy(async () => {
    store.set('TestId', testId)
    const attempts = await selectRecords<WantedAttempt>(sql`
      select distinct StudentID as studentId, AssetId as assetId, ScheduleUserID as scheduleUserId
      from TestReportUserDetails where TestId = ${testId} and status = ${TEST_SUBMITTED}`)
    if (!attempts.length) {
      CustomMessage('No submitted schedules to download')
      store.set('inclassQuizStatus', '')
      return false
    }
    await fetchReviewPackage(testId, attempts, DOWNLOADED_TEST_REVIEW)
    return true
  })
