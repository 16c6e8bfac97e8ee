/*
 * Feeds hand-written replies to GotMetaDataWebServiceRequest and checks the stored rows, the calls
 * of the host's hooks and the toast. What the device knows reaches the code in two ways, as table
 * rows and as the maps in StoredActivities, so a test of a known schedule has to supply both.
 * Before each test a topic '7' that is not downloaded is stored, because the default scope of
 * `run` marks that row.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ShownFailure } from '../../../base/failure'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { fillTables, toasts } from '../../../testing/device'
import { failWrites, packageOf, resetForImport } from '../../../testing/imports'
import { setKeys } from '../../../testing/screen'
import { valuesOf } from '../../../testing/storedRows'
import { GotMetaDataWebServiceRequest } from './scheduledActivities'
import type { StoredActivities } from './scheduledActivityRows'

/**
 * The mocks are shared by the whole file, so the checks for one call or none need the calls to be
 * cleared between tests.
 */
const host = { updateOverDueCountToSubjects: vi.fn(), loadActivityCounts: vi.fn(), displayOverDueActivites: vi.fn() }
/**
 * With empty maps each schedule counts as new. A test overrides just the maps it needs.
 */
const nothingStored = { existingScheduleUserIds: new Map(), existingActivityAssetIds: new Map(), existingActivityAssetCodes: new Map() }

/**
 * Scope 3 with id '7' points at the topic that beforeEach stores.
 */
const run = (content: string, stored: Partial<StoredActivities> = {}, callWsbit = 3) =>
  GotMetaDataWebServiceRequest(callWsbit, '7', { ...nothingStored, ...stored }, packageOf(content), host)

/**
 * The switches must be present but may be empty. They are in lower case here, while the failure
 * message spells isAnswerAllQuestion, so the lookup has to ignore case.
 */
const FLAGS = `isanswerallquestion="True" showscore="" displayresponse="" allowparticipanttoviewprogressreport="" allowquestionskip="" allowhints=""`
/**
 * The schedule id is the asset id with a 1 in front: ids(1) has scheduleuserid 11. The apostrophe
 * in the name shows which columns encode it.
 */
const ids = (id: number) => `assetid="${id}" scheduleuserid="1${id}" planclasid="1701" assetname="Ravi's"`
/**
 * Schedule user 11 is the one that ids(1) produces, so that element goes to the reconciling rules
 * instead of the inserts.
 */
const knownAs = (status: string) => ({ existingScheduleUserIds: new Map([['11', status]]) })
const topicMark = async () => (await valuesOf(sql`select Downloaded from Topic`)).flat()

beforeEach(async () => {
  await resetForImport()
  await fillTables({ Topic: [{ UserID: '501', TopicID: '7', Downloaded: 0 }] })
})

