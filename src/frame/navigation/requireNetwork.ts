import { ERROR_NETWORK_NOT_AVAILABLE } from '../../base/text/messages'
import { networkCheck } from '../../plugin/network'
import { toastedFailure } from '../../plugin/toast'

/** Ends a step here that is of no use without a network, and tells the teacher so. */
export async function requireNetwork(): Promise<void> {
  if (!(await networkCheck())) throw toastedFailure(ERROR_NETWORK_NOT_AVAILABLE)
}
