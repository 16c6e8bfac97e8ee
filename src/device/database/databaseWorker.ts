/*
 * Answers database requests inside the worker. The opening and the requests are kept as promises,
 * so requests may arrive before the database is open.
 */
import type { Columns, Failure, Outcome } from '../../base/sql/databaseAnswer'
import type { Statement } from '../../plugin/SQLite'
import { openDatabaseFile } from './databaseFile'
import { explainedFailure } from './failureOf'
import { type Transactions, transactionsOn } from './transactions'

export interface Request {
  kind: keyof Transactions
  statements: readonly Statement[]
}

let opening: Promise<Transactions>
/**
 * The chain keeps replies in request order even while a failure is still being explained, since
 * the client matches them by order alone.
 */
let last: Promise<void> = Promise.resolve()

// The first message names the folder. All later ones are requests, answered in order.
self.onmessage = ({ data }: MessageEvent<string | Request>) => {
  if (typeof data === 'string') opening = openDatabaseFile(data).then(transactionsOn)
  else last = last.then(async () => self.postMessage(await outcomeOf(data)))
}

async function outcomeOf({ kind, statements }: Request): Promise<Outcome<Columns[] | Failure[] | Blob>> {
  try {
    // Awaited inside the try block, so that a failed opening becomes the answer to each request.
    const transactions = await opening
    return { answer: transactions[kind](statements) }
  } catch (error) {
    return { failure: await explainedFailure(error) }
  }
}
