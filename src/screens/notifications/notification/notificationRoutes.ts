/*
 * Chooses the page for a notification and fills the store with the keys that go with it. The keys
 * come first, because the later steps read some of them back. Quizzes and online classes are
 * reported as read and opened directly, while assigned work is searched for through the class
 * sections until a stored schedule turns up. Where nothing turns up, no redirect happens and the
 * caller's list stays.
 */
import { sql } from '../../../base/sql/sql'
import { lendChosenCourse } from '../../../base/store/chosenCourse'
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import { selectRecords } from '../../../database/access'
import { sendNotificationAssignWsRequest, sendNotificationReadWsRequest } from '../../../flows/notifications/notificationRequests'
import type { StoredNotification } from '../../../flows/notifications/storedNotifications'
import { redirect } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { CustomMessage } from '../../../plugin/toast'

/**
 * Type 4 is also among the assigned activities, so the order of the checks in `openNotification`
 * decides between them.
 */
const NOTIFICATION_TYPES_QUIZ = [4, 5]
const NOTIFICATION_TYPES_ASSIGNED_ACTIVITY = [2, 3, 4]
const NOTIFICATION_TYPES_ONLINE_CLASS = [30, 31, 37, 40, 41, 42]

export const isAboutAssignedWork = ({ isSystem, type }: StoredNotification) =>
  isSystem && NOTIFICATION_TYPES_ASSIGNED_ACTIVITY.includes(type)

/** Opens the page that a notification is about. The list stays if there is nothing to show. */
export async function openNotification(notification: StoredNotification): Promise<void> {
  storeKeys(notification)
  await requireNetwork()
  // A quiz of type 4 goes to the leaderboard; a system notification of type 4 that is no quiz
  // falls through to assigned work. Type 5 without the quiz flag ends at the details.
  if (notification.isQuiz && NOTIFICATION_TYPES_QUIZ.includes(notification.type)) return readAndOpen(notification, 'LeaderboardQuiz')
  if (isAboutAssignedWork(notification)) return openAssignedWork(notification)
  if (NOTIFICATION_TYPES_ONLINE_CLASS.includes(notification.type)) return readAndOpen(notification, 'VirtualClassroom')
  return redirect('notificationDetails')
}

function storeKeys({ id, isAutoSubmit, work }: StoredNotification): void {
  lendChosenCourse()
  const assetTypes: Partial<Record<string, AssetType>> = { ScormResource: 'LearningResources', Test: 'Test' }
  // "Other" makes `openAssignedWork` stop once the notification has been reported as read.
  store.set('assetTypeName', assetTypes[work.assetTypeName] ?? 'Other')
  store.set('notificationId', id)
  store.set('isAuto', isAutoSubmit)
  for (const key of ['planClassId', 'subjectId', 'scheduleId', 'scheduleDetailId'] as const) store.set(key, work[key])
}

async function readAndOpen(notification: StoredNotification, page: 'LeaderboardQuiz' | 'VirtualClassroom'): Promise<void> {
  // The result is ignored, so the page opens even if the school did not accept the reading.
  await sendNotificationReadWsRequest(notification)
  await redirect(page)
}

/**
 * With sections 7, 9 and 12 and 9 chosen, the search goes 9, 7, 12.
 */
async function openAssignedWork(notification: StoredNotification): Promise<void> {
  // A notification names no class section, so the chosen one comes first, and then the others with this subject.
  const sections = await selectRecords<{ id: string; subject: string | null }>(sql`
    select ClassSectionID as id, subjectname as subject from Subject where planclasid = ${notification.work.planClassId}
    order by ClassSectionID = ${store.get('ClassSectionId')} desc, ClassSectionID`)
  const [first] = sections
  // Without a stored subject for the class, it ends before the notification is reported as read.
  if (!first) return
  store.set('subjectName', ASCIIToString(first.subject))
  // This answer also decides whether the loop below sends any requests at all.
  let isAnswered = await sendNotificationReadWsRequest(notification)
  const assetType = store.get('assetTypeName')
  if (assetType !== 'Test' && assetType !== 'LearningResources') return
  for (const { id } of sections) {
    // On a dead line each request takes a minute, so after the first the rest goes by what is stored.
    if (isAnswered) isAnswered = await sendNotificationAssignWsRequest(id)
    if (await openStoredSchedule(assetType, id)) return
  }
  // The message needs every request to have been answered; after a failure, an empty result proves
  // nothing.
  if (isAnswered) await CustomMessage('No Notifications data')
}

/**
 * Each `rows` completes a select, bringing its last columns and its table, and names them `id` and
 * `name` so that both kinds can be handled alike.
 */
const evaluationRoutes = {
  Test: {
    rows: sql`TestId as id, TestName as name from Test`,
    idKey: 'TestId',
    nameKey: 'TestName',
    page: 'ManageTestScheduleUser',
  },
  LearningResources: {
    rows: sql`ScheduleDetailID as id, LessonResourceName as name from LessonResourceAssigned`,
    idKey: 'LearningResourceId',
    nameKey: 'LearningResourceName',
    page: 'ManageLearningResourceScheduleUser',
  },
} as const

type AssetType = keyof typeof evaluationRoutes

/** Opens the students of the schedule, if this class section has it. */
async function openStoredSchedule(assetType: AssetType, classSectionId: string): Promise<boolean> {
  const { rows, idKey, nameKey, page } = evaluationRoutes[assetType]
  // Of several matching schedules, the one with the latest start is taken.
  const [schedule] = await selectRecords<Record<'id' | 'name' | 'StartDate' | 'EndDate', string>>(sql`
    select StartDate, EndDate, ${rows}
    where UserID = ${store.get('UserID')} and subjectid = ${store.get('subjectId')} and ClassSectionID = ${classSectionId}
      and ScheduleId = ${store.get('scheduleDetailId')}
    order by StartDate desc`)
  // Nothing has been stored yet, so the next section can be tried with the keys intact.
  if (!schedule) return false
  // The chosen section moves to the one where the schedule was found.
  store.set('ClassSectionId', classSectionId)
  store.set(idKey, schedule.id)
  store.set(nameKey, ASCIIToString(schedule.name))
  store.set('AssetName', ASCIIToString(schedule.name))
  store.set('testAction', 'evaluate')
  store.set('evaluateStartDate', schedule.StartDate)
  store.set('evaluateEndDate', schedule.EndDate)
  store.set('EvaluationType', '')
  store.set('previousPageName', 'notification')
  await redirect(page)
  return true
}
