import { ShownFailure } from '../base/failure'
import { DatabaseError } from '../base/sql/databaseAnswer'
import { databaseFailureText, failureText } from '../base/text/messages'
import { CustomMessage } from '../plugin/toast'

/** Tells the teacher when work on the database fails, and ends the steps that wait for it. */
export async function withErrorToast<T>(
  failed: string,
  work: () => Promise<T>,
  tell: (text: string) => unknown = CustomMessage,
): Promise<T> {
  try {
    return await work()
  } catch (error) {
    if (!(error instanceof DatabaseError)) throw error
    if (error.code === undefined) CustomMessage(failureText(failed, error.message))
    else await tell(databaseFailureText(failed, error.code, error.message))
    throw new ShownFailure(error.message)
  }
}
