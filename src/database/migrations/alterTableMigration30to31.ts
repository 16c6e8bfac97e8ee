import type { Migration } from './migration'

/** Classes may have books of their own. */
export const alterTableMigration30to31: Migration = {
  below: 31,
  changes: ['alter table ClassSection add isClassLevelBooksEnabled integer default 0'],
}
