/*
 * Migrates a test device from several earlier versions and reads back its tables and rows. Some
 * tests first install the tables of an old release; the others start from the present tables and
 * fill in rows that one migration has to tell apart. The number passed to migrateTables decides
 * which migrations run, whatever the tables look like, so a test can start just before the step it
 * is about. The last test lets one database call fail and expects a second run from the same
 * version to finish the work.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ShownFailure } from '../../base/failure'
import { columnsOf, tableNames } from '../../base/schema/schema'
import { name, sql } from '../../base/sql/sql'
import { SQLite } from '../../device/services/SQLite'
import { attempt } from '../../plugin/SQLite'
import { emptyDevice, fillTables, toasts } from '../../testing/device'
import { insertRecordsToTable, modifyTable, selectRecords } from '../access'
import { migrateTables } from './migrateTables'
import firstRelease from './releases/first.sql?raw'
import version75 from './releases/version75.sql?raw'

// Some tests drop or fill tables straight away, so the emptied device must already have the
// current tables.
beforeEach(emptyDevice)

/** Replaces all tables with those that a release created. */
async function install(release: string): Promise<void> {
  // SQLite refuses to drop its own tables, whose names begin with sqlite_.
  const tables = await selectRecords(sql`select name from sqlite_schema where type = 'table' and name not like 'sqlite_%'`)
  // With the fingerprint of the current definitions still in user_version, addMissingColumns would
  // return early and leave the old tables incomplete. The split leaves an empty piece after the
  // last statement, which the filter drops.
  const statements = [...tables.map(({ name }) => `drop table ${name}`), 'pragma user_version = 0', ...release.split(';\n').filter(Boolean)]
  // A failed statement does not stop the others, so a release that was installed only in part
  // shows up here.
  expect(await attempt(statements)).toEqual([])
}

/** A table with rows refuses changes that an empty one accepts, such as a new column that must not be null and has no default. */
async function fillEmptyTables(): Promise<void> {
  // The left join keeps tables without such columns; needed is null for them. The quotes make
  // notnull a column name, since it is also an operator in SQLite.
  const tables = await selectRecords<{ name: string; needed: string }>(sql`
    select tables.name, group_concat(columns.name) as needed from sqlite_schema as tables
      left join pragma_table_info(tables.name) as columns on "notnull" and dflt_value is null
    where tables.type = 'table' and tables.name not like 'sqlite_%' group by 1`)
  // A table t that needs a and b gets "insert into t (rowid,a,b) select 1,1,1", as arrays in a
  // template are joined with commas. Tables with rows stay as they are.
  const insertions = tables.map(({ name, needed }) => {
    const columns = ['rowid', ...(needed?.split(',') ?? [])]
    return `insert into ${name} (${columns}) select ${columns.map(() => 1)} where not exists (select 1 from ${name})`
  })
  expect(await attempt(insertions)).toEqual([])
}

/**
 * Sorted, because a column added by ALTER TABLE comes last, wherever its definition has it.
 */
const definedSchema = () => tableNames.flatMap(table => columnsOf(table).map(column => `${table}.${column}`)).sort()

/**
 * Letter case counts in this comparison, while addMissingColumns ignores it: a column that differs
 * only in case is not added there and fails here.
 */
async function schemaOnDevice(): Promise<string[]> {
  const columns = await selectRecords<{ path: string }>(sql`
    select tables.name || '.' || columns.name as path from sqlite_schema as tables, pragma_table_info(tables.name) as columns
    where tables.type = 'table' and tables.name not like 'sqlite_%' and tables.name <> 'StoreBackup'`)
  return columns.map(({ path }) => path).sort()
}

const tablesWithRows = ['UserDetails', 'Subject', 'LessonResources', 'AssessmentTrackSubmitted'] as const

const rowsOnDevice = () => Promise.all(tablesWithRows.map(table => selectRecords(sql`select * from ${name(table)}`)))

