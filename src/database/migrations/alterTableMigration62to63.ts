import { sql } from '../../base/sql/sql'
import { downloadAgain } from './downloadAgain'
import type { Migration } from './migration'

/** Adds cover images to resources, and forces a full synchronisation. */
export const alterTableMigration62to63: Migration = {
  below: 63,
  changes: ["alter table LessonResources add coverImagePath text default ''"],
  resets: [...downloadAgain('Pre-Primary'), sql`update UserActivity set LastSyncTime = ''`],
}
