import type { ColumnName, TableName } from '../base/schema/schema'
import type { AnyRow } from '../base/sql/databaseAnswer'
import { insertion, type Values } from '../base/sql/insertion'
import { name, type Sql, sql } from '../base/sql/sql'
import {
  ERROR_RECORD_DELETION_FAILED,
  ERROR_RECORD_INSERTION_FAILED,
  ERROR_RECORD_SELECTION_FAILED,
  ERROR_RECORD_UPDATION_FAILED,
} from '../base/text/messages'
import { showAlert } from '../plugin/dialogs'
import { transaction } from '../plugin/SQLite'
import { withErrorToast } from './databaseFailures'
import { readRowValues } from './rowValues'

// Transactions run one at a time, in the order in which they were started. A write therefore need not be awaited, except before a page
// change.

/** Runs one statement of any kind and returns its rows. */
export const selectRecords = <Row = AnyRow>(statement: Sql): Promise<Row[]> =>
  withErrorToast(ERROR_RECORD_SELECTION_FAILED, async () => {
    const [rows] = await transaction([statement])
    return rows as Row[]
  })

/** Selects columns from a table or a join. The condition may end in `order by`. Not used by the app. */
export const selectRecordsFromTable = <Row = AnyRow>(tableName: TableName | Sql, columnNames: Sql, condition = sql``): Promise<Row[]> =>
  selectRecords(sql`select ${columnNames} from ${typeof tableName === 'string' ? name(tableName) : tableName}${where(condition)}`)

/** Whether a table has a row. `source` is what follows `from`: a table, with or without a condition. */
export const hasRows = async (source: Sql) => (await selectRecords(sql`select 1 from ${source} limit 1`)).length > 0

/** Inserts rows atomically, given as arrays of values or as one string in the format of `readRowValues`. */
type Insert = <T extends TableName, const Columns extends readonly ColumnName<T>[]>(
  tableName: T,
  columnNames: Columns,
  rows: readonly Values<T, Columns>[] | string,
) => Promise<void>

/** Inserts rows, replacing those with the same unique key. */
export const insertRecordsToTable: Insert = (tableName, columnNames, rows) =>
  withErrorToast(ERROR_RECORD_INSERTION_FAILED, () => run([insertion(tableName, columnNames, read(rows, columnNames))]), showAlert)

/** Inserts rows, skipping those whose unique key already exists. Not used by the app. */
export const insertUniqueRecordsToTable: Insert = (tableName, columnNames, rows) =>
  withErrorToast(ERROR_RECORD_INSERTION_FAILED, () =>
    run([insertion(tableName, columnNames, read(rows, columnNames), sql`insert or ignore`)]),
  )

/** Updates the matching rows; an empty condition matches all. */
export const updateRecordToTable = (tableName: TableName, columnValues: Sql, condition: Sql): Promise<void> =>
  withErrorToast(ERROR_RECORD_UPDATION_FAILED, () => run([sql`update ${name(tableName)} set ${columnValues}${where(condition)}`]))

/** Deletes the matching rows; an empty condition matches all. */
export const deleteRecordsFromTable = (tableName: TableName, condition: Sql): Promise<void> =>
  withErrorToast(ERROR_RECORD_DELETION_FAILED, () => run([sql`delete from ${name(tableName)}${where(condition)}`]))

/** Runs the statements in one transaction. */
export const ExecArrOfQrys = (statements: readonly Sql[]): Promise<void> =>
  withErrorToast(ERROR_RECORD_SELECTION_FAILED, () => run(statements))

/** Runs a schema change. A failure, such as a column that already exists, is only logged. Not used by the app. */
export const modifyTable = (query: Sql): Promise<void> =>
  run([query]).catch(error => console.info('A change of the schema was left out:', error.message))

async function run(statements: readonly Sql[]): Promise<void> {
  await transaction(statements)
}

const read = <Rows>(rows: Rows | string, { length }: readonly ColumnName[]) =>
  typeof rows === 'string' ? readRowValues(rows, length) : rows

const where = (condition: Sql) => (condition.text ? sql` where ${condition}` : condition)
