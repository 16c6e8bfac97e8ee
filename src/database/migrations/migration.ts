import type { Sql } from '../../base/sql/sql'

/**
 * One version's changes for existing installations; new ones get their tables from the schema. Never edit a released
 * migration: add a new one.
 */
export interface Migration {
  /** Runs on installations whose version code is lower than this. */
  below: number
  /** Schema changes; new columns and tables need none. One that is already applied fails without stopping the others. */
  changes?: readonly string[]
  /** Data changes. */
  resets?: readonly Sql[]
}
