import type { Migration } from './migration'

/** Students of placement tests, and questions that are answered by dragging. */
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
