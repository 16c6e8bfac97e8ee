/*
 * Checks the three ways of removing stored data by counting or listing the rows left behind. The
 * first tests share two subjects that mirror each other, so a deletion that reaches too far or not
 * far enough shows up as a wrong count. The last test empties the device again and sets up pupils'
 * results, some uploaded and some still waiting.
 */
import { beforeEach, expect, test } from 'vitest'
import type { TableName } from '../base/schema/schema'
import { name, sql } from '../base/sql/sql'
import { transaction } from '../plugin/SQLite'
import { emptyDevice, fillTables } from '../testing/device'
import { selectRecords } from './access'
import { deleteOldSyllabusRecordsFromDataBase, deletePrepackageData, deleteTables } from './cleanUp'

/** Two subjects, each with a topic, a lesson plan and a test. */
beforeEach(async () => {
  await emptyDevice()
  const plans = ['70', '80']
  // Ids are built from the plan: subject 70 has topic 701, lesson plan 702 and test 703.
  // `subjectid` and `planclasid` are equal because the deletion compares the same plan ids with
  // either column. Some references are numbers where the id is text, such as `PackageID` 702 for
  // lesson plan '702', and must still match.
  await fillTables({
    UserDetails: [{ UserID: '501' }],
    UserActivity: [{ UserID: 501, LastSyncTime: '1709610000000' }],
    Subject: plans.map(plan => ({ subjectid: plan, planclasid: plan })),
    LicenseTracking: plans.map(plan => ({ SubjectID: plan, Downloaded: 1, LastSyncTime: '1709610000000' })),
    Topic: plans.map(plan => ({ TopicID: `${plan}1`, subjectid: plan })),
    LessonPlanAsset: plans.map(plan => ({ LessonPlanId: `${plan}2`, TopicId: `${plan}1` })),
    MetadataSkills: plans.map(plan => ({ PackageID: Number(`${plan}2`) })),
    Tests_metadata: plans.map(plan => ({ TestID: Number(`${plan}3`), SubjectId: Number(plan) })),
    Questions: plans.map(plan => ({ AssetID: Number(`${plan}3`) })),
    QuestionChoices: plans.map(plan => ({ assestId: `${plan}3` })),
  })
})

const contentTables = ['Topic', 'LessonPlanAsset', 'MetadataSkills', 'Tests_metadata', 'Questions', 'QuestionChoices'] as const

const countsOf = (tables: readonly TableName[]) =>
  Promise.all(tables.map(async table => (await selectRecords(sql`select 1 from ${name(table)}`)).length))

const lastSync = () => selectRecords(sql`select LastSyncTime from UserActivity`)

test('without its content, the device keeps the teacher and the subjects, and has everything to fetch', async () => {
  await deletePrepackageData()
  expect(await countsOf(contentTables)).toEqual([0, 0, 0, 0, 0, 0])
  expect(await countsOf(['UserDetails', 'Subject'])).toEqual([1, 2])
  // `distinct` folds equal rows, so a single result means that both subjects were reset.
  expect(await selectRecords(sql`select distinct Downloaded, LastSyncTime from LicenseTracking`)).toEqual([
    { Downloaded: 0, LastSyncTime: '' },
  ])
  expect(await lastSync()).toEqual([{ LastSyncTime: '' }])
})

test('deleting a subject deletes its dependent rows, and no others', async () => {
  await deleteOldSyllabusRecordsFromDataBase(['70'])
  // Each table started with two rows, one per subject. The counts show that one is left, and the
  // next check that subject 80 is the survivor.
  expect(await countsOf([...contentTables, 'Subject', 'LicenseTracking'])).toEqual([1, 1, 1, 1, 1, 1, 1, 1])
  expect(await selectRecords(sql`select planclasid from Subject`)).toEqual([{ planclasid: '80' }])
  expect(await lastSync()).toEqual([{ LastSyncTime: '' }])
})

// `LessonPlanAsset` is on the list of kept tables, so both of its rows stay.
test('emptying the tables keeps those of the lessons', async () => {
  await deleteTables()
  expect(await countsOf(['UserDetails', 'Subject', 'Questions', 'LessonPlanAsset'])).toEqual([0, 0, 0, 2])
})

test('deleteTables keeps the rows of students whose marks or rubric levels wait, and their schedules', async () => {
  await emptyDevice()
  // Status '0' marks work that waits: student 11 for the test, and student 31 through rubric level
  // 'a'. Students 12, 21 and 32 have nothing waiting.
  await fillTables({
    Test: [{ TestId: '1' }, { TestId: '2' }],
    TestReportUserDetails: [
      { TestId: '1', ScheduleUserID: '11', UploadedStatus: '0' },
      { TestId: '1', ScheduleUserID: '12', UploadedStatus: '1' },
      { TestId: '2', ScheduleUserID: '21' },
    ],
    AssessmentTrackSubmitted: [11, 12].map(ScheduleUserID => ({ QuestionID: 1, ScheduleUserID })),
    Assignment: [{ AssignmentId: '3' }],
    AssignmentReportUserDetails: [31, 32, null].map(ScheduleUserID => ({ AssignmentId: '3', ScheduleUserID })),
    UserGrade: [
      { scheduleuserid: '31', RubricId: 'a', UploadedStatus: '0' },
      { scheduleuserid: '31', RubricId: 'b' },
      { scheduleuserid: '32', RubricId: 'a' },
    ],
  })
  await deleteTables()
  const left = await transaction([
    sql`select TestId from Test`,
    sql`select ScheduleUserID from TestReportUserDetails`,
    sql`select ScheduleUserID from AssessmentTrackSubmitted`,
    sql`select AssignmentId from Assignment`,
    sql`select ScheduleUserID from AssignmentReportUserDetails`,
    sql`select scheduleuserid from UserGrade`,
  ])
  // Test 2 goes because none of its students wait. Both rubric rows of student 31 stay, although
  // only one waits. The assignment row with a null id must go too; a plain `not in` would leave
  // it, since a comparison with null is not true in SQL.
  expect(left.map(rows => rows.flatMap(Object.values))).toEqual([['1'], ['11'], [11], ['3'], [31], ['31', '31']])
})
