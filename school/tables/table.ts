type Value = string | number | null
type Row = Record<string, Value>

/** Rows for a table of the app. */
export interface Table {
  name: string
  /** The rows take the place of all that have these values. Without a scope, they are added to what is there. */
  scope?: Record<string, Value | readonly Value[]>
  /** By these columns a row is known again; what the app has noted in it stays. */
  key?: readonly string[]
  rows: readonly Row[]
}
