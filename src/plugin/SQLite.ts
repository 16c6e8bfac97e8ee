/** A value as SQLite keeps it. Whole numbers are bound as integers. */
export type SqlValue = string | number | null

export interface Statement {
  sql: string
  values?: readonly SqlValue[]
}

export interface SQLite {
  /** Runs the statements in order, all or none of them, and answers with the rows of each. Transactions run one at a time, in the order of the calls. */
  transaction(args: [statements: readonly Statement[]]): Promise<unknown>
}
