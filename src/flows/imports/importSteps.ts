import { log } from '../../base/log'
import { ERROR_PARSING_XML_FAILED, failureText } from '../../base/text/messages'
import type { Reply } from '../../base/wire/reply'
import { toastedFailure } from '../../plugin/toast'
import { hndlWSResp, isRequestFailure, type ZipStep } from '../../webservice/zip'

/** Returns the content of a reply, or nothing if the request or its download failed or the school refused it. */
export async function contentIfAny(reply: Reply, step?: ZipStep): Promise<Element | undefined> {
  try {
    return await hndlWSResp(reply, step)
  } catch (error) {
    if (isRequestFailure(error)) return undefined
    throw error
  }
}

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
