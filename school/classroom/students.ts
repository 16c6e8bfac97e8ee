import type { School } from '../handler'
import type { Message } from './messages'
import type { StudentDevice } from './studentDevices'

/** A simulated student's replies to each action of the teacher. */
const reactions: Record<string, (student: StudentDevice, message: Message, school: School) => Message[]> = {
  startSchedule({ id }, { studIds }) {
    const isMeant = !Array.isArray(studIds) || studIds.includes(id)
    return isMeant ? [{ action: 'resourceDownloaded', value: [id] }] : []
  },
  launchClassQuiz({ id }, { businessIdentifier, value }) {
    const schedule = Object(value)[id]
    return schedule ? [{ action: 'classQuizSubmitted', businessIdentifier, value: [schedule, '', '1'] }] : []
  },
}

export const reactionsOf = (student: StudentDevice, message: Message, school: School) =>
  reactions[message.action]?.(student, message, school) ?? []
