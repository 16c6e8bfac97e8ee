import type { Message } from './messages'

/** A simulated student's reply to each action of the teacher. */
const reactions: Record<string, (student: string, message: Message) => Message | undefined> = {
  startSchedule(student, { studIds }) {
    const isMeant = !Array.isArray(studIds) || studIds.includes(student)
    return isMeant ? { action: 'resourceDownloaded', value: [student] } : undefined
  },
  launchClassQuiz(student, { businessIdentifier, value }) {
    const schedule = Object(value)[student]
    return schedule && { action: 'classQuizSubmitted', businessIdentifier, value: [schedule, '', '1'] }
  },
}

export const reactionOf = (student: string, message: Message) => reactions[message.action]?.(student, message)
