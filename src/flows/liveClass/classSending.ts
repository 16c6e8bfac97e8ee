import { ShownFailure } from '../../base/failure'
import { SendEnding, SendSocketMessage } from '../../plugin/socket'
import { CustomMessage, toastedFailure } from '../../plugin/toast'

export const STUDENTS_NOT_REACHED = 'Couldnt connect to students'

/** Whether the teacher is leaving the class, or has left it. */
let isLeaving = false

export function setLeavingClass(value: boolean): void {
  isLeaving = value
}

/** Ends the calling steps, without a message, if the teacher is leaving the class. */
export function stopIfLeaving(): void {
  if (isLeaving) throw new ShownFailure('The teacher is leaving the class.')
}

/**
 * Sends whatever begins something on the students' devices. While the teacher leaves the class it sends nothing, since that would run on
 * after the end. Shows a toast and rejects if there is no connection.
 */
export async function sendToStudents(message: { action: string }): Promise<void> {
  stopIfLeaving()
  await SendSocketMessage(message).catch(() => {
    throw toastedFailure(STUDENTS_NOT_REACHED)
  })
}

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
