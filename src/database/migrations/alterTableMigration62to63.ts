import { sql } from '../../base/sql/sql'
import { downloadAgain } from './downloadAgain'
import type { Migration } from './migration'

/** Resources get covers. A teacher who comes from an older version synchronises as after a first sign-in. */
export const alterTableMigration62to63: Migration = {
  below: 63,
  changes: ["alter table LessonResources add coverImagePath text default ''"],
  resets: [...downloadAgain('Pre-Primary'), sql`update UserActivity set LastSyncTime = ''`],
}
