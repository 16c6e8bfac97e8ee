import type { Database } from '@sqlite.org/sqlite-wasm'
import type { Columns, Failure } from '../../base/sql/databaseAnswer'
import type { Statement } from '../../plugin/SQLite'
import { failureOf } from './failureOf'
import { statementCache } from './statements'

export type Transactions = ReturnType<typeof transactionsOn>

export function transactionsOn(database: Database) {
  const { run, forget } = statementCache(database)

  /** After a failure, a kept statement may be stuck half-way, or know columns that were taken back. */
  function orForget<T>(work: () => T): T {
    try {
      return work()
    } catch (error) {
      forget()
      throw error
    }
  }

  function attemptOne(statement: Statement): Failure[] {
    try {
      orForget(() => database.savepoint(() => run(statement)))
      return []
    } catch (error) {
      return [failureOf(error)]
    }
  }

  return {
    transaction: (statements: readonly Statement[]): Columns[] => orForget(() => database.transaction(() => statements.map(run))),
    attempt: (statements: readonly Statement[]): Failure[] => orForget(() => database.transaction(() => statements.flatMap(attemptOne))),
  }
}
