import { createStatement } from '../../base/schema/schema'
import type { Migration } from './migration'

/** The live class keeps the stages of each lesson plan, in place of one list for all plans. */
export const alterTableMigration69to70: Migration = {
  below: 70,
  changes: [createStatement('PeriodStages')],
}
