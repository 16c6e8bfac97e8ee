import { ERROR_NETWORK_NOT_AVAILABLE } from '../base/messages'
import { networkCheck } from '../plugin/network'
import { told } from '../plugin/toast'

/** Ends a step here that is of no use without a network, and tells the teacher so. */
export async function needNetwork(): Promise<void> {
  if (!(await networkCheck())) throw told(ERROR_NETWORK_NOT_AVAILABLE)
}
