import { PERIODS_FOLDER, RESOURCES_FOLDER } from '../../base/files/paths'
import { sql } from '../../base/sql/sql'
import type { Migration } from './migration'

/**
 * A download keeps the school's path beside its own, so that a replaced file is noticed. Periods with a colleague's lesson lie
 * where scripts run; without their rows, they are fetched again into another folder.
 */
export const alterTableMigration74to75: Migration = {
  below: 75,
  changes: ['ALTER TABLE LessonResources ADD schoolPath TEXT'],
  resets: [
    sql`delete from LessonResources
      where instr(ExtractedDirPath, ${`/${RESOURCES_FOLDER}/${PERIODS_FOLDER}/`})
        and LessonPlanAssetId in (select LessonPlanId from LessonPlanAsset where lower(CreatedBy) = 'shared')`,
  ],
}
