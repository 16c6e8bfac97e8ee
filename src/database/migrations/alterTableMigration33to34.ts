import type { Migration } from './migration'

/** A partner app may vouch for a teacher. */
export const alterTableMigration33to34: Migration = {
  below: 34,
  changes: ['alter table UserDetails add IsERPLogin integer default 0'],
}
