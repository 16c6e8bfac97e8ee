import type { Migration } from './migration'

/** Links chapters to themes, and adds theme names in the language of the class. */
export const alterTableMigration57to60: Migration = {
  below: 60,
  changes: [
    "alter table Theme add languageThemeName text default ''",
    "alter table Theme add themeId text default ''",
    "alter table Topic add themeId text default ''",
  ],
}
