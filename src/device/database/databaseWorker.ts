import type { Columns, Failure, Outcome } from '../../base/sql/databaseAnswer'
import type { Statement } from '../../plugin/SQLite'
import { openDatabaseFile } from './databaseFile'
import { failureOf } from './failureOf'
import { type Transactions, transactionsOn } from './transactions'

export interface Request {
  kind: keyof Transactions
  statements: readonly Statement[]
}

let opening: Promise<Transactions>

// The first message names the folder. All later ones are requests, answered in order.
self.onmessage = async ({ data }: MessageEvent<string | Request>) => {
  if (typeof data === 'string') opening = openDatabaseFile(data).then(transactionsOn)
  else self.postMessage(await outcomeOf(data))
}

async function outcomeOf({ kind, statements }: Request): Promise<Outcome<Columns[] | Failure[] | Blob>> {
  try {
    const transactions = await opening
    return { answer: transactions[kind](statements) }
  } catch (error) {
    return { failure: failureOf(error) }
  }
}
