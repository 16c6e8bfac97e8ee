import { sql } from '../../base/sql/sql'
import type { Migration } from './migration'

export const alterTableMigration75to76: Migration = {
  below: 76,
  resets: [
    // Earlier versions lost plans of the school that a colleague had shared for a time. The next synchronisation brings them back, since it
    // asks for all changes since long ago.
    sql`update LicenseTracking set LastSyncTime = '2000-01-01T00:00:00.000Z' where LastSyncTime <> ''`,
    // An activity of the school has lost its scripts if it was downloaded after a colleague had shared it too.
    sql`update LessonResources set Downloaded = '0', respath = schoolPath
      where respath like '%/.Shared/%.htm%' and schoolPath is not null and lower(CreatedBy) is not 'shared'`,
    // Whoever has signed out leaves no secrets behind.
    sql`update UserDetails set Password = '', SecurityAnswer = '' where isUserActive = '0'`,
  ],
}
