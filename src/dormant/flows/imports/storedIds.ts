import type { ColumnName, TableName } from '../../../base/schema/schema'
import { name, type Sql, sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { selectRecordsFromTable } from '../../../database/access'

/** The condition for the teacher's rows of a subject. */
export const ofSubject = (subjectId: string) => sql`UserId = ${store.get('UserID')} and SubjectId = ${subjectId}`

/** Returns, for each column, its values in the matching rows, joined by commas. */
export async function joinedIds<T extends TableName>(table: T, columns: readonly ColumnName<T>[], condition: Sql): Promise<string[]> {
  const rows = await selectRecordsFromTable(table, sql`${columns.map(name)}`, sql`${condition} order by rowid`)
  return columns.map(column => rows.map(row => row[column]).join(','))
}
