/*
 * Brings the database of an existing installation up to date in three steps whose order matters.
 * The schema changes of all due migrations run first, then addMissingColumns compares the tables
 * with their definitions, and the data changes come last, since they may use columns that the
 * first two steps add: the step below 76 reads schoolPath, which the step below 75 creates. An
 * error in one step is thrown, so the later ones do not run.
 */
import { changes } from '../../base/schema/changes'
import { createStatement } from '../../base/schema/schema'
import { DatabaseError } from '../../base/sql/databaseAnswer'
import { ERROR_TABLE_CREATION_FAILED } from '../../base/text/messages'
import { attempt } from '../../plugin/SQLite'
import { ExecArrOfQrys } from '../access'
import { withErrorToast } from '../databaseFailures'
import { addMissingColumns } from '../tables'
import { alterTableMigration26to27 } from './alterTableMigration26to27'
import { alterTableMigration28to29 } from './alterTableMigration28to29'
import { alterTableMigration30to31 } from './alterTableMigration30to31'
import { alterTableMigration33to34 } from './alterTableMigration33to34'
import { alterTableMigration46to49 } from './alterTableMigration46to49'
import { alterTableMigration49to51 } from './alterTableMigration49to51'
import { alterTableMigration54to61 } from './alterTableMigration54to61'
import { alterTableMigration57to60 } from './alterTableMigration57to60'
import { alterTableMigration62to63 } from './alterTableMigration62to63'
import { alterTableMigration63to64 } from './alterTableMigration63to64'
import { alterTableMigration68to69 } from './alterTableMigration68to69'
import { alterTableMigration69to70 } from './alterTableMigration69to70'
import { alterTableMigration70to71 } from './alterTableMigration70to71'
import { alterTableMigration71to72 } from './alterTableMigration71to72'
import { alterTableMigration72to74 } from './alterTableMigration72to74'
import { alterTableMigration74to75 } from './alterTableMigration74to75'
import { alterTableMigration75to76 } from './alterTableMigration75to76'
import type { Migration } from './migration'
import { version60releaseErrorCorrection } from './version60releaseErrorCorrection'

/**
 * The order here is the order of execution, as filter and flatMap keep it. In the first entry, a
 * change with a column becomes an ALTER TABLE and one without creates the whole table.
 */
const migrations: readonly Migration[] = [
  {
    below: 26,
    changes: changes.map(([table, column, type]) => (column ? `ALTER TABLE ${table} ADD ${column} ${type}` : createStatement(table))),
  },
  alterTableMigration26to27,
  alterTableMigration28to29,
  alterTableMigration30to31,
  alterTableMigration33to34,
  alterTableMigration46to49,
  alterTableMigration49to51,
  alterTableMigration54to61,
  alterTableMigration57to60,
  version60releaseErrorCorrection,
  alterTableMigration62to63,
  alterTableMigration63to64,
  alterTableMigration68to69,
  alterTableMigration69to70,
  alterTableMigration70to71,
  alterTableMigration71to72,
  alterTableMigration72to74,
  alterTableMigration74to75,
  alterTableMigration75to76,
]

/**
 * Migrates an older version's database to the current schema. Every step is idempotent, so an interrupted migration can
 * simply run again. Columns without a migration are added too, whatever the version.
 */
export async function migrateTables(earlierVersion: number): Promise<void> {
  // The bound itself is excluded: from version 75, 75 < 75 leaves out the step that adds
  // schoolPath, and 75 < 76 keeps the last one.
  const due = migrations.filter(({ below }) => earlierVersion < below)
  if (due.length) await changeSchema(due.flatMap(({ changes = [] }) => changes))
  await addMissingColumns()
  if (due.length) await ExecArrOfQrys(due.flatMap(({ resets = [] }) => resets))
}

/** SQLite's code for a statement that does not fit the schema: the column is there already, or there is no such table. */
const DOES_NOT_FIT = 1

/**
 * Uses attempt, not a transaction as in tables.ts, because a column that is there already must not
 * hold back the remaining changes.
 */
const changeSchema = (changes: readonly string[]) =>
  withErrorToast(ERROR_TABLE_CREATION_FAILED, async () => {
    const failures = await attempt(changes)
    // Failures with codes 1, 13 and 1 give the one with 13; if all have code 1, the migration goes
    // on.
    const failure = failures.find(({ code }) => code !== DOES_NOT_FIT)
    // Thrown inside withErrorToast, which shows the code and message to the teacher.
    if (failure) throw new DatabaseError(failure)
  })
