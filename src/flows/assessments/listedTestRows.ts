import type { ColumnName } from '../../base/schema/schema'
import { name, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ExecArrOfQrys } from '../../database/access'

type TestColumn = ColumnName<'Tests_metadata'>

export type TestRow = Partial<Record<TestColumn, string>> & { TestID: string }

/**
 * Adds a `Tests_metadata` row for each listed test that the teacher has none for, so that instructions and preview find one.
 * A row with a sub-type matches only rows of that sub-type. Existing rows are not changed.
 */
export const addMissingTestRows = (rows: readonly TestRow[]) => ExecArrOfQrys(rows.map(insertionIfMissing))

function insertionIfMissing(row: TestRow) {
  const userId = store.get('UserID')
  const columns = (Object.keys(row) as TestColumn[]).map(name)
  const ofSubType = row.AssetSubTypeName ? sql` and AssetSubTypeName = ${row.AssetSubTypeName}` : sql``
  return sql`
    insert into Tests_metadata (UserID, Downloaded, ${columns}) select ${userId}, 0, ${Object.values(row)}
    where not exists (select 1 from Tests_metadata where UserID = ${userId} and TestID = ${row.TestID}${ofSubType})`
}
