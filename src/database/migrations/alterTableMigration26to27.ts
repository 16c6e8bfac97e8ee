import { createStatement } from '../../base/schema/schema'
import type { Migration } from './migration'

/** Recreates the progress table of packaged content with a unique key, which the old rows would violate. */
export const alterTableMigration26to27: Migration = {
  below: 27,
  changes: ['drop table if exists scoUserTrackData', createStatement('scoUserTrackData')],
}
