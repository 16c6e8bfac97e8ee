import type { ColumnName, TableName } from '../schema/schema'

/** A value that SQLite can store. Whole numbers are stored as integers. */
export type SqlValue = string | number | null

const brand = Symbol('made by sql')

/** A statement or a part of one: its text, with a `?` for each of its values. */
export interface Sql {
  readonly [brand]: true
  readonly text: string
  readonly values: readonly SqlValue[]
}

type Part = Sql | SqlValue

/**
 * Template tag for SQL. Interpolated values are bound as parameters; only nested `sql` fragments become part of the text.
 * Arrays are joined with commas, as in `where TopicID in (${ids})`.
 */
export function sql(texts: TemplateStringsArray, ...parts: readonly (Part | readonly Part[])[]): Sql {
  const clauses = parts.map(part => [part].flat().map(clauseOf))
  return {
    [brand]: true,
    text: String.raw({ raw: texts }, ...clauses.map(list => list.map(clause => clause.text).join(', '))),
    values: clauses.flat().flatMap(clause => clause.values),
  }
}

/** Turns a table or column name chosen at run time into an SQL fragment. */
export function name(given: TableName | ColumnName): Sql {
  // The types allow only schema names; this guards against anything that bypasses them.
  if (!/^\w+$/.test(given)) throw new TypeError(`Not a name of the schema: ${given}`)
  return { [brand]: true, text: given, values: [] }
}

/** Checks the private brand, so that outside data can never pass for an SQL fragment. */
const isClause = (part: Part): part is Sql => typeof part === 'object' && part !== null && brand in part

function clauseOf(part: Part): Sql {
  if (isClause(part)) return part
  // SQLite would bind undefined as null and silently change the meaning of the statement.
  if (!isSqlValue(part)) throw new TypeError(`Not a value for SQL: ${part}`)
  return { [brand]: true, text: '?', values: [part] }
}

export const isSqlValue = (value: unknown): value is SqlValue => typeof value === 'string' || value === null || Number.isFinite(value)
