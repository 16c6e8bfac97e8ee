import { type AnyRow, answerOf, type Columns, type Failure, type Outcome, rowsOf } from '../../base/databaseAnswer'
import type { Statement } from '../../plugin/SQLite'
import { storage } from '../storage'
import type { Request } from './databaseWorker'

/** Starts the worker that holds the database of a folder. */
export function startDatabase(folder: string) {
  const worker = new Worker(new URL('./databaseWorker.ts', import.meta.url), { type: 'module' })
  const waiting: ((outcome: Outcome<never>) => void)[] = []
  let broken: { failure: Failure } | undefined

  // The worker answers in the order of the requests.
  worker.onmessage = ({ data }) => waiting.shift()?.(data)
  worker.onerror = ({ message }) => {
    broken = { failure: { message: `The database could not be started. ${message ?? ''}` } }
    for (const answer of waiting.splice(0)) answer(broken)
  }
  worker.postMessage(folder)

  const ask = <Answer>(request: Request) =>
    new Promise<Outcome<Answer>>(resolve => {
      if (broken) return resolve(broken)
      waiting.push(resolve)
      worker.postMessage(request)
    })

  return {
    transaction: (statements: readonly Statement[]) => ask<Columns[]>({ kind: 'transaction', statements }),
    attempt: (statements: readonly Statement[]) => ask<Failure[]>({ kind: 'attempt', statements }),
    stop: () => worker.terminate(),
  }
}

let started: ReturnType<typeof startDatabase> | undefined

/** The one database of this device. */
export const database = () => {
  started ??= startDatabase(storage.folder)
  return started
}

/** Runs the statements in order, all or none of them, and answers with the rows of each. Rejects with a `DatabaseError`. */
export const transaction = async (statements: readonly Statement[]): Promise<AnyRow[][]> =>
  answerOf(await database().transaction(statements)).map(rowsOf)

/** Waits until the database is open. Where it cannot be opened, rejects with the reason in words for the teacher. */
export const openDatabase = async (): Promise<void> => {
  await transaction([])
}