test('stores new schedules once, and reuses content that the device holds', async () => {
  setKeys({ isLabactivityRequired: true })
  // The respath tells which of the two maps a copy was taken from.
  const copy = (respath: string) => ({ respath, ExtractedDirPath: 'old/', Downloaded: '1', IsPreLoadedAsset: 1, IsEncrypted: 1 })
  // Asset 5 is in both maps, by its id and by its code R5, so its stored row shows that the code
  // wins.
  const stored = {
    existingActivityAssetIds: new Map(['2', '3', '5', '6'].map(id => [id, copy('by id')])),
    existingActivityAssetCodes: new Map([['R5', copy('by code')]]),
  }
  // Test 9 has an empty planclasid: it gets no row, but its ids still reach the store. Resources 7
  // and 8 are in neither map, one with a relative path and one with a full address.
  const content = `<ExtractedDirectoryPath>/zip/</ExtractedDirectoryPath>
    <Tests>
      <test ${ids(1)} ${FLAGS} startdate="3/5/2027 9:07:03 PM"/><test ${ids(2)} ${FLAGS}/>
      <test assetid="9" scheduledetailid="99" planclasid="" ${FLAGS}/>
    </Tests>
    <Assignments><assignment ${ids(3)}/></Assignments>
    <LabActivities><labactivity ${ids(4)}/></LabActivities>
    <LearningResources>
      <LearningResource ${ids(5)} assetcode="R5"/><LearningResource ${ids(6)}/>
      <LearningResource ${ids(7)} assetpath="a.pdf"/><LearningResource ${ids(8)} assetpath="https://a.in"/>
    </LearningResources>`
  await run(content, stored)
  // The maps are the same as in the first run and still call each schedule new, so only the key of
  // each table can prevent duplicates.
  await run(content, stored)

  // 9:07:03 PM becomes 21:07:03, and a missing start date becomes an empty text. Test 2 counts as
  // downloaded because its asset id is in the map.
  expect(await valuesOf(sql`select TestName, SubjectId, start_date, AnsAllQuests, Downloaded from Tests_metadata order by Id`)).toEqual([
    ['Ravi&#39;s', 1701, '2027/03/05 21:07:03', '1', 0],
    ['Ravi&#39;s', 1701, '', '1', 1],
  ])
  // Known content sets IsPreLoadedAsset, but an assignment still starts as not downloaded. Its
  // title keeps the plain apostrophe.
  expect(await valuesOf(sql`select AssignmentTitle, extended_date, Downloaded, IsPreLoadedAsset from Assignment_metadata`)).toEqual([
    ["Ravi's", null, 0, 1],
  ])
  expect(await valuesOf(sql`select ActivityId, Downloaded from Activities_metadata`)).toEqual([[4, 0]])
  // Resource 6 has no asset code, so its id takes that place. The relative path of 7 gets the
  // folder, and the address of 8 stays as it is.
  expect(await valuesOf(sql`select AssetCode, respath, ExtractedDirPath, Downloaded from LessonResources order by Id`)).toEqual([
    ['R5', 'by code', 'old/', '1'],
    ['6', 'by id', 'old/', '1'],
    ['7', '/zip/a.pdf', '/zip/', '0'],
    ['8', 'https://a.in', '/zip/', '0'],
  ])
  expect([store.get('assetid'), store.get('scheduledetailid')]).toEqual(['9', '99'])
  expect(host.updateOverDueCountToSubjects).toHaveBeenCalledBefore(host.loadActivityCounts)
})

test('lab activities are ignored while they are switched off', async () => {
  setKeys({ isLabactivityRequired: false })
  await run(`<LabActivities><labactivity ${ids(4)}/></LabActivities>`)
  expect(await valuesOf(sql`select * from Activities_metadata`)).toEqual([])
})

// Work that waits for upload is left alone. Answers are deleted only when the school reports a
// completion that the device does not have yet. Without a completion, only a RevisionTest takes
// the school's marks.
test.each([
  { local: 'YetToUpload', school: 'Completed', subType: 'RevisionTest', marks: 'old', answers: 1 },
  { local: 'InProgress', school: 'Completed', subType: 'StandardTest', marks: '8', answers: 0 },
  { local: 'Completed', school: 'Completed', subType: 'StandardTest', marks: '8', answers: 1 },
  { local: 'InProgress', school: 'Overdue', subType: 'RevisionTest', marks: '8', answers: 1 },
  { local: 'InProgress', school: 'Overdue', subType: 'StandardTest', marks: 'old', answers: 1 },
])('a $subType that is $local here and $school at the school', async ({ local, school, subType, marks, answers }) => {
  // The marks 'old' reveal whether an update ran, and the single answer makes the count 1 or 0.
  await fillTables({
    Tests_metadata: [{ ScheduledUserId: 11, obtainedmarks: 'old' }],
    AssessmentTrack: [{ ScheduleUserID: 11, QuestionID: 1, ChoiceID: 1, AttemptedDate: '' }],
  })
  await run(
    `<Tests><test ${ids(1)} ${FLAGS} AssetStatus="${school}" AssetSubTypeName="${subType}" obtainedmarks="8"/></Tests>`,
    knownAs(local),
  )
  expect(await valuesOf(sql`select obtainedmarks, (select count(*) from AssessmentTrack) from Tests_metadata`)).toEqual([[marks, answers]])
})