// The first three cases put the same old tables under different versions. From 62, the migrations
// up to that version are skipped, so columns that only they would add must come from
// addMissingColumns.
test.each([
  { version: 1, release: firstRelease, coverImagePath: '' },
  { version: 30, release: firstRelease, coverImagePath: '' },
  { version: 62, release: firstRelease, coverImagePath: '' },
  { version: 75, release: version75, coverImagePath: null },
])('version $version gets the tables as they are defined, and keeps its rows', async ({ version, release, coverImagePath }) => {
  await install(release)
  await fillTables({
    UserDetails: [{ UserID: '501' }],
    Subject: [{ subjectid: '70', planclasid: '70' }],
    LessonResources: [{ resname: 'How light travels', Downloaded: '1' }],
    AssessmentTrackSubmitted: [{ QuestionID: 9, ScheduleUserID: 4, Marks: '7' }],
  })
  // Read before fillEmptyTables, which passes over these four tables because they have rows by
  // now.
  const rows = await rowsOnDevice()
  await fillEmptyTables()
  await migrateTables(version)
  expect(await schemaOnDevice()).toEqual(definedSchema())
  // Added columns are allowed here, but a lost row, an extra row or a changed value is not.
  expect(await rowsOnDevice()).toMatchObject(rows)
  expect(await selectRecords(sql`select resname, coverImagePath from LessonResources`)).toEqual([
    { resname: 'How light travels', coverImagePath },
  ])
  expect(await selectRecords(sql`select QuestionID, Marks from AssessmentTrackSubmitted`)).toEqual([{ QuestionID: 9, Marks: '7' }])
})

// From 60, the step below 61 resets Pre-KG and Pre-Primary, which leaves VII. From 61 that step is
// no longer due, and a later one resets Nursery alone; from 63, all three classes keep their
// state.
test.each([
  [56, ['VII']],
  [60, ['VII']],
  [61, ['Level 1', 'VII']],
  [63, ['Level 1', 'Nursery', 'VII']],
])('after version %i, these classes still count as downloaded: %j', async (version, classes) => {
  const all = [
    { ClassId: 'Level 1', classType: 'Pre-KG' },
    { ClassId: 'Nursery', classType: 'Pre-Primary' },
    { ClassId: 'VII', classType: 'Middle' },
  ]
  const downloads = all.map(({ ClassId }) => ({ ClassId, Downloaded: 1 }))
  await fillTables({
    Subject: all,
    LicenseTracking: downloads.map(download => ({ ...download, LastSyncTime: '1709610000000' })),
    PrepackgedLessonPlanDownload: downloads.map(download => ({ ...download, PlanClassId: '1' })),
    PrepackgedTestDownload: downloads.map(download => ({ ...download, PlanClassId: '1' })),
  })
  await migrateTables(version)
  // The flags add up to 3 only if all three tables still hold 1, so a class that was reset in just
  // one of them drops out.
  const downloaded = await selectRecords(sql`
    select ClassId from LicenseTracking join PrepackgedLessonPlanDownload as Lessons using (ClassId)
      join PrepackgedTestDownload as Tests using (ClassId)
    where LicenseTracking.Downloaded + Lessons.Downloaded + Tests.Downloaded = 3 and LicenseTracking.LastSyncTime <> ''
    order by ClassId`)
  expect(downloaded).toEqual(classes.map(ClassId => ({ ClassId })))
})

test('progress in packaged content is kept once for each teacher and package', async () => {
  await modifyTable(sql`drop table scoUserTrackData`)
  // Made by hand without a unique key over teacher and package, this table would accept both rows
  // inserted below. That one is left depends on what the migrations do to it.
  await modifyTable(sql`create table scoUserTrackData (id integer primary key, userID, courseAssetID, CSAssetID, cmi_exit)`)
  await migrateTables(26)
  const columns = ['userID', 'courseAssetID', 'CSAssetID', 'cmi_exit'] as const
  for (const exit of ['suspend', 'logout']) await insertRecordsToTable('scoUserTrackData', columns, [['501', '8', '9', exit]])
  expect(await selectRecords(sql`select cmi_exit from scoUserTrackData`)).toEqual([{ cmi_exit: 'logout' }])
})

// The first row meets each condition of the step below 76. The second is ruled out by its creator,
// compared in lower case, and the third because film.mp4 does not match the pattern with .htm.
test("an activity of the school that was stored as a colleague's is downloaded again", async () => {
  const activity = { Downloaded: '1', respath: '/storage/.QuilnRepository/.Shared/31/index.html', schoolPath: 'ClassVII/index.html' }
  await fillTables({
    LessonResources: [
      { ...activity, resid: '1' },
      { ...activity, resid: '2', CreatedBy: 'Shared' },
      { ...activity, resid: '3', respath: '/storage/.QuilnRepository/.Shared/32/film.mp4' },
    ],
  })
  await migrateTables(75)
  const states = await selectRecords(sql`select Downloaded from LessonResources order by Id`)
  expect(states.map(({ Downloaded }) => Downloaded)).toEqual(['0', '1', '1'])
})

