import { type Sql, sql } from '../../base/sql/sql'

/** Returns statements that mark the content of these class types as not downloaded, so that the class set-up offers it again. */
export function downloadAgain(...classTypes: readonly string[]): Sql[] {
  const ofClasses = sql`ClassId in (select ClassId from Subject where classType in (${classTypes}))`
  return [
    sql`update LicenseTracking set Downloaded = 0, LastSyncTime = '' where ${ofClasses}`,
    sql`update PrepackgedLessonPlanDownload set Downloaded = 0 where ${ofClasses}`,
    sql`update PrepackgedTestDownload set Downloaded = 0 where ${ofClasses}`,
  ]
}
