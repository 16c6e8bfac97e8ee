type Value = string | number | null
type Row = Record<string, Value>

/** Rows for a table of the app. */
export interface Table {
  name: string
  /** The rows replace all stored rows with these values. Without a scope they are added. */
  scope?: Record<string, Value | readonly Value[]>
  /** The columns that identify a row, so that its local columns survive an update. */
  key?: readonly string[]
  rows: readonly Row[]
}
