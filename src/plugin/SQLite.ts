import { type AnyRow, type Columns, type Failure, type Outcome, rowsFromColumns, unwrapOutcome } from '../base/sql/databaseAnswer'
import type { SqlValue } from '../base/sql/sql'
import { native } from './bridge'

export interface Statement {
  text: string
  values: readonly SqlValue[]
}

export interface SQLite {
  /**
   * Runs the statements in order, all or none of them, and answers with the rows of each. Transactions run one at a time,
   * in the order in which they were started.
   */
  transaction(args: [statements: readonly Statement[]]): Promise<Outcome<Columns[]>>
  /** The same, but a statement that fails changes nothing and stops no other. Answers with these failures. */
  attempt(args: [statements: readonly Statement[]]): Promise<Outcome<Failure[]>>
}

declare module './services' {
  interface Services {
    SQLite: SQLite
  }
}

/** Rejects with a `DatabaseError`. */
export const transaction = async (statements: readonly Statement[]): Promise<AnyRow[][]> =>
  unwrapOutcome(await native('SQLite', 'transaction', [statements])).map(rowsFromColumns)

/** For changes of the schema. Rejects with a `DatabaseError` when none of them could be tried. */
export const attempt = async (changes: readonly string[]): Promise<Failure[]> =>
  unwrapOutcome(await native('SQLite', 'attempt', [changes.map(text => ({ text, values: [] }))]))
