// The messages to the classroom. Each describes the period whose keys are stored, unless it is given a channel.
import { type ClassChannel, TEACHER_ROLE, TEACHER_ROLE_LETTER } from '../../base/liveClass/endingMessages'
import { type StoredKey, store } from '../../base/store/store'
import type { PeriodResource } from './periodResource'

const LESSON_KEYS = [
  'startEndTime',
  'chapterName',
  'LessonPlanAssetName',
  'startDate',
  'startTime',
  'endDate',
  'endTime',
  'subjectId',
  'SubjectName',
  'chapterId',
  'planClassId',
] as const

type Resource = Pick<PeriodResource, 'id' | 'stageCode'>

/** Returns these keys as members, without those that were never written. */
const stored = (...keys: StoredKey[]) => Object.fromEntries(keys.filter(store.has).map(key => [key, store.get(key)]))

/** Starts the class on the devices of these students, or of all if none is given. */
export const startScheduleMessage = (studIds: readonly string[]) => ({
  ...stored('businessIdentifier', 'lessonPlanAssetId', 'scheduleDetailId', 'clientId', ...LESSON_KEYS),
  teacherId: store.get('UserID'),
  classSecId: store.get('ClassSectionId'),
  action: 'startSchedule',
  ...(studIds.length ? { studIds } : {}),
})

export const activeUsersMessage = () => ({
  action: 'activeUsers',
  userRole: TEACHER_ROLE,
  userId: store.get('UserID'),
  ...stored('clientId', 'businessIdentifier'),
})

export const resourceMessage = (action: 'launchResource' | 'shareResource', { id, stageCode }: Resource) => ({
  role: TEACHER_ROLE,
  ...stored('businessIdentifier', 'scheduleDetailId', 'lessonPlanAssetId'),
  clientId: '',
  action,
  ...(action === 'launchResource' ? { subAction: 'start' } : {}),
  resourceId: id,
  ...stored(...LESSON_KEYS),
  StageId: stageCode,
})

interface ScheduledWork {
  resource: Resource
  scheduleId: string
  /** Each student's `ScheduleUserID`, by student id. */
  students: Readonly<Record<string, string>>
  /** Only for "assignAssests". */
  assigned?: { type: string; assetId: string }
}

/** Announces work that has been scheduled in class. The students' devices read `params` by position. */
export function inClassMessage(action: 'launchClassQuiz' | 'assignAssests' | 'shareResource', work: ScheduledWork) {
  const { resource, scheduleId, students, assigned } = work
  const params = [
    ...[TEACHER_ROLE, store.get('scheduleDetailId'), store.get('lessonPlanAssetId'), '', resource.id],
    ...LESSON_KEYS.map(key => store.get(key)),
    ...[scheduleId, resource.stageCode],
    ...(assigned ? [assigned.type, store.get('UserID'), assigned.assetId, store.get('ClassSectionId')] : []),
  ]
  return { action, role: TEACHER_ROLE, businessIdentifier: store.get('businessIdentifier'), value: { params, ...students } }
}

/** The eyes-on-teacher page's form of "stopSchedule", which names no period. */
export const eyesOnTeacherStopMessage = ({ businessIdentifier, lessonPlanAssetId, clientId }: ClassChannel) => ({
  role: TEACHER_ROLE_LETTER,
  businessIdentifier,
  lessonPlanAssetId,
  clientId,
  action: 'stopSchedule',
})
