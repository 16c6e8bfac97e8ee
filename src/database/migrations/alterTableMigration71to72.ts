/*
 * Lists the statements that add a table for term assessments and widen seven existing tables. The
 * added columns have no default, so rows already stored hold null in them.
 */
import { createStatement } from '../../base/schema/schema'
import type { Migration } from './migration'

/**
 * Makes one statement per column, as SQLite adds a single column at a time: `add('Topic',
 * ['TopicImage TEXT'])` gives `ALTER TABLE Topic ADD TopicImage TEXT`. The texts are inserted as
 * they stand, so each must hold a name and a type.
 */
const add = (table: string, columns: readonly string[]) => columns.map(column => `ALTER TABLE ${table} ADD ${column}`)

/**
 * Shared by the metadata tables of tests, activities and assignments; a column added here reaches
 * all three.
 */
const scheduleColumns = [
  'obtainedmarks TEXT',
  'totmarks TEXT',
  'SubmittedDate TEXT',
  'TermAssessmentId TEXT',
  'IsScheduled INTEGER',
  'IsDisplay INTEGER',
]

/**
 * Not used for `Tests_metadata`, which got its `status` column in the step to 64; adding it again
 * would fail as a duplicate.
 */
const assetColumns = [
  'status TEXT',
  'WeightedScore TEXT',
  'AssetCode TEXT',
  'ThemeId INTEGER',
  'ConceptId INTEGER',
  'IsEncrypted INTEGER',
  'IsPreLoadedAsset INTEGER',
]

/** The imports of a subject's content store its chapters, lesson plans and scheduled work. */
export const alterTableMigration71to72: Migration = {
  below: 72,
  changes: [
    createStatement('TermAssessment'),
    ...add('Topic', ['TopicImage TEXT']),
    ...add('LessonPlanAsset', ['subjectid TEXT', 'planclasid TEXT', 'teacherName TEXT', 'teacherid TEXT', 'Downloaded INTEGER']),
    ...add('LessonResources', [
      'IsScheduled INTEGER',
      'startdate TEXT',
      'enddate TEXT',
      'starttime TEXT',
      'endtime TEXT',
      'totalMarks TEXT',
      'obtainedMarks TEXT',
    ]),
    ...add('AssignmentPreview', ['parentsuid INTEGER']),
    ...add('Tests_metadata', [
      ...scheduleColumns,
      'isInClassQz INTEGER',
      'StudentTestAttempt INTEGER',
      'noOfSubmission INTEGER',
      'noOfSubmitted INTEGER',
    ]),
    ...add('Activities_metadata', [...scheduleColumns, ...assetColumns]),
    ...add('Assignment_metadata', [
      ...scheduleColumns,
      ...assetColumns,
      'AssignmentTitle TEXT',
      'AssignmentDescription TEXT',
      'start_date TEXT',
      'end_date TEXT',
      'extended_date TEXT',
      'assettypeid INTEGER',
      'assettypename TEXT',
      'assetsubtypeid INTEGER',
      'AssetSubTypeName TEXT',
      'scheduledetailid INTEGER',
      'scheduleid INTEGER',
      'assetpath TEXT',
      'folderpath TEXT',
      'planclasid INTEGER',
      'subthemeid INTEGER',
      'classid INTEGER',
      'TRead INTEGER',
      'TTDRetrieveDate DATE',
      'SyncToCalendar INTEGER',
      'Downloaded INTEGER',
      'is_submitted INTEGER',
    ]),
  ],
}
