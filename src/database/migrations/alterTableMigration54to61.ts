import type { Migration } from './migration'

/** Adds the colour and content counts shown on a subject's tile. */
export const alterTableMigration54to61: Migration = {
  below: 57,
  changes: [
    "alter table Subject add subjectBGColor text default ''",
    "alter table Subject add ChapterCount text default '0'",
    "alter table Subject add LessonPlanCount text default '0'",
    "alter table Subject add ResourceCount text default '0'",
    "alter table Subject add EbookCount text default '0'",
    "alter table Subject add QuestionCount text default '0'",
  ],
}