// A rejection resets both flags and drops the content items. A completion keeps the flags, and
// drops those items only if it is new here. Another status such as Overdue changes nothing.
test.each([
  { local: 'Completed', school: 'Rejected', row: ['Rejected', 0, 0], items: ['review'] },
  { local: 'InProgress', school: 'Completed', row: ['Completed', 1, 1], items: ['review'] },
  { local: 'Completed', school: 'Completed', row: ['Completed', 1, 1], items: ['content', 'review'] },
  { local: 'InProgress', school: 'Overdue', row: ['old', 1, 1], items: ['content', 'review'] },
])('an assignment that is $local here and $school at the school', async ({ local, school, row, items }) => {
  await fillTables({
    Assignment_metadata: [{ ScheduledUserId: 11, status: 'old', Downloaded: 1, is_submitted: 1 }],
    AssignmentPreview: ['content', 'review'].map(viewtype => ({ Aid: 1, parentsuid: 11, viewtype })),
  })
  await run(`<Assignments><assignment ${ids(1)} AssetStatus="${school}"/></Assignments>`, knownAs(local))
  expect(await valuesOf(sql`select status, Downloaded, is_submitted from Assignment_metadata`)).toEqual([row])
  expect((await valuesOf(sql`select viewtype from AssignmentPreview order by 1`)).flat()).toEqual(items)
})

test('a known resource gets its state and keeps its file', async () => {
  await fillTables({ LessonResources: [{ scheduleUserId: '11', respath: 'kept', Downloaded: '1' }] })
  // The local status is empty, yet the schedule is known. The assetpath in the reply must not
  // replace the stored respath.
  await run(`<LearningResources><LearningResource ${ids(1)} Status="True" assetpath="a.pdf"/></LearningResources>`, knownAs(''))
  expect(await valuesOf(sql`select MarkAsCompleteBit, respath from LessonResources`)).toEqual([['True', 'kept']])
})

// The expected marks are in the order lesson plan, term assessment, topic, subject. Scope 1 has no
// table, so nothing is marked.
test.each([
  [0, [1, 0, 0, 0]],
  [1, [0, 0, 0, 0]],
  [2, [0, 1, 0, 0]],
  [3, [0, 0, 1, 0]],
  [4, [0, 0, 0, 1]],
])('scope %i marks its own row', async (callWsbit, expected) => {
  setKeys({ fromNotification: 1 })
  await fillTables({
    LessonPlanAsset: [{ UserId: '501', LessonPlanId: '7', Downloaded: 0 }],
    TermAssessment: [{ UserId: '501', TermAssessmentId: '7' }],
    Subject: [{ UserID: '501', planclasid: '7' }],
  })
  // The reply holds no activities at all, and the scope is marked even so.
  await run('', {}, callWsbit)
  const marks = [sql`LessonPlanAsset`, sql`TermAssessment`, sql`Topic`, sql`Subject`].map(table => sql`(select Downloaded from ${table})`)
  expect(await valuesOf(sql`select ${marks}`)).toEqual([expected])
  expect(host.displayOverDueActivites).toHaveBeenCalledOnce()
  expect(host.loadActivityCounts).not.toHaveBeenCalled()
})

// The first test element has an empty planclasid and would never be stored, but its switches are
// still required. The resource in the second case would be stored, so it needs a name.
test.each([
  ['<Tests><test assetid="1" planclasid=""/></Tests>', 'test has no attribute isAnswerAllQuestion.'],
  ['<LearningResources><LearningResource assetid="1" planclasid="1"/></LearningResources>', 'LearningResource has no attribute assetname.'],
])('a missing attribute is shown, and nothing is stored: %s', async (content, reason) => {
  // The assignment in front is valid. Its absence afterwards shows that nothing is written until
  // the whole reply has been read.
  await expect(run(`<Assignments><assignment ${ids(3)}/></Assignments>${content}`)).rejects.toThrow(ShownFailure)
  expect(toasts()).toEqual([`Failed to parse the XML.\nERROR MESSAGE: ${reason}`])
  // The hook runs once, from the failure path; the call at the end of a good import is not
  // reached.
  expect(host.loadActivityCounts).toHaveBeenCalledOnce()
  expect(await valuesOf(sql`select * from Assignment_metadata`)).toEqual([])
  expect(await topicMark()).toEqual([0])
})

test('a failed write rejects, marks nothing and calls no last hook', async () => {
  // The reply is readable here and the write fails, so neither the toast of readPackage nor its
  // hook is involved. The topic's mark belongs to the same write and is undone with it.
  await failWrites(sql`insert on Assignment_metadata`)
  await expect(run(`<Assignments><assignment ${ids(3)}/></Assignments>`)).rejects.toThrow(ShownFailure)
  expect(await topicMark()).toEqual([0])
  expect(host.loadActivityCounts).not.toHaveBeenCalled()
})
