import type { Migration } from './migration'

/** The live class keeps the stages of each lesson plan, in place of one list for all plans. */
export const alterTableMigration69to70: Migration = {
  below: 70,
  changes: [
    `create table PeriodStages (Id integer primary key, LessonPlanAssetId text, ElementId text, code text, MetaDataName text, StageDesc text,
      unique (LessonPlanAssetId, code, ElementId) on conflict replace)`,
  ],
}
