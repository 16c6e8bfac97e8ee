// The messages that end what runs on the students' devices. Pages send them, and the device sends those that are late.
import type { ClassPart, ClassPeriod } from './startedClasses'

/** What addresses a message to the students of a period. */
export interface ClassChannel extends ClassPeriod {
  /** This device's own id at the classroom socket. */
  clientId: string
}

export const TEACHER_ROLE = 1
/** The role in the messages of the eyes-on-teacher page. */
export const TEACHER_ROLE_LETTER = 'T'

export function endingMessage(action: 'stopSchedule' | 'exitClassQuiz', channel: ClassChannel) {
  const { businessIdentifier, scheduleDetailId, lessonPlanAssetId, clientId } = channel
  return { role: TEACHER_ROLE, businessIdentifier, scheduleDetailId, lessonPlanAssetId, clientId, action }
}

export const eyesOnTeacherMessage = (subAction: 'start' | 'end', { businessIdentifier, clientId }: ClassChannel) => ({
  role: TEACHER_ROLE_LETTER,
  businessIdentifier,
  clientId,
  action: 'eyesOnTeacher',
  subAction,
})

const endings = {
  lock: (channel: ClassChannel) => eyesOnTeacherMessage('end', channel),
  quiz: (channel: ClassChannel) => endingMessage('exitClassQuiz', channel),
  class: (channel: ClassChannel) => endingMessage('stopSchedule', channel),
}

export const messageThatEnds = (part: ClassPart, channel: ClassChannel) => endings[part](channel)
