import { isStorageFailure } from '../../base/sql/databaseAnswer'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../base/text/messages'
import { nameList } from '../../base/text/nameList'
import { exceptionOf, isUnreached, NoConnection, type Reply, replyOf, type TransportResult } from '../../base/wire/reply'
import type { AccountEvent } from '../../plugin/synchronisation'
import { callScreenWhenReady } from '../shell/screens'
import type { Item } from './items'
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

/** Returns the school's reply. Throws `NoConnection` if the school is out of reach, and another error if only this request failed. */
export function schoolReply(result: TransportResult): Reply {
  if (isUnreached(result)) throw new NoConnection(exceptionOf(result) || 'A page has come in place of the reply.')
  const reply = replyOf(result)
  if (reply.exception) throw new Error(reply.exception)
  return reply
}

/** An item that could not be synchronised, and why. */
export interface Failure {
  item: Item
  error: Error
}

/** Tells the teacher what is missing after a synchronisation that has brought everything else. */
export function reportMissing(failures: readonly Failure[]): Promise<void> {
  const names = nameList(failures.map(({ item }) => item.title))
  const isNetworkFailure = failures.some(({ error }) => error instanceof NoConnection)
  const log = isNetworkFailure ? 'network' : failures.map(({ error }) => String(error)).join('\n')
  return callScreenWhenReady('errorLogPopUp', `This could not be fetched: ${names}. Everything else is on this device.`, log)
}

/** Reports a failed synchronisation to the current page. */
export async function reportFailure(error: unknown, { withEnd }: { withEnd: boolean }): Promise<void> {
  if (error instanceof AccountChanged) return callScreenWhenReady(error.event)
  if (withEnd) await callScreenWhenReady('syncFailed')
  if (error instanceof NoConnection) await callScreenWhenReady('errorLogPopUp', ERROR_NETWORK_NOT_AVAILABLE, 'network')
  else await callScreenWhenReady('errorLogPopUp', isStorageFailure(error) ? error.message : SOMETHING_WRONG, String(error))
}

const SOMETHING_WRONG = 'Oops! Something went wrong! Please retry or help us improve your experience by sending an error report (2A)'
