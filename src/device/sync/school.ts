import { signInRefusals } from '../../base/codes/signInRefusals'
import { unwrapOutcome } from '../../base/sql/databaseAnswer'
import { requestDocument, soapAction, soapEnvelope } from '../../base/wire/envelope'
import type { Reply } from '../../base/wire/reply'
import { xml } from '../../base/wire/xml'
import { workerClient } from '../concurrency/workerClient'
import { refusalBehind } from '../network/session'
import { cancelRequests, sendEnvelope } from '../network/transport'
import { readAccount } from './account'
import { fetchReplyZip } from './fetchReplyZip'
import type { Item } from './items'
import type { SyncReply } from './replyReader'
import { resender } from './resend'
import type { Speedometer } from './speedometer'
import { AccountChanged, schoolReply } from './syncFailures'

interface Connection {
  accountVersion: string
  /** Aborts all running requests. */
  signal: AbortSignal
  /** Measures the speed of zip downloads. */
  speedometer?: Speedometer
}

export type School = ReturnType<typeof connectToSchool>

/** Returns a client that requests items from the school and parses the replies in a worker. */
export function connectToSchool(connection: Connection) {
  const requestKey = crypto.randomUUID()
  const reader = new Worker(new URL('./replyWorker.ts', import.meta.url), { type: 'module' })
  const read = workerClient(reader, 'Answers of the school cannot be read.')
  const stopped = new Promise(resolve => connection.signal.addEventListener('abort', resolve))
  void stopped.then(() => cancelRequests(requestKey))
  const send = resender(stopped)

  return {
    /** Requests one item. `onProgress` receives the download progress of a zipped reply, from 0 to 1. */
    async ask(item: Item, onProgress: (part: number) => void): Promise<SyncReply> {
      const reply = await send(() => requestItem(item, connection, requestKey))
      const fetchZip = (onArrival: () => void) =>
        fetchReplyZip(reply.zipFile, connection, part => {
          onArrival()
          onProgress(part)
        })
      const answer = reply.isZip ? await send(fetchZip) : reply.data.textContent
      return unwrapOutcome(await read<SyncReply>(answer))
    },
    isStopped: () => connection.signal.aborted,
    close: () => reader.terminate(),
  }
}

async function requestItem(item: Item, connection: Connection, requestKey: string): Promise<Reply> {
  const account = await readAccount()
  // A stop cancels only running requests. Without this check, a retry would still start, and the stop would wait for its reply.
  connection.signal.throwIfAborted()
  const { endpoint, method, parameterName, userId, organizationId, userName, password } = account
  const operation = xml`
    <Sync userId="${userId}" organizationId="${organizationId}" username="${userName}" password="${password}" schoolcode="" roleName="Teacher" accountVersion="${connection.accountVersion}">
      <Item name="${item.name}" planClassId="${item.planClassId}" time="${item.time}"/>
    </Sync>`
  const envelope = soapEnvelope(method, [{ name: parameterName, value: requestDocument(operation) }], new Date())
  const result = await sendEnvelope(endpoint, soapAction(method), envelope, requestKey)
  const refusal = refusalBehind(result)
  if (refusal) throw new AccountChanged(refusal)
  const reply = schoolReply(result)
  // A partner's teacher has no password here, so a refusal says nothing about her account.
  const accountRefusal = password && signInRefusals[reply.statusCode]
  if (accountRefusal) {
    // The teacher may have changed the password on this device since the request was written.
    if ((await readAccount()).password !== password) return requestItem(item, connection, requestKey)
    throw new AccountChanged(accountRefusal)
  }
  if (reply.statusCode !== 'S001') throw new Error(`The school answered with status ${reply.statusCode || 'none'}.`)
  return reply
}
