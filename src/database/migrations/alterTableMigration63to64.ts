import { createStatement } from '../../base/schema/schema'
import type { Migration } from './migration'

/** Activities name their lesson plan, test attempts get a status, and the buffered SCORM adapter gets its tables. */
export const alterTableMigration63to64: Migration = {
  below: 64,
  changes: [
    createStatement('Assignment_metadata'),
    "alter table Tests_metadata add LessonPlanId text default ''",
    "alter table Lesson_metadata add LessonPlanId text default ''",
    "alter table Activities_metadata add LessonPlanId text default ''",
    "alter table Tests_metadata add status text default ''",
    createStatement('UserProgressData'),
    createStatement('offlineCourseCompletion'),
  ],
}
