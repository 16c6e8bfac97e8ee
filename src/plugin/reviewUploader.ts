import type { Rejection } from '../base/marks/rejection'
import { native } from './bridge'

/**
 * - accepted: the school has confirmed everything; nothing of this student waits.
 * - refused: the school has answered without accepting, and the student goes on waiting; or the work was sent back, and the marks
 *   are withdrawn. A toast has said so.
 * - waiting: there was no answer, or nobody is signed in. The uploader tries again by itself.
 */
export type UploadOutcome = 'accepted' | 'refused' | 'waiting'

/** Outcomes by `ScheduleUserID`. A `failed` student waits too, after a server error or an unusable reply. */
export type UploadOutcomes = Record<string, UploadOutcome | 'failed'>

/** Schedule ids of each kind, joined by commas. */
type ScheduleIdLists = [assignments: string, labActivities: string, tests: string]

interface ReviewUploader {
  StartReviewUploader(args: ScheduleIdLists): Promise<UploadOutcomes>
  uploadStudents(args: [scheduleUserIds: readonly string[]]): Promise<UploadOutcomes>
  uploadAll(args: []): Promise<void>
  holdStudent(args: [scheduleUserId: string]): Promise<void>
  releaseStudent(args: [scheduleUserId: string]): Promise<void>
  rejectWork(args: [Rejection]): Promise<void>
}

declare module './services' {
  interface Services {
    StartReviewUploader: ReviewUploader
  }
}

/** Uploads what waits in these schedules and shows how that ended. The upload goes on if the page is left. */
export const StartReviewUploader = (lists: ScheduleIdLists) => native('StartReviewUploader', 'StartReviewUploader', lists)

/** Uploads what waits for these students, without waiting for a long run to end. Every student gets an outcome. */
export const uploadStudents = (scheduleUserIds: readonly string[]) => native('StartReviewUploader', 'uploadStudents', [scheduleUserIds])

/** Starts uploading everything that waits, and resolves at once. */
export const uploadAllWaitingMarks = () => native('StartReviewUploader', 'uploadAll', [])

/**
 * Lets nothing of a student go out until the returned function is called, or the page ends. Resolves once an upload under way has
 * ended.
 */
export async function holdStudent(scheduleUserId: string): Promise<() => void> {
  const release = () => void native('StartReviewUploader', 'releaseStudent', [scheduleUserId])
  addEventListener('pagehide', release)
  await native('StartReviewUploader', 'holdStudent', [scheduleUserId])
  return release
}

/** Sends work back to its student. Rejects with what to tell the teacher unless the school has done so. */
export const rejectWork = (rejection: Rejection) => native('StartReviewUploader', 'rejectWork', [rejection])
