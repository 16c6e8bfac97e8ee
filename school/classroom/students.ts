/*
 * Maps a teacher's action to what one student's device sends back; quizzes are handed on to the
 * quiz script.
 */
import type { School } from '../handler'
import type { Message } from './messages'
import { leaveQuiz, takeQuiz } from './quizScript'
import type { StudentDevice } from './studentDevices'

/** A simulated student's replies to each action of the teacher. */
const reactions: Record<string, (student: StudentDevice, message: Message, school: School) => Message[]> = {
  startSchedule({ id }, { studIds }) {
    // Without a list everyone is meant, whereas an empty list means nobody.
    const isMeant = !Array.isArray(studIds) || studIds.includes(id)
    return isMeant ? [{ action: 'resourceDownloaded', value: [id] }] : []
  },
  launchClassQuiz: takeQuiz,
  exitClassQuiz: leaveQuiz,
}

/**
 * Actions without a reaction, such as `shareResource`, give an empty list.
 */
export const reactionsOf = (student: StudentDevice, message: Message, school: School) =>
  reactions[message.action]?.(student, message, school) ?? []
