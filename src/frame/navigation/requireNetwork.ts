import { ERROR_NETWORK_NOT_AVAILABLE } from '../../base/text/messages'
import { networkCheck } from '../../plugin/network'
import { toastedFailure } from '../../plugin/toast'

/** Shows a toast and throws a `ShownFailure` if the device is offline. */
export async function requireNetwork(message = ERROR_NETWORK_NOT_AVAILABLE): Promise<void> {
  if (!(await networkCheck())) throw toastedFailure(message)
}
