import { store } from '../../../base/store/store'
import { attributeOf, elementsOf, xml } from '../../../base/wire/xml'
import { busy } from '../../../frame/lifecycle/busy'
import { CustomMessage } from '../../../plugin/toast'
import type { ActivityHost, ListedActivity } from './listedActivity'
import { insertPracticeDetails } from './practiceCopy'
import { requestContent } from './requestContent'

export const SUBMISSIONS_OVER = 'No. of submissions over'

/** Asks the server for a new attempt of a completed practice test, copies the test for it and opens it. */
export async function toLoadPracticeTest(
  completed: ListedActivity,
  scheduleDetailId: string,
  host: ActivityHost,
  onFailure: () => unknown,
): Promise<void> {
  store.set('existingPracticeTestSchdeuleUserId', completed.scheduleUserId)
  // Busy, so that a second tap cannot use up another submission.
  const content = await busy(() =>
    requestContent(
      xml`<onFlyTestSchedules><onFlyTestSchedule testAssetId="${completed.assetId}" scheduleDetailId="${scheduleDetailId}" userId="${store.get('UserID')}"></onFlyTestSchedule></onFlyTestSchedules>`,
    ),
  )
  if (!content) await onFailure()
  else for (const schedule of elementsOf(content, 'onFlyTestSchedule')) await startAttempt(completed, schedule, host)
}

async function startAttempt(completed: ListedActivity, schedule: Element, host: ActivityHost): Promise<void> {
  const scheduleDetailId = attributeOf(schedule, 'scheduleDetailId')
  const scheduleUserId = attributeOf(schedule, 'scheduleUserId')
  if (!Number(scheduleDetailId) || !Number(scheduleUserId)) return CustomMessage(SUBMISSIONS_OVER)
  store.set('scheduleDetailId', scheduleDetailId)
  store.set('scheduleUserId', scheduleUserId)
  const downloadState = await busy(() => insertPracticeDetails(completed.scheduleUserId, Number(scheduleUserId)))
  if (downloadState === undefined) return
  // Only after the copy: a row that names an attempt which is not stored would ignore every further tap.
  host.updateRows(completed.scheduleUserId, { scheduleUserId, downloadState })
  await host.testClick(completed.assetId, scheduleUserId, completed.name, downloadState)
}
