import { type AnyRow, type Columns, type Failure, type Outcome, rowsFromColumns, unwrapOutcome } from '../base/sql/databaseAnswer'
import type { SqlValue } from '../base/sql/sql'
import { native } from './bridge'

export interface Statement {
  text: string
  values: readonly SqlValue[]
}

export interface SQLite {
  /**
   * Runs the statements in one transaction and returns the rows of each. Transactions run one at a time, in the order in
   * which they were started.
   */
  transaction(args: [statements: readonly Statement[]]): Promise<Outcome<Columns[]>>
  /** Like `transaction`, but a failing statement is rolled back alone and the others still run. Returns the failures. */
  attempt(args: [statements: readonly Statement[]]): Promise<Outcome<Failure[]>>
}

declare module './services' {
  interface Services {
    SQLite: SQLite
  }
}

/** Runs the statements in one transaction and returns the rows of each. Rejects with a `DatabaseError`. */
export const transaction = async (statements: readonly Statement[]): Promise<AnyRow[][]> =>
  unwrapOutcome(await native('SQLite', 'transaction', [statements])).map(rowsFromColumns)

/** Runs schema changes independently and returns the failures. Rejects with a `DatabaseError` if none could be tried. */
export const attempt = async (changes: readonly string[]): Promise<Failure[]> =>
  unwrapOutcome(await native('SQLite', 'attempt', [changes.map(text => ({ text, values: [] }))]))
