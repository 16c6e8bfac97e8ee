import { createStatement } from '../../base/schema/schema'
import type { Migration } from './migration'

/** Progress in packaged content gets a unique key, which the rows from before do not satisfy. */
export const alterTableMigration26to27: Migration = {
  below: 27,
  changes: ['drop table if exists scoUserTrackData', createStatement('scoUserTrackData')],
}
