import { columnTypes, createStatement, tableNames } from '../base/schema/schema'
import { sql } from '../base/sql/sql'
import { store } from '../base/store/store'
import { ERROR_TABLE_CREATION_FAILED } from '../base/text/messages'
import { transaction } from '../plugin/SQLite'
import { selectRecords } from './access'
import { withErrorToast } from './databaseFailures'

/** Creates missing tables before a page uses the database. Costs one small query if there are none. */
export async function prepareTables(): Promise<void> {
  const tables = await selectRecords<{ name: string }>(sql`select name from sqlite_schema where type = 'table'`)
  const present = new Set(tables.map(table => table.name))
  const missing = tableNames.filter(table => !present.has(table))
  if (missing.length) {
    // The stored flag can outlive a deleted database.
    store.remove('isTablesCreated')
    await changeSchema(missing.map(createStatement))
  }
  store.set('isTablesCreated', true)
}

/** Adds the columns that the definitions of tables got after this device created them. Costs one small query if there are none. */
export async function addMissingColumns(): Promise<void> {
  const fingerprint = fingerprintOf(tableNames.map(createStatement).join())
  const [completed] = await selectRecords(sql`pragma user_version`)
  if (completed?.user_version === fingerprint) return
  const columns = await selectRecords<{ path: string }>(sql`
    select lower(tables.name || '.' || columns.name) as path from sqlite_schema as tables, pragma_table_info(tables.name) as columns
    where tables.type = 'table'`)
  const present = new Set(columns.map(({ path }) => path))
  const additions = tableNames.flatMap(table =>
    Object.entries(columnTypes(table))
      .filter(([column]) => !present.has(`${table}.${column}`.toLowerCase()))
      .map(([column, type]) => `ALTER TABLE ${table} ADD ${column} ${type}`),
  )
  await changeSchema([...additions, `pragma user_version = ${fingerprint}`])
}

const changeSchema = (statements: readonly string[]) =>
  withErrorToast(ERROR_TABLE_CREATION_FAILED, () => transaction(statements.map(text => ({ text, values: [] }))))

/** SQLite keeps it as a signed 32-bit number in the header of the database. */
const fingerprintOf = (text: string) => Array.from(text).reduce((hash, letter) => (Math.imul(hash, 31) + letter.charCodeAt(0)) | 0, 0)
