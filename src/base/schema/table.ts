/** A column's SQL type and constraints; may be empty. */
type ColumnType = '' | `${'TEXT' | 'INTEGER' | 'NUMERIC' | 'DATE'}${'' | ` ${string}`}`

export interface Table {
  /** In table order. */
  columns: Readonly<Record<string, ColumnType>>
  /** Unique key. Inserting a row with the same key replaces the stored row. */
  unique?: readonly string[]
}

/** Creates a table, or adds a column to one. */
export type Change = readonly [table: string] | readonly [table: string, column: string, type: ColumnType]
