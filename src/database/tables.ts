import { baseTables, changeStatements, createStatement, type TableName } from '../base/schema/schema'
import { sql } from '../base/sql/sql'
import { store } from '../base/store/store'
import { ERROR_TABLE_CREATION_FAILED } from '../base/text/messages'
import { attempt, transaction } from '../plugin/SQLite'
import { selectRecords } from './access'
import { withErrorToast } from './databaseFailures'

/** Makes the schema whole before a page reads or writes. Once it is whole, that takes one small query. */
export async function prepareTables(): Promise<void> {
  const tables = await selectRecords<{ name: string }>(sql`select name from sqlite_schema where type = 'table'`)
  const present = new Set(tables.map(table => table.name))
  const missing = baseTables.filter(table => !present.has(table))
  // The key can outlive its database.
  if (missing.length === baseTables.length) store.remove('isTablesCreated')
  if (missing.length) await createTables(missing)
  if (store.has('isTablesCreated')) return
  if (await alterTables()) store.set('isTablesCreated', true)
}

const createTables = (missing: readonly TableName[]) =>
  withErrorToast(ERROR_TABLE_CREATION_FAILED, () => transaction(missing.map(table => ({ text: createStatement(table), values: [] }))))

/**
 * Runs every change since the first release, and tells whether all are in place. A column that is there already fails,
 * which stops none of the others.
 */
async function alterTables(): Promise<boolean> {
  const failures = await withErrorToast(ERROR_TABLE_CREATION_FAILED, () => attempt(changeStatements))
  const missing = failures.filter(({ message }) => !message.startsWith('duplicate column name'))
  for (const { message } of missing) console.warn('A change of the schema failed:', message)
  return !missing.length
}
