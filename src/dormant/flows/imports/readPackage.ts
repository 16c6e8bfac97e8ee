import { log } from '../../../base/log'
import { ERROR_PARSING_XML_FAILED, failureText } from '../../../base/text/messages'
import { toastedFailure } from '../../../plugin/toast'

/** Runs a package's reader. If that throws, it shows and logs the error, calls the host page's hook and rejects. */
export async function readPackage<Result>(read: () => Result, afterFailure: () => unknown): Promise<Result> {
  try {
    return read()
  } catch (error) {
    const message = failureText(ERROR_PARSING_XML_FAILED, error instanceof Error ? error.message : String(error))
    const failure = toastedFailure(message)
    log.error(message)
    await afterFailure()
    throw failure
  }
}
