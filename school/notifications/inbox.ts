// One visitor's notifications: the world's, with what that visitor has read and deleted.
import type { School } from '../handler'
import { DAY } from '../platformTime'
import { visitorRecord } from '../records'
import { anyText, exactly, id } from '../soap/values'
import { teacherOf } from '../world/find'
import type { Notification } from '../world/types/notificationTypes'

export type SentNotification = Notification & { sentOn: number }

export const inbox = visitorRecord('notifications', world => {
  const now = Date.now()
  return new Map<string, SentNotification>(world.notifications.map(each => [each.id, { ...each, sentOn: now - each.ageInDays * DAY }]))
})

/** A teacher's notifications, newest first. */
export function notificationsOf(school: School, teacherId: string): SentNotification[] {
  const teacher = teacherOf(school.world, teacherId)
  return [...inbox(school).values()].filter(each => each.teacherId === teacher.id)
}

export const countsOf = (notifications: readonly Notification[]) => ({
  total: notifications.length,
  unread: notifications.filter(({ isRead }) => !isRead).length,
})

/** The counts behind a teacher's badge; undefined where the platform has never counted. */
export const badgeCountsOf = (school: School, teacherId: string) =>
  teacherOf(school.world, teacherId).hasNotificationCounts ? countsOf(notificationsOf(school, teacherId)) : undefined

/** The attributes by which a request names one notification. */
export const namingValues = { userId: id, notificationId: id, notificationTypes: anyText, role: exactly('Teacher') }

export const findNotification = (school: School, { userId, notificationId }: { userId: string; notificationId: string }) =>
  notificationsOf(school, userId).find(each => each.id === notificationId)
