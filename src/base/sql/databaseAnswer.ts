import type { SqlValue } from './sql'

/** A database error as plain data. `code` is SQLite's result code; it is missing if the database could not be opened. */
export interface Failure {
  code?: number
  message: string
}

/** The message of a failure to store something. */
export const DEVICE_FULL = 'The data could not be stored. If the device is full, free some space and try again.'

/** A result or a failure, as passed between pages and workers. A thrown Error would lose its code on the way. */
export type Outcome<Answer> = { answer: Answer } | { failure: Failure }

/** The rows of one statement as a JSON array per column, the fastest form to transfer thousands of rows. */
export type Columns = readonly { name: string; valuesAsJson: string }[]

export type AnyRow = Record<string, SqlValue>

export class DatabaseError extends Error {
  override name = 'DatabaseError'
  readonly code: number | undefined

  constructor({ code, message }: Failure) {
    super(message)
    this.code = code
  }
}

export const isDeviceFull = (error: unknown) => error instanceof DatabaseError && error.message === DEVICE_FULL

export function unwrapOutcome<Answer>(outcome: Outcome<Answer>): Answer {
  if ('failure' in outcome) throw new DatabaseError(outcome.failure)
  return outcome.answer
}

export function rowsFromColumns(columns: Columns): AnyRow[] {
  const lists = columns.map(({ name, valuesAsJson }) => ({ name, values: JSON.parse(valuesAsJson) as SqlValue[] }))
  const count = lists[0]?.values.length ?? 0
  return Array.from({ length: count }, (_, index) => {
    const row: AnyRow = {}
    for (const { name, values } of lists) row[name] = values[index] ?? null
    return row
  })
}
