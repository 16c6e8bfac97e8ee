import { ShownFailure } from '../base/failure'
import { DatabaseError } from '../base/sql/databaseAnswer'
import { databaseFailureText, failureText } from '../base/text/messages'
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
    if (error.code === undefined) CustomMessage(failureText(message, error.message))
    else await notify(databaseFailureText(message, error.code, error.message))
    throw new ShownFailure(error.message)
  }
}