test('earlier downloads count as made from the current report, unless the work was sent back', async () => {
  const downloaded = { mode: 'offline', viewtype: 'review' }
  const handedIn = { SubmittedDate: '2026/12/01 10:00:00', MarksSecured: '7.00' }
  // Number 12 differs from 11 by its extended end date and gets no state; 13 gets none because it
  // has no downloaded copy.
  await fillTables({
    AssignmentPreview_metadata: [11, 12].map(ScheduledUserId => ({ ...downloaded, ScheduledUserId })),
    AssignmentReportUserDetails: [
      { ...handedIn, ScheduleUserID: 11 },
      { ...handedIn, ScheduleUserID: 12, ExtendedEndDate: '2026/12/09 10:00:00' },
      { ...handedIn, ScheduleUserID: 13 },
    ],
    Activities_metadata: [{ ...downloaded, ScheduledUserId: 21 }],
    LabActivityReportUserDetails: [{ ...handedIn, ScheduleUserID: 21 }],
    AssessmentTrackSubmitted: [31, 32].map(ScheduleUserID => ({ QuestionID: 1, ScheduleUserID, mode: 'downloaded' })),
    TestReportUserDetails: [
      { ...handedIn, ScheduleUserID: '31' },
      { ...handedIn, ScheduleUserID: '32', UploadedStatus: '0' },
    ],
  })
  await migrateTables(72)
  const states = await selectRecords(sql`select * from ReviewCopyState order by ScheduleUserID`)
  expect(states.map(({ ScheduleUserID, SubmittedDate, MarksSecured }) => [ScheduleUserID, SubmittedDate, MarksSecured])).toEqual([
    ['11', handedIn.SubmittedDate, '7.00'],
    ['21', handedIn.SubmittedDate, '7.00'],
    // Without a total, that of the answers decides.
    ['31', handedIn.SubmittedDate, null],
    ['32', handedIn.SubmittedDate, '7.00'],
  ])
})

test("periods with a colleague's lesson are fetched again", async () => {
  const period = (resid: string, LessonPlanAssetId: string, folder: string) =>
    ({
      resid,
      LessonPlanAssetId,
      Downloaded: '1',
      ExtractedDirPath: `/storage/.QuilnRepository/${folder}/1-${LessonPlanAssetId}/`,
    }) as const
  // The first two rows lie in the same folder, so the creator of their plan decides: 7 is shared
  // and its row goes, 8 stays. The third belongs to plan 7 too, but names no folder and is kept.
  await fillTables({
    LessonPlanAsset: [
      { LessonPlanId: '7', CreatedBy: 'shared' },
      { LessonPlanId: '8', CreatedBy: 'standard' },
    ],
    LessonResources: [
      period('gone', '7', '.Resources/.Periods'),
      period("school's", '8', '.Resources/.Periods'),
      { resid: 'of the plan', LessonPlanAssetId: '7', Downloaded: '0' },
    ],
  })
  await migrateTables(74)
  expect(await selectRecords(sql`select resid from LessonResources order by Id`)).toEqual([{ resid: "school's" }, { resid: 'of the plan' }])
})

/**
 * SQLite's code for a full disk. Unlike code 1, it is not passed over by the migration.
 */
const full = { code: 13, message: 'full' }

function interruptHalfWay(): void {
  const { attempt } = SQLite
  // Replaces the next call only. The first half of the statements really runs, 2 of 5 for
  // instance, since slice cuts off the fraction; then one statement is reported as failed, while
  // in the first case below the call itself fails.
  vi.spyOn(SQLite, 'attempt').mockImplementationOnce(async ([statements]) => {
    await attempt([statements.slice(0, statements.length / 2)])
    return { answer: [full] }
  })
}

test.each([
  ['before a change', () => vi.spyOn(SQLite, 'attempt').mockResolvedValueOnce({ failure: full })],
  ['with half of the changes in place', interruptHalfWay],
  ['between the changes and the rows', () => vi.spyOn(SQLite, 'transaction').mockResolvedValueOnce({ failure: full })],
])('a migration that is interrupted %s starts again cleanly', async (_, interrupt) => {
  await install(firstRelease)
  await fillTables({ UserActivity: [{ UserID: 501, LastSyncTime: '1709610000000' }] })
  // Comes after the set-up, because install uses attempt as well and would use up the single
  // failure.
  interrupt()
  await expect(migrateTables(30)).rejects.toThrow(ShownFailure)
  expect(toasts()).toEqual([expect.stringContaining('ERROR CODE: 13\nERROR MESSAGE: full')])
  // Starts from 30 again with the real functions; changes that are in place already fail with code
  // 1 and are skipped.
  await migrateTables(30)
  expect(await schemaOnDevice()).toEqual(definedSchema())
  // The changed time shows that the data changes ran too, not just those of the schema.
  expect(await selectRecords(sql`select LastSyncTime from UserActivity`)).toEqual([{ LastSyncTime: '' }])
})
