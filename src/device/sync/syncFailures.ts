import { ERROR_NETWORK_NOT_AVAILABLE } from '../../base/text/messages'
import { callScreenWhenReady } from '../shell/screens'
import type { SyncReply } from './replyReader'

type AccountEvent = 'syncLoginAuthFailed' | 'syncLoginPasswordChanged' | 'syncUserPromoted' | 'syncUserDemoted'

/** The school says something about the teacher's account, and the app has to deal with that first. */
export class AccountChanged extends Error {
  override name = 'AccountChanged'
  constructor(readonly event: AccountEvent) {
    super(event)
  }
}

/** With another role, a teacher has other classes: everything begins anew. */
export function throwIfRoleChanged({ change }: SyncReply): void {
  if (change) throw new AccountChanged(change === 'promoted' ? 'syncUserPromoted' : 'syncUserDemoted')
}

/** The school could not be reached, or what came was not its answer. */
export class NoConnection extends Error {
  override name = 'NoConnection'
}

/** Tells the page that shows why a synchronisation ended too early. */
export async function reportFailure(error: unknown, { withEnd }: { withEnd: boolean }): Promise<void> {
  if (error instanceof AccountChanged) return callScreenWhenReady(error.event)
  if (withEnd) await callScreenWhenReady('syncFailed')
  if (error instanceof NoConnection) await callScreenWhenReady('errorLogPopUp', ERROR_NETWORK_NOT_AVAILABLE, 'network')
  else await callScreenWhenReady('errorLogPopUp', SOMETHING_WRONG, String(error))
}

const SOMETHING_WRONG = 'Oops! Something went wrong! Please retry or help us improve your experience by sending an error report (2A)'
