import type { ClassChannel } from '../../base/liveClass/endingMessages'
import type { ClassPeriod } from '../../base/liveClass/startedClasses'
import { alertedFailure } from '../../plugin/dialogs'
import { getLiveClassIdentity, setLiveClassIdentity } from '../../plugin/storedValues'

/** Returns the channel that the device has stored. Shows an alert and rejects if that fails. */
export async function readClassChannel(): Promise<ClassChannel> {
  const identity = await getLiveClassIdentity().catch(alertFailure)
  return {
    businessIdentifier: identity.TeacherConnect_BusinessIdentifier,
    scheduleDetailId: identity.TeacherConnect_ScheduleDetailId,
    lessonPlanAssetId: identity.TeacherConnect_LessonPlanAssetId,
    clientId: identity.clientId,
  }
}

/** Stores a period's channel on the device, which adds its client id. Shows an alert and rejects if that fails. */
export const storeClassChannel = ({ businessIdentifier, lessonPlanAssetId, scheduleDetailId }: ClassPeriod) =>
  setLiveClassIdentity(businessIdentifier, lessonPlanAssetId, scheduleDetailId).catch(alertFailure)

async function alertFailure(): Promise<never> {
  throw await alertedFailure('failure')
}
