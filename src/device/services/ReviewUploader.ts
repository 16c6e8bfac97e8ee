import type { Services } from '../../plugin/services'
import { uploadInBackground, uploadSchedules, uploadStudents } from '../uploader/uploader'

const idsIn = (list: string) => list.split(',').filter(Boolean)

export const StartReviewUploader: Services['StartReviewUploader'] = {
  StartReviewUploader: ([assignments, labActivities, tests]) =>
    uploadSchedules({ assignment: idsIn(assignments), labActivity: idsIn(labActivities), test: idsIn(tests) }),
  uploadStudents: ([scheduleUserIds]) => uploadStudents(scheduleUserIds),
  uploadAll: async () => void uploadInBackground(),
}
