import type { Migration } from './migration'

/** A download keeps the school's path beside its own, so that a replaced file is noticed. */
export const alterTableMigration74to75: Migration = {
  below: 75,
  changes: ['ALTER TABLE LessonResources ADD schoolPath TEXT'],
}
