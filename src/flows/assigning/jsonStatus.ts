import { ERROR_NETWORK_NOT_AVAILABLE } from '../../base/text/messages'
import type { Reply } from '../../base/wire/reply'
import { toastedFailure } from '../../plugin/toast'

/** Returns the `statusCode` in a reply's JSON, whatever its outer status. Shows a toast and throws if there is no readable answer. */
export function jsonStatusOf({ exception, data }: Reply): unknown {
  if (exception) throw toastedFailure(ERROR_NETWORK_NOT_AVAILABLE)
  try {
    return JSON.parse(data.textContent).statusCode
  } catch (error) {
    throw toastedFailure(`Error:${error instanceof Error ? error.message : error}`)
  }
}
