import type { Database, PreparedStatement } from '@sqlite.org/sqlite-wasm'
import type { Columns } from '../../base/sql/databaseAnswer'
import type { Statement } from '../../plugin/SQLite'

interface Prepared {
  statement: PreparedStatement
  read(): Columns
}

const MOST_KEPT = 500
const CHANGES_SCHEMA = /^\s*(create|alter|drop)\b/i

/** Runs the statements of a database, and keeps them prepared for the next time. */
export function statementCache(database: Database) {
  const kept = new Map<string, Prepared>()

  function forget(): void {
    for (const { statement } of kept.values()) statement.finalize()
    kept.clear()
  }

  function prepared(text: string): Prepared {
    const known = kept.get(text)
    if (known) return known
    if (kept.size >= MOST_KEPT) forget()
    const fresh = prepare(database, text)
    kept.set(text, fresh)
    return fresh
  }

  function run({ text, values }: Statement): Columns {
    const { statement, read } = prepared(text)
    if (values.length !== statement.parameterCount) throw new Error(`${values.length} values for: ${text}`)
    if (values.length) statement.bind([...values])
    const rows = read()
    statement.reset(true)
    // The others do not know the new columns.
    if (CHANGES_SCHEMA.test(text)) forget()
    return rows
  }

  return { run, forget }
}

function prepare(database: Database, text: string): Prepared {
  const statement = database.prepare(text)
  const names = statement.columnCount ? statement.getColumnNames() : []
  const selection = prepareSelection(database, text, names.length)
  if (!selection) return { statement, read: () => readRowByRow(statement, names) }
  statement.finalize()
  return { statement: selection, read: () => readSelection(selection, names) }
}

/** Lets SQLite itself write the values as JSON, five times faster than reading them one by one. Only a selection can be wrapped so. */
function prepareSelection(database: Database, text: string, columnCount: number): PreparedStatement | undefined {
  const columns = Array.from({ length: columnCount }, (_, index) => `c${index}`)
  try {
    return database.prepare(
      `with answer (${columns}) as (${text}\n) select ${columns.map(column => `json_group_array(${column})`)} from answer`,
    )
  } catch {
    return undefined
  }
}

function readSelection(selection: PreparedStatement, names: readonly string[]): Columns {
  selection.step()
  return names.map((name, index) => ({ name, valuesAsJson: String(selection.get(index)) }))
}

function readRowByRow(statement: PreparedStatement, names: readonly string[]): Columns {
  const rows: unknown[][] = []
  while (statement.step()) rows.push(statement.get([]))
  return names.map((name, index) => ({ name, valuesAsJson: JSON.stringify(rows.map(row => row[index])) }))
}
