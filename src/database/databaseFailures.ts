import { ShownFailure } from '../base/failure'
import { log } from '../base/log'
import { DatabaseError, isDeviceFull } from '../base/sql/databaseAnswer'
import { databaseFailureLogLine, databaseFailureText, failureLogLine, failureText } from '../base/text/messages'
import { CustomMessage } from '../plugin/toast'

/** Runs database work. On a `DatabaseError` it shows the message (as a toast by default) and throws a `ShownFailure`. */
export async function withErrorToast<T>(
  message: string,
  work: () => Promise<T>,
  notify: (text: string) => unknown = CustomMessage,
): Promise<T> {
  try {
    return await work()
  } catch (error) {
    if (!(error instanceof DatabaseError)) throw error
    if (error.code === undefined) {
      log.error(failureLogLine(message, error.message))
      CustomMessage(failureText(message, error.message))
    } else {
      log.error(databaseFailureLogLine(message, error.code, error.message))
      await notify(isDeviceFull(error) ? error.message : databaseFailureText(message, error.code, error.message))
    }
    throw new ShownFailure(error.message)
  }
}
