import { type AnyRow, type Columns, type Failure, rowsFromColumns, unwrapOutcome } from '../../base/sql/databaseAnswer'
import type { Statement } from '../../plugin/SQLite'
import { workerClient } from '../concurrency/workerClient'
import { storage } from '../storage/storage'
import type { Request } from './databaseWorker'

/** Starts the worker that owns the database in a folder. */
export function startDatabase(folder: string) {
  const worker = new Worker(new URL('./databaseWorker.ts', import.meta.url), { type: 'module' })
  const ask = workerClient(worker, 'The database could not be started.')
  worker.postMessage(folder)

  return {
    transaction: (statements: readonly Statement[]) => ask<Columns[]>({ kind: 'transaction', statements } satisfies Request),
    attempt: (statements: readonly Statement[]) => ask<Failure[]>({ kind: 'attempt', statements } satisfies Request),
    exportFile: () => ask<Blob>({ kind: 'exportFile', statements: [] } satisfies Request),
    stop: () => worker.terminate(),
  }
}

let started: ReturnType<typeof startDatabase> | undefined

/** Returns the device's database, starting its worker on first use. */
export const database = () => {
  started ??= startDatabase(storage.databaseFolder)
  return started
}

/** Runs the statements in one transaction and returns the rows of each. Rejects with a `DatabaseError`. */
export const transaction = async (statements: readonly Statement[]): Promise<AnyRow[][]> =>
  unwrapOutcome(await database().transaction(statements)).map(rowsFromColumns)

/** Runs one query and returns its rows. */
export async function selectRows<Row = AnyRow>(statement: Statement): Promise<Row[]> {
  const [rows] = await transaction([statement])
  return rows as Row[]
}
