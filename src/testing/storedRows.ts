import type { TableName } from '../base/schema/schema'
import { name, type Sql, sql } from '../base/sql/sql'
import { selectRecords } from '../database/access'

export const rowsOf = (table: TableName) => selectRecords(sql`select * from ${name(table)}`)

/** Returns each row of a query as the list of its values. */
export const valuesOf = async (query: Sql) => (await selectRecords(query)).map(row => Object.values(row))
