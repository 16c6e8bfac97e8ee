/*
 * Checks how prepareTables creates tables on a new device, after a failure and after tables were
 * dropped. The tests share one device and depend on their order: the first creates the tables that
 * the others use.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { ShownFailure } from '../base/failure'
import * as defined from '../base/schema/schema'
import { sql } from '../base/sql/sql'
import { store } from '../base/store/store'
import { SQLite } from '../device/services/SQLite'
import { fillTables, startTestDevice } from '../testing/device'
import { selectRecords } from './access'
import { prepareTables } from './tables'

beforeAll(() => startTestDevice())

const columnsOf = async (table: string) =>
  (await selectRecords<{ name: string }>(sql`select name from pragma_table_info(${table})`)).map(column => column.name)

test('where the tables cannot be created, the next page creates them', async () => {
  const { transaction } = SQLite
  const full = { failure: { code: 13, message: 'full' } }
  // The first transaction is the query for existing tables and goes through; the second, which
  // creates the missing ones, fails.
  vi.spyOn(SQLite, 'transaction').mockImplementationOnce(transaction).mockResolvedValueOnce(full)
  await expect(prepareTables()).rejects.toThrow(ShownFailure)
  expect(document.querySelector('.toast')?.textContent).toBe('Failed to create tables.\nERROR CODE: 13\nERROR MESSAGE: full')
  // The flag is set only after the tables were created, so a failure leaves it absent.
  expect(store.has('isTablesCreated')).toBe(false)

  await prepareTables()
  // The count follows the definitions and changes with each table added to them.
  expect(await selectRecords(sql`select count(*) as tables from sqlite_schema where type = 'table' and name not like 'sqlite_%'`)).toEqual([
    { tables: 106 },
  ])
  expect(await columnsOf('Subject')).toEqual(defined.columnsOf('Subject'))
})

test('a complete schema is left alone, and a missing table is created again', async () => {
  // SQLite raises this number with every change of the schema, so an equal one proves that nothing
  // was created or altered.
  const version = () => selectRecords(sql`pragma schema_version`)
  await fillTables({ Groups: [{ GroupId: 1, GroupName: 'Readers' }] })
  const before = await version()
  await prepareTables()
  expect(await version()).toEqual(before)

  await selectRecords(sql`drop table Atlas`)
  await prepareTables()
  expect(await columnsOf('Atlas')).toContain('AsseTypeid')
  expect(await selectRecords(sql`select GroupName from Groups`)).toEqual([{ GroupName: 'Readers' }])
})

test('a new database gets all columns, even where the key of an earlier one is still stored', async () => {
  const tables = await selectRecords<{ name: string }>(
    sql`select name from sqlite_schema where type = 'table' and name not like 'sqlite_%'`,
  )
  // The flag from the earlier tests stays in the store, but prepareTables goes by the tables it
  // finds.
  await SQLite.transaction([tables.map(({ name }) => ({ text: `drop table ${name}`, values: [] }))])
  await prepareTables()
  expect(await columnsOf('LessonResources')).toContain('PlanClassId')
})
