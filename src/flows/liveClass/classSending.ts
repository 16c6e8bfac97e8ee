import { SendEnding, SendSocketMessage } from '../../plugin/socket'
import { CustomMessage, toastedFailure } from '../../plugin/toast'

export const STUDENTS_NOT_REACHED = 'Couldnt connect to students'

/** Sends a message. Shows a toast and rejects if there is no connection. */
export const sendToStudents = (message: { action: string }) =>
  SendSocketMessage(message).catch(() => {
    throw toastedFailure(STUDENTS_NOT_REACHED)
  })

/** Returns whether the classroom has received the ending. If not, it shows a toast, and the device sends it later. */
export const sendEnding = (message: { action: string }): Promise<boolean> =>
  SendEnding(message).then(
    () => true,
    () => {
      CustomMessage(STUDENTS_NOT_REACHED)
      return false
    },
  )
