/*
 * Runs lists of statements on one database in two ways: all or nothing, or with a savepoint around
 * each statement, so that a failing one is reported while the others go on. Both share one
 * statement cache, which is cleared after a failure.
 */
import type { Columns, Failure } from '../../base/sql/databaseAnswer'
import type { Statement } from '../../plugin/SQLite'
import type { DatabaseFile } from './databaseFile'
import { failureOf } from './failureOf'
import { statementCache } from './statements'

export type Transactions = ReturnType<typeof transactionsOn>

export function transactionsOn({ database, exportFile }: DatabaseFile) {
  const { run, clearCache } = statementCache(database)

  /** Clears the statement cache if the work fails: a cached statement may be mid-step, or refer to rolled-back columns. */
  function clearCacheOnError<T>(work: () => T): T {
    try {
      return work()
    } catch (error) {
      clearCache()
      throw error
    }
  }

  function attemptOne(statement: Statement): Failure[] {
    try {
      // The catch below turns the error into a value, so the clearing around the whole transaction
      // never sees it.
      clearCacheOnError(() => database.savepoint(() => run(statement)))
      return []
    } catch (error) {
      return [failureOf(error)]
    }
  }

  return {
    transaction: (statements: readonly Statement[]): Columns[] => clearCacheOnError(() => database.transaction(() => statements.map(run))),
    attempt: (statements: readonly Statement[]): Failure[] =>
      clearCacheOnError(() => database.transaction(() => statements.flatMap(attemptOne))),
    exportFile,
  }
}
