import type { ColumnName, TableName } from '../schema/schema'

/** A value as SQLite keeps it. Whole numbers are kept as integers. */
export type SqlValue = string | number | null

const made = Symbol('made by sql')

/** A statement or a part of one: its text, with a `?` for each of its values. */
export interface Sql {
  readonly [made]: true
  readonly text: string
  readonly values: readonly SqlValue[]
}

type Part = Sql | SqlValue

/**
 * Writes SQL. What stands in `${}` is bound as a value and never becomes text; only another `sql` joins the text. A list
 * is written with commas, as in `where TopicID in (${ids})`.
 */
export function sql(texts: TemplateStringsArray, ...parts: readonly (Part | readonly Part[])[]): Sql {
  const clauses = parts.map(part => [part].flat().map(clauseOf))
  return {
    [made]: true,
    text: String.raw({ raw: texts }, ...clauses.map(list => list.map(clause => clause.text).join(', '))),
    values: clauses.flat().flatMap(clause => clause.values),
  }
}

/** A table or column that is chosen while the app runs. */
export function name(given: TableName | ColumnName): Sql {
  // The types allow only names of the schema; this holds where something else slipped past them.
  if (!/^\w+$/.test(given)) throw new TypeError(`Not a name of the schema: ${given}`)
  return { [made]: true, text: given, values: [] }
}

/** Text that was read from outside can look like anything but like a clause, which carries a mark of this file. */
const isClause = (part: Part): part is Sql => typeof part === 'object' && part !== null && made in part

function clauseOf(part: Part): Sql {
  if (isClause(part)) return part
  // SQLite would take a missing value for null, and the statement would do something else than it says.
  if (!isSqlValue(part)) throw new TypeError(`Not a value for SQL: ${part}`)
  return { [made]: true, text: '?', values: [part] }
}

export const isSqlValue = (value: unknown): value is SqlValue => typeof value === 'string' || value === null || Number.isFinite(value)
