import type { SqlValue } from './sql'

/** Why nothing was changed. There is a code unless the database could not be opened at all. */
export interface Failure {
  code?: number
  message: string
}

/** An answer of the database on its way between pages and workers, where an error would lose its code. */
export type Outcome<Answer> = { answer: Answer } | { failure: Failure }

/** The rows of one statement, column by column: of thousands of rows, nothing else arrives as fast. */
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
