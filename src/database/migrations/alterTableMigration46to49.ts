import type { Migration } from './migration'

/** Adds columns for placement tests, drag-and-drop questions and leaderboard notifications. */
export const alterTableMigration46to49: Migration = {
  below: 49,
  changes: [
    "alter table ClassSecStudents add isFromPlacementTest text default '0'",
    "alter table ClassSecStudents add status text default '0'",
    "alter table Questions add dragDropOptionText text default '0'",
    "alter table QuestionsReview add dragDropOptionText text default '0'",
    'alter table Notification add isLBQ integer default 0',
  ],
}
