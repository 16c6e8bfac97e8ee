import type { Migration } from './migration'

/** What this version adds to the tables. */
export const alterTableMigration75to76: Migration = {
  below: 76,
  changes: [],
}
