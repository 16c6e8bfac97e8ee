import type { Migration } from './migration'

/** Adds the flag for class-level books. */
export const alterTableMigration30to31: Migration = {
  below: 31,
  changes: ['alter table ClassSection add isClassLevelBooksEnabled integer default 0'],
}
