import { SendEnding, SendSocketMessage } from '../../plugin/socket'
import { CustomMessage, toastedFailure } from '../../plugin/toast'

export const STUDENTS_NOT_REACHED = 'Couldnt connect to students'

/** Sends a message. Shows a toast and rejects if there is no connection. */
export const sendToStudents = (message: { action: string }) =>
  SendSocketMessage(message).catch(() => {
    throw toastedFailure(STUDENTS_NOT_REACHED)
  })

/** Sends an end of what this device has not begun. It is not owed: later, it would reach a class that goes on elsewhere, or the next one. */
export const sendEndingOnce = (message: { action: string }): Promise<'received' | 'owed'> =>
  SendSocketMessage(message).then(
    () => 'received',
    () => 'owed',
  )

/**
 * Returns whether the classroom has received the ending. "tooLate": the students may be in their next class, so nothing was sent.
 * "owed": a toast says that they cannot be reached, and the device sends it later.
 */
export const sendEnding = (message: { action: string }): Promise<'received' | 'tooLate' | 'owed'> =>
  SendEnding(message).then(
    isSent => (isSent ? 'received' : 'tooLate'),
    () => {
      CustomMessage(STUDENTS_NOT_REACHED)
      return 'owed'
    },
  )

export type EndingSender = (message: { action: string }) => ReturnType<typeof sendEnding>
