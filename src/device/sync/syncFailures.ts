import { ERROR_NETWORK_NOT_AVAILABLE } from '../../base/text/messages'
import type { AccountEvent } from '../../plugin/synchronisation'
import { callScreenWhenReady } from '../shell/screens'
import type { SyncReply } from './replyReader'

/** Thrown when the school reports an account event, which must be handled before synchronising further. */
export class AccountChanged extends Error {
  override name = 'AccountChanged'
  constructor(readonly event: AccountEvent) {
    super(event)
  }
}

/** Throws if the teacher was promoted or demoted: the classes differ then, and the first synchronisation must run again. */
export function throwIfRoleChanged({ change }: SyncReply): void {
  if (change) throw new AccountChanged(change === 'promoted' ? 'syncUserPromoted' : 'syncUserDemoted')
}

/** Thrown when the school is unreachable or the response is not a valid reply. */
export class NoConnection extends Error {
  override name = 'NoConnection'
}

/** Reports a failed synchronisation to the current page. */
export async function reportFailure(error: unknown, { withEnd }: { withEnd: boolean }): Promise<void> {
  if (error instanceof AccountChanged) return callScreenWhenReady(error.event)
  if (withEnd) await callScreenWhenReady('syncFailed')
  if (error instanceof NoConnection) await callScreenWhenReady('errorLogPopUp', ERROR_NETWORK_NOT_AVAILABLE, 'network')
  else await callScreenWhenReady('errorLogPopUp', SOMETHING_WRONG, String(error))
}

const SOMETHING_WRONG = 'Oops! Something went wrong! Please retry or help us improve your experience by sending an error report (2A)'
