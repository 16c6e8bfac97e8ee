import { ERROR_NETWORK_NOT_AVAILABLE } from '../../base/text/messages'
import { networkCheck } from '../../plugin/network'
import { toastedFailure } from '../../plugin/toast'

/** Shows a toast and throws a `ShownFailure` if the device is offline. */
export async function requireNetwork(): Promise<void> {
  if (!(await networkCheck())) throw toastedFailure(ERROR_NETWORK_NOT_AVAILABLE)
}
