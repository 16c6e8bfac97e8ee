/*
 * Runs the import of pre-packaged plans against filled device tables and checks what is stored,
 * marked and reported. Most tests add LicenseTracking rows, run the whole import and read the
 * tables back; two hand a small XML package straight to the storing step, to control single
 * attributes. They cover repeated runs, an empty list, failures at different stages and rows that
 * existed before. The tables and the store are shared state, so they are reset before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { services } from '../../../device/services'
import { fillTables, setSchoolFaults } from '../../../testing/device'
import { allowWrites, failWrites, packageOf, resetForImport } from '../../../testing/imports'
import { deletedZips, requests, setKeys } from '../../../testing/screen'
import { valuesOf } from '../../../testing/storedRows'
import { callingPreloadedPackageRequest, storePrePackagedMetadata } from './prePackagedContent'
import { callingPreloadedLessonPlanPackageRequest } from './prePackagedLessonPlans'

// A toast may have left the page by the time a long import ends.
const toast = vi.spyOn(services.ToastPlugin, 'ToastPlugin')

/**
 * By default a row that the import selects: not downloaded and tagged for user 501. A null
 * SubjectID gives a row that is selected but then skipped, as there is no plan to ask for.
 */
const licence = (SubjectID: string | null) => ({ UserID: '501', ClassId: '17', SubjectID, Downloaded: 0, isUserTaged: 1 })
/**
 * Leaves out untagged rows and rows without a subject, and sorts by subject, so that results can
 * be compared as fixed lists.
 */
const marks = () => valuesOf(sql`select SubjectID, Downloaded from LicenseTracking where isUserTaged and SubjectID not null order by 1`)
const lastSync = () => valuesOf(sql`select LastSyncTime from UserActivity`)
/**
 * One query with a subselect for each table gives a single row; flat() turns it into a plain list
 * of counts in the order of the tables.
 */
const rowCounts = async () => {
  const tables = [sql`Subject`, sql`Topic`, sql`LessonResources`, sql`LessonPlanAsset`, sql`UserDefineMetadata`, sql`MetadataSkills`]
  const others = [sql`ChapterPlanGeneralInfo`, sql`TaskDetails`, sql`ADVLessonPlanStages`, sql`Tests_metadata`]
  return (await valuesOf(sql`select ${[...tables, ...others].map(table => sql`(select count(*) from ${table})`)}`)).flat()
}

// The reset has to come first, or it could undo the filled row. The activity time '1000' is the
// value the tests later expect as LastSyncTime, which shows that the sync time was recorded.
beforeEach(async () => {
  await resetForImport()
  await fillTables({ UserActivity: [{ UserID: 501, LastActivityTime: '1000' }] })
})

test('imports the resources, lesson plans and tests of each waiting plan, and a second run duplicates nothing', async () => {
  // The store names another class and plan than the licences do. The check at the end of the first
  // run shows that importing class 17 leaves this selection alone.
  setKeys({ ClassId: 19, planClassId: 1901 })
  // Of the four licences two are imported: the one without a subject is skipped, and 1703 is not
  // tagged.
  await fillTables({ LicenseTracking: [licence(null), licence('1701'), licence('1702'), { ...licence('1703'), isUserTaged: 0 }] })
  await callingPreloadedPackageRequest()

  expect(await marks()).toEqual([
    ['1701', 1],
    ['1702', 1],
  ])
  expect(await valuesOf(sql`select ClassSectionID, subjectname, isUserTaged from Subject where planclasid = '1702'`)).toEqual([
    ['17901', 'Science', 1],
    ['17902', 'Science', 1],
  ])
  // The film is used by a chapter and by lesson stages. The chapter's row has an empty
  // LessonPlanAssetId and gives 1 in the first column, the stages' rows give 0; `distinct` folds
  // equal stage rows into one. The 16 characters are exactly "ClassVII/Science".
  const film = sql`select distinct LessonPlanAssetId = '', substr(respath, 1, 16), Downloaded, IsPreLoadedAsset, CreatedBy
    from LessonResources where resid = '17020101' order by 1`
  expect(await valuesOf(film)).toEqual([
    [0, 'ClassVII/Science', '1', 1, 'standard'],
    [1, 'ClassVII/Science', '1', 1, 'standard'],
  ])
  expect(await valuesOf(sql`select distinct planclasid, CreatedBy from Tests_metadata order by 1`)).toEqual([
    [1701, 'standard'],
    [1702, 'standard'],
  ])
  expect(await lastSync()).toEqual([['1000']])
  expect([store.get('ClassId'), store.get('planClassId')]).toEqual(['19', '1901'])

  // Ten tables, none of them empty: otherwise the comparison after the second run could pass with
  // nothing imported.
  const counts = await rowCounts()
  expect(counts).toHaveLength(10)
  expect(counts).not.toContain(0)
  // Without clearing the marks the second run would find no plan to download and prove nothing
  // about duplicates.
  await valuesOf(sql`update LicenseTracking set Downloaded = 0`)
  await callingPreloadedPackageRequest()
  expect(await rowCounts()).toEqual(counts)
  expect([...toast.mock.calls, ...deletedZips()]).toEqual([])
})

// LicenseTracking has no rows here, so the list of plans is empty and no request may go out.
test('with nothing to download it only records the sync time', async () => {
  await callingPreloadedPackageRequest()
  expect(requests()).toEqual([])
  expect(await lastSync()).toEqual([['1000']])
})

