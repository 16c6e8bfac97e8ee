/*
 * Removes stored data in three scopes: the content of all subjects, all that belongs to given plan
 * ids, or the older tables outside a fixed list. Each function builds its statements first and
 * runs them in one transaction, so a failure leaves the database as it was. The first two also
 * clear the last sync time, while `deleteTables` leaves it and spares rows that `isRemovable` does
 * not match.
 */
import { isRemovable } from '../base/marks/waiting'
import { changes } from '../base/schema/changes'
import { type TableName, tableNames } from '../base/schema/schema'
import { name, type Sql, sql } from '../base/sql/sql'
import { ERROR_RECORD_DELETION_FAILED } from '../base/text/messages'
import { transaction } from '../plugin/SQLite'
import { ExecArrOfQrys } from './access'
import { withErrorToast } from './databaseFailures'

/**
 * Runs in the same transaction as the deletions, so the sync time is never cleared while the
 * content stays.
 */
const resetLastSyncTime = sql`update UserActivity set LastSyncTime = ''`

const contentTables = [
  'Topic',
  'LessonResources',
  'Tests_metadata',
  'Questions',
  'QuestionChoices',
  'TestSection',
  'UserDefineMetadata',
  'ChapterPlanGeneralInfo',
  'TaskDetails',
  'LessonPlanAsset',
  'ADVLessonPlanStages',
  'MetadataSkills',
] as const satisfies readonly TableName[]

/**
 * Rows of these tables are reset, not deleted, so each table needs both a `Downloaded` and a
 * `LastSyncTime` column.
 */
const downloadTables = ['LicenseTracking', 'PrepackgedTestDownload', 'PrepackgedLessonPlanDownload'] as const satisfies readonly TableName[]

/** Removes the content of all subjects. The next start fetches it again. */
export const deletePrepackageData = (): Promise<void> =>
  ExecArrOfQrys([
    ...contentTables.map(table => sql`delete from ${name(table)}`),
    ...downloadTables.map(table => sql`update ${name(table)} set Downloaded = 0, LastSyncTime = ''`),
    resetLastSyncTime,
  ])

/**
 * Deletes the subjects with these plan ids and all their content. Dependent rows go first, while their lesson plan or test
 * can still be looked up. Not used by the app.
 */
export function deleteOldSyllabusRecordsFromDataBase(planClassIdArray: readonly string[]): Promise<void> {
  // The column is passed as `Sql` because a plain string would be inserted as a value, not as a
  // column name.
  const ofPlans = (column: Sql) => sql`${column} in (${planClassIdArray})`
  // This is only a fragment: the lookup in `Topic` happens when each statement runs, so `Topic`
  // must be emptied after every statement that uses it.
  const ofTopics = sql`TopicId in (select TopicID from Topic where ${ofPlans(sql`subjectid`)})`
  const lessonPlans = sql`select LessonPlanId from LessonPlanAsset where ${ofTopics}`
  const tests = sql`select TestID from Tests_metadata where ${ofPlans(sql`SubjectId`)}`
  // For plan 70 with topic 701 and lesson plan 702, the skills of 702 are found through
  // `LessonPlanAsset`, and that row through `Topic`. Moving either deletion up would leave the
  // rows that depend on it behind.
  return ExecArrOfQrys([
    sql`delete from MetadataSkills where PackageID in (${lessonPlans})`,
    sql`delete from UserDefineMetadata where PackageID in (${lessonPlans})`,
    sql`delete from LessonPlanAsset where ${ofTopics}`,
    sql`delete from LessonResources where ${ofPlans(sql`PlanClassId`)}`,
    sql`delete from LanguageSupportChapterPlanGeneralInfo where ${ofTopics}`,
    sql`delete from TaskDetails where ${ofTopics}`,
    sql`delete from ChapterPlanGeneralInfo where ${ofTopics}`,
    sql`delete from PrepackgedLessonPlanDownload where ${ofPlans(sql`PlanClassId`)}`,
    sql`delete from Questions where AssetID in (${tests})`,
    sql`delete from QuestionChoices where assestId in (${tests})`,
    sql`delete from TestSection where AssetId in (${tests})`,
    sql`delete from Tests_metadata where ${ofPlans(sql`SubjectId`)}`,
    sql`delete from PrepackgedTestDownload where ${ofPlans(sql`PlanClassId`)}`,
    sql`delete from Topic where ${ofPlans(sql`subjectid`)}`,
    sql`delete from Subject where ${ofPlans(sql`planclasid`)}`,
    sql`delete from LicenseTracking where ${ofPlans(sql`SubjectID`)}`,
    resetLastSyncTime,
  ])
}

/**
 * A table of the first release that is missing here loses its removable rows.
 */
const keptTables: readonly TableName[] = [
  'SecurityQuestions',
  'ApplicationSettings',
  'ChapterPlanGeneralInfo',
  'LessonPlanAsset',
  'TaskDetails',
  'UserDefineMetadata',
  'TestSection',
  'UserActivity',
  'ContentUsageTracking',
  'LicenseTracking',
  'Atlas',
  'Dictionary',
  'Toolbox',
  'LearningToolsMetadataDownload',
  'ToolboxChildNodes',
  'Theme',
]

/**
 * An entry with a column contributes nothing; one without a column stands for a whole added table
 * and contributes its name. `deleteTables` therefore skips tables added later without listing
 * them.
 */
const laterTables = new Set<string>(changes.flatMap(([table, column]) => (column ? [] : table)))

/** Empties the tables of the first release, except `keptTables` and marks that wait for their upload. Not used by the app. */
export async function deleteTables(): Promise<void> {
  const tables = tableNames.filter(table => !laterTables.has(table) && !keptTables.includes(table))
  const deletions = tables.map(table => sql`delete from ${name(table)} where ${isRemovable(table)}`)
  // Calls `transaction` directly because `ExecArrOfQrys` would report a failure as a failed
  // selection.
  await withErrorToast(ERROR_RECORD_DELETION_FAILED, () => transaction(deletions))
}
