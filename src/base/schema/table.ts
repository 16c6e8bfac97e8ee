/** What stands behind a column's name in SQL; a column may also have no type. */
type ColumnType = '' | `${'TEXT' | 'INTEGER' | 'NUMERIC' | 'DATE'}${'' | ` ${string}`}`

export interface Table {
  /** In the order in which the table has them. */
  columns: Readonly<Record<string, ColumnType>>
  /** A row with the same values here takes the place of the one that is stored. */
  unique?: readonly string[]
}

/** Creates a table, or adds a column to one. */
export type Change = readonly [table: string] | readonly [table: string, column: string, type: ColumnType]
