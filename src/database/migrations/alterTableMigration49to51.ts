/*
 * Gives tests an instruction text, empty for rows already stored.
 */
import type { Migration } from './migration'

export const alterTableMigration49to51: Migration = {
  below: 51,
  changes: ["alter table Tests_metadata add TestInstruction text default ''"],
}
