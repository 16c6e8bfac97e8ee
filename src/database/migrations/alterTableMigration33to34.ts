import type { Migration } from './migration'

/** Adds the flag for a sign-in through a partner app. */
export const alterTableMigration33to34: Migration = {
  below: 34,
  changes: ['alter table UserDetails add IsERPLogin integer default 0'],
}
