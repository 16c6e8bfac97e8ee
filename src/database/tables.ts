import { baseTables, changeStatements, createStatement, type TableName } from '../base/schema/schema'
import { sql } from '../base/sql/sql'
import { store } from '../base/store/store'
import { ERROR_TABLE_CREATION_FAILED } from '../base/text/messages'
import { attempt, transaction } from '../plugin/SQLite'
import { selectRecords } from './access'
import { withErrorToast } from './databaseFailures'

/** Creates missing tables and columns before a page uses the database. Costs one small query once the schema is complete. */
export async function prepareTables(): Promise<void> {
  const tables = await selectRecords<{ name: string }>(sql`select name from sqlite_schema where type = 'table'`)
  const present = new Set(tables.map(table => table.name))
  const missing = baseTables.filter(table => !present.has(table))
  // The stored flag can outlive a deleted database.
  if (missing.length === baseTables.length) store.remove('isTablesCreated')
  if (missing.length) await createTables(missing)
  if (store.has('isTablesCreated')) return
  if (await alterTables()) store.set('isTablesCreated', true)
}

const createTables = (missing: readonly TableName[]) =>
  withErrorToast(ERROR_TABLE_CREATION_FAILED, () => transaction(missing.map(table => ({ text: createStatement(table), values: [] }))))

/**
 * Applies all schema changes since the first release and returns whether all are in place. A column that already exists
 * counts as applied.
 */
async function alterTables(): Promise<boolean> {
  const failures = await withErrorToast(ERROR_TABLE_CREATION_FAILED, () => attempt(changeStatements))
  const missing = failures.filter(({ message }) => !message.startsWith('duplicate column name'))
  for (const { message } of missing) console.warn('A change of the schema failed:', message)
  return !missing.length
}
