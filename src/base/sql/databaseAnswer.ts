import type { SqlValue } from './sql'

/** A database error as plain data. `code` is SQLite's result code; it is missing if the database could not be opened. */
export interface Failure {
  code?: number
  message: string
}

export const DEVICE_FULL = 'The data could not be stored. If the device is full, free some space and try again.'

/** The message of a write that fails although there is space. */
export const NOT_STORED = 'The browser could not store the data. Please close the app, open it again, and try once more.'

export const DATABASE_UNREADABLE =
  "The app's data on this device cannot be read. Please contact your school administrator. " +
  "Deleting this site's data in the browser would let the app start again, but also delete all marks that have not been sent yet."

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

/** Whether nothing can be stored at the moment. The error's message says why, in words for the teacher. */
export const isStorageFailure = (error: unknown): error is DatabaseError =>
  error instanceof DatabaseError && [DEVICE_FULL, NOT_STORED, DATABASE_UNREADABLE].includes(error.message)

export const isDatabaseUnreadable = (error: unknown) => error instanceof DatabaseError && error.message === DATABASE_UNREADABLE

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
