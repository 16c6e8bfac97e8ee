/*
 * Reports a failed piece of database work in a fixed order: log, message, then a `ShownFailure`
 * for the caller. Other errors pass through unchanged.
 */
import { ShownFailure } from '../base/failure'
import { log } from '../base/log'
import { DatabaseError, isStorageFailure } from '../base/sql/databaseAnswer'
import { databaseFailureLogLine, databaseFailureText, failureLogLine, failureText } from '../base/text/messages'
import { CustomMessage } from '../plugin/toast'

/** Runs database work. On a `DatabaseError` it shows the message (as a toast by default) and throws a `ShownFailure`. */
export async function withErrorToast<T>(
  message: string,
  work: () => Promise<T>,
  notify: (text: string) => unknown = CustomMessage,
): Promise<T> {
  try {
    // Without `await`, a rejection would bypass this `catch`.
    return await work()
  } catch (error) {
    if (!(error instanceof DatabaseError)) throw error
    const { code, message: reason } = error
    if (code === undefined) {
      log.error(failureLogLine(message, reason))
      CustomMessage(failureText(message, reason))
    } else {
      log.error(databaseFailureLogLine(message, code, reason))
      // Awaited so that an alert holds back the throw until it is dismissed. A storage failure
      // shows its bare reason.
      await notify(isStorageFailure(error) ? reason : databaseFailureText(message, code, reason))
    }
    throw new ShownFailure(reason)
  }
}