// Both faults hit plan 1701 alone: the request fault works once and 1701 is asked for first, and
// the write fault looks at the PlanClassId of the inserted resource.
test.each([
  ['request', () => setSchoolFaults([{ fault: 'serverError', operation: 'PrePackagedMetadatas', once: true }])],
  ['write', () => failWrites(sql`insert on LessonResources when new.PlanClassId = '1701'`)],
])('after a failed %s the plan stays unmarked and the next one is imported', async (_, fail) => {
  await fillTables({ LicenseTracking: [licence('1701'), licence('1702')] })
  await fail()
  await callingPreloadedPackageRequest()
  await allowWrites()
  expect(await marks()).toEqual([
    ['1701', 0],
    ['1702', 1],
  ])
  // In the write case the topics of 1701 come before the failing resource in the same batch. Their
  // absence shows that the batch is undone as a whole. `union` removes duplicates, so a single
  // 1702 remains.
  expect(await valuesOf(sql`select PlanClassId from Topic union select planclasid from Tests_metadata`)).toEqual([[1702]])
  expect(toast).toHaveBeenCalledOnce()
  // The page must leave its busy state even though one plan failed.
  expect(document.documentElement.dataset.state).toBe('ready')
})

// The mark is written together with the plan's metadata, before the lesson plans are requested,
// and the tests are asked for afterwards. Hence no lesson plan, but three tests and a set mark.
test('failed lesson plans stop neither the tests nor the mark', async () => {
  await fillTables({ LicenseTracking: [licence('1701')] })
  await setSchoolFaults([{ fault: 'brokenZip', operation: 'PrePackagedLessonPlanMetadatas.zip' }])
  await callingPreloadedPackageRequest()
  expect(await marks()).toEqual([['1701', 1]])
  expect(await valuesOf(sql`select (select count(*) from LessonPlanAsset), (select count(*) from Tests_metadata)`)).toEqual([[0, 3]])
  expect(await lastSync()).toEqual([['1000']])
})

// Asset 1 matches by id. Asset 2 is stored under id 20 and matches through code B. Asset 3 belongs
// to user 502, so user 501 gets a new row.
test('updates the rows of the synchronisation, and finds a resource by its asset id or its code', async () => {
  // IsShared is part of both keys, so without '1' the stored rows would not be found as chapter
  // resources.
  const resource = { UserId: '501', IsShared: '1', resname: 'Old', respath: 'downloaded', Downloaded: '0' }
  await fillTables({
    LicenseTracking: [{ ...licence('1701'), LastSyncTime: 'earlier' }],
    Subject: [{ UserID: '501', planclasid: '1701', subjectname: 'Old', description: 'kept' }],
    Topic: [{ UserID: '501', TopicID: '5', subjectid: '1701', TopicTitle: 'Old' }],
    LessonResources: [
      { ...resource, assetId: '1', AssetCode: 'A' },
      { ...resource, assetId: '20', AssetCode: 'B' },
      { ...resource, assetId: '3', UserId: '502' },
    ],
  })
  const content = packageOf(`
    <subjects><subject planClassId="1701" subjectName="Children's Literature"/></subjects>
    <topics><topic topicId="5" planclasId="1701" topicName="New"/></topics>
    <lessonResources>
      <lessonResource assetId="1" assetName="By id"/>
      <lessonResource assetId="2" assetCode="B" assetName="By code"/>
      <lessonResource assetId="3" assetName="New" assetPath="Root/ClassI/a.pdf"/>
    </lessonResources>`)
  await storePrePackagedMetadata(content, { classId: '17', planClassId: '1701' })

  // The description survives because it is not among the updated columns. The apostrophe is stored
  // as an entity.
  expect(await valuesOf(sql`select subjectname, description, IsPreLoaded from Subject`)).toEqual([['Children&#39;s Literature', 'kept', 1]])
  expect(await valuesOf(sql`select TopicTitle, orderId from Topic`)).toEqual([['New', 0]])
  // Found rows keep their code and path, and just the listed columns change. The new row shows
  // what an insert does: the missing code falls back to the asset id "3", and "Root/" is cut from
  // the path.
  expect(await valuesOf(sql`select resname, AssetCode, respath, IsPreLoadedAsset from LessonResources order by Id`)).toEqual([
    ['By id', 'A', 'downloaded', 1],
    ['By code', 'B', 'downloaded', 1],
    ['Old', null, 'downloaded', 0],
    ['New', '3', 'ClassI/a.pdf', 1],
  ])
  // The package has no DateTime element, so the earlier sync time gives way to an empty text.
  expect(await valuesOf(sql`select Downloaded, LastSyncTime from LicenseTracking`)).toEqual([[1, '']])
})

// Stage rows are stored first, then a chapter row of the same asset, then the stages again, so
// that each import is checked against the other's rows.
test("a chapter's row and a stage's row of one asset leave each other alone", async () => {
  const plan = { classId: '17', planClassId: '1702' }
  await callingPreloadedLessonPlanPackageRequest(plan)
  const stageRows = () =>
    valuesOf(sql`select LessonPlanAssetId, assetId, resname, orderId from LessonResources where IsShared = '0' order by Id`)
  const stages = await stageRows()
  // Taking both ids from a stored stage row makes the chapter's resource collide with it in
  // everything but IsShared.
  const [lessonPlanId, assetId] = stages[0] ?? []
  const resource = `<lessonResource assetId="${assetId}" lessonPlannId="${lessonPlanId}" assetName="In the chapter" orderId="77"/>`
  await storePrePackagedMetadata(packageOf(`<lessonResources>${resource}</lessonResources>`), plan)
  expect(await stageRows()).toEqual(stages)

  await callingPreloadedLessonPlanPackageRequest(plan)
  expect(await valuesOf(sql`select resname from LessonResources where IsShared = '1'`)).toEqual([['In the chapter']])
})
