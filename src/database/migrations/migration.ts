import type { Sql } from '../../base/sql/sql'

/**
 * What one version changed for installations that have data already; a new one gets its tables whole from the schema.
 * After the release of that version its file stays as it is: whatever comes later is a new migration.
 */
export interface Migration {
  /** Installations with a lower version code have yet to take this step. */
  below: number
  /** Changes of the schema. One that is in place already fails, which stops none of the others. */
  changes?: readonly string[]
  /** Changes of rows. */
  resets?: readonly Sql[]
}
