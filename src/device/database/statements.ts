/*
 * Prepares each statement text once and returns its rows as columns of JSON text. On first use a
 * text is tried as a wrapped selection; if SQLite refuses that, the plain statement is read row by
 * row. The cache belongs to one database and is emptied when full or after a schema change.
 */
import type { Database, PreparedStatement } from '@sqlite.org/sqlite-wasm'
import type { Columns } from '../../base/sql/databaseAnswer'
import type { Statement } from '../../plugin/SQLite'

interface Prepared {
  statement: PreparedStatement
  read(): Columns
}

const MAX_CACHED = 500
const CHANGES_SCHEMA = /^\s*(create|alter|drop)\b/i

/** Runs statements on a database through a cache of prepared statements. */
export function statementCache(database: Database) {
  const cache = new Map<string, Prepared>()

  // Prepared statements hold memory outside JavaScript, so they are finalized before they are
  // dropped.
  function clearCache(): void {
    for (const { statement } of cache.values()) statement.finalize()
    cache.clear()
  }

  function prepared(text: string): Prepared {
    const known = cache.get(text)
    if (known) return known
    if (cache.size >= MAX_CACHED) clearCache()
    const fresh = prepare(database, text)
    cache.set(text, fresh)
    return fresh
  }

  function run({ text, values }: Statement): Columns {
    const { statement, read } = prepared(text)
    // SQLite would treat a parameter without a value as null, so a wrong count is refused before
    // anything runs.
    if (values.length !== statement.parameterCount) throw new Error(`${values.length} values for: ${text}`)
    if (values.length) statement.bind([...values])
    const rows = read()
    // Also clears the bindings, so the next run of the cached statement starts without old values.
    statement.reset(true)
    // Cached statements would not see the new columns.
    if (CHANGES_SCHEMA.test(text)) clearCache()
    return rows
  }

  return { run, clearCache }
}

function prepare(database: Database, text: string): Prepared {
  const statement = database.prepare(text)
  // The names come from the plain statement, because the wrapped one renames its columns.
  const names = statement.columnCount ? statement.getColumnNames() : []
  const selection = prepareSelection(database, text, names.length)
  if (!selection) return { statement, read: () => readRowByRow(statement, names) }
  statement.finalize()
  return { statement: selection, read: () => readSelection(selection, names) }
}

/**
 * Wraps a query so that SQLite returns each column as JSON, five times faster than reading value by value. Returns
 * undefined for statements other than SELECT.
 */
function prepareSelection(database: Database, text: string, columnCount: number): PreparedStatement | undefined {
  // Numbered names such as c0 and c1 avoid trouble with duplicate or quoted column names.
  const columns = Array.from({ length: columnCount }, (_, index) => `c${index}`)
  try {
    // The line break keeps a comment at the end of the text from swallowing the closing bracket.
    return database.prepare(
      `with answer (${columns}) as (${text}\n) select ${columns.map(column => `json_group_array(${column})`)} from answer`,
    )
  } catch {
    return undefined
  }
}

function readSelection(selection: PreparedStatement, names: readonly string[]): Columns {
  // Aggregates without grouping give exactly one row, with '[]' in each column if the query found
  // nothing.
  selection.step()
  return names.map((name, index) => ({ name, valuesAsJson: String(selection.get(index)) }))
}

function readRowByRow(statement: PreparedStatement, names: readonly string[]): Columns {
  const rows: unknown[][] = []
  // Stepping is what executes the statement, so the loop matters even for an update that returns
  // no columns.
  while (statement.step()) rows.push(statement.get([]))
  // Turns rows into columns: [1, null] and [2, '2'] become [1,2] and [null,"2"].
  return names.map((name, index) => ({ name, valuesAsJson: JSON.stringify(rows.map(row => row[index])) }))
}
