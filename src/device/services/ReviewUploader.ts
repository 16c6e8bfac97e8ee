/*
 * Passes the pages' requests about uploading and rejecting student work on to the uploader, which
 * does the work and keeps track of held students.
 */
import type { Services } from '../../plugin/services'
import { rejectWork } from '../uploader/rejections'
import { holdStudent, releaseStudent, uploadInBackground, uploadSchedules, uploadStudents } from '../uploader/uploader'

/**
 * Drops empty parts, since splitting an empty text gives one empty id: '4,,7' becomes `['4',
 * '7']`, and an empty list stays empty.
 */
const idsIn = (list: string) => list.split(',').filter(Boolean)

export const StartReviewUploader: Services['StartReviewUploader'] = {
  StartReviewUploader: ([assignments, labActivities, tests]) =>
    uploadSchedules({ assignment: idsIn(assignments), labActivity: idsIn(labActivities), test: idsIn(tests) }),
  uploadStudents: ([scheduleUserIds]) => uploadStudents(scheduleUserIds),
  holdStudent: ([scheduleUserId]) => holdStudent(scheduleUserId),
  releaseStudent: async ([scheduleUserId]) => releaseStudent(scheduleUserId),
  rejectWork: ([rejection]) => rejectWork(rejection),
  // Answers at once, without waiting for the upload; the caller does not learn how it ends.
  uploadAll: async () => void uploadInBackground(),
}
