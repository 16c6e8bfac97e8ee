/*
 * Follows a choice in the creator filter from the menu to the stored rows. `choose` acts like a
 * tap on the filter button, after which the filter stores the choice, fetches the set where needed
 * and calls `showList`. The first tests look at the choice and the offline behaviour. The later
 * ones seed rows that differ from the fetched set in one respect each, to show what a replacement
 * may delete and what it must carry over, above all the download state. Two tests run the
 * synchronisation's statements directly, without the filter.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../base/text/messages'
import { selectRecords } from '../../database/access'
import { testTables } from '../../device/contentSets/testSet'
import { transaction } from '../../device/database/client'
import { statementsFor } from '../../device/sync/tableStatements'
import { fillTables, setSchoolFaults, toasts } from '../../testing/device'
import { requests, resetDevice, setKeys } from '../../testing/screen'
import { valuesOf } from '../../testing/storedRows'
import { type CreatorChoice, creatorFilter, OWN, RECOMMENDED, SHARED } from './creatorFilter'

const isOnline = vi.spyOn(navigator, 'onLine', 'get')
const showList = vi.fn(async () => {})

beforeEach(async () => {
  await resetDevice()
  setKeys({ UserID: 501, ClassId: 17, subjectId: 1702, planClassId: 1702, Schoolcode: 'DEMO', organizationId: 7 })
})

const choose = (list: Parameters<typeof creatorFilter>[0], id: CreatorChoice) => creatorFilter(list).menu(showList).choose(id)

test.each([
  ['resources', 'LearningResourceCreatedBy', ['My', 'Shared', 'standard']],
  ['lessonPlans', 'lessonPlanCreatedBy', ['my', 'shared', 'standard']],
  ['tests', 'TestCreatedBy', ['teacher', 'Shared', 'standard']],
  ['activities', 'ActivityCreatedBy', ['my', 'Shared', 'standard']],
] as const)('offline, the filter of %s switches sets without a request or a message', async (list, key, creators) => {
  // Own and shared sets fail the network check silently, and the list is still shown from stored
  // rows. Recommended skips the refresh altogether.
  isOnline.mockReturnValue(false)
  const stored = []
  for (const id of [OWN, SHARED, RECOMMENDED] as const) {
    await choose(list, id)
    stored.push(store.get(key))
  }
  expect(stored).toEqual(creators)
  expect(showList).toHaveBeenCalledTimes(3)
  expect([...requests(), ...toasts()]).toEqual([])
})

test('the active choice does nothing, but with none stored every choice counts', async () => {
  // At first the stored choice is empty, which is not equal to "0", so the tap counts even though
  // `choice()` already reports recommended. The second tap finds "0" and returns.
  await choose('resources', RECOMMENDED)
  await choose('resources', RECOMMENDED)
  expect(showList).toHaveBeenCalledOnce()
})

test('after a synchronisation, an own set is not reloaded offline', async () => {
  // With the own set chosen, the failed network check ends in a toast before `load` is reached.
  setKeys({ recommendedTestContent: OWN })
  isOnline.mockReturnValue(false)
  await creatorFilter('tests').reloadAfterSync(showList)
  expect(showList).not.toHaveBeenCalled()
  expect(toasts()).toEqual([ERROR_NETWORK_NOT_AVAILABLE])
})

describe('resources', () => {
  const shared = { UserId: '501', PlanClassId: '1702', CreatedBy: 'Shared', Downloaded: '0' }
  // Each row misses the replaced set by one property: it is preloaded, belongs to subject 1701, or
  // has the creator `My`. The row `withdrawn`, seeded below, misses it by none and has to go.
  const kept = [
    { ...shared, resid: 'preloaded', IsPreLoadedAsset: 1 },
    { ...shared, resid: 'of another subject', PlanClassId: '1701' },
    { ...shared, resid: 'own', CreatedBy: 'My' },
  ]
  const seeded = () => valuesOf(sql`select resid from LessonResources where assetId is null order by Id`)
  beforeEach(() => fillTables({ LessonResources: [...kept, { ...shared, resid: 'withdrawn' }] }))

  test('the reply replaces only the set that was asked for', async () => {
    // With `planClassId` empty, the replacement still has to find subject 1702, which `subjectId`
    // holds.
    setKeys({ planClassId: '' })
    await choose('resources', SHARED)
    expect(await seeded()).toEqual(kept.map(({ resid }) => [resid]))
    expect(await valuesOf(sql`select respath, ThemeId, CreatedBy, SharedByName from LessonResources where resid = '1702029201'`)).toEqual([
      ['ClassVII/Science/Heat/1702029201/picture.png', 0, 'Shared', 'आरव जोशी'],
    ])
  })

  test('a web link keeps its whole address, also with the word "Class" in it', async () => {
    await choose('resources', OWN)
    expect(await valuesOf(sql`select respath from LessonResources where resid = '1702029102'`)).toEqual([
      ['https://demo.school/homework.html?level=Class%207&chapter=170202'],
    ])
  })

  const listedPath = 'ClassVII/Science/Heat/1702029201/picture.png'
  const DOWNLOADED = '/storage/Shared/picture.png'

  // The columns are the stored state, its path and the school's path at that time, then the
  // expected state, path and size. If the school's path is unchanged, everything is kept. If it
  // differs, the row returns to "0" with the listed path and no size. If it is null, the file
  // names are compared: `picture.png` matches the listed path, `sketch.png` does not.
  test.each([
    ['a downloaded file stays known', '1', DOWNLOADED, listedPath, ['1', DOWNLOADED, '2']],
    ['a running download goes on', '2', listedPath, listedPath, ['2', listedPath, '2']],
    ['a file that the colleague has replaced is offered again', '1', DOWNLOADED, 'ClassVII/picture.png', ['0', listedPath, null]],
    ['a download of an earlier version stays known by its file name', '1', DOWNLOADED, null, ['1', DOWNLOADED, '2']],
    ['another file name is noticed there too', '1', '/storage/Shared/sketch.png', null, ['0', listedPath, null]],
  ])('at a refresh %s', async (_, state, path, schoolPath, expected) => {
    const picture = sql`resid = '1702029201'`
    await choose('resources', SHARED)
    // Puts the row into the state that a download would have left. The old name is there to prove
    // that the refresh really rewrites the row.
    await selectRecords(
      sql`update LessonResources set Downloaded = ${state}, respath = ${path}, schoolPath = ${schoolPath}, fileSizeInMb = '2', resname = 'Old name'
        where ${picture}`,
    )
    await creatorFilter('resources').refresh()
    expect(await valuesOf(sql`select Downloaded, respath, fileSizeInMb from LessonResources where ${picture}`)).toEqual([expected])
    // No row may keep the old name, and the download state must not spread to other resources.
    expect(await valuesOf(sql`select 1 from LessonResources where resname = 'Old name' or (Downloaded <> '0' and not ${picture})`)).toEqual(
      [],
    )
  })

  test.each([
    { fault: 'serverError', operation: 'TeacherCreatedMetadataLearningResources' },
    { fault: 'brokenZip', operation: 'TeacherCreatedMetadataLearningResources.zip' },
  ])('after $fault the stored set stays and is listed', async fault => {
    await setSchoolFaults([fault])
    await choose('resources', SHARED)
    // The seeded row would be gone if the old set were deleted before the new one had arrived.
    expect(await seeded()).toContainEqual(['withdrawn'])
    expect(toasts()).toHaveLength(1)
    expect(showList).toHaveBeenCalledOnce()
  })
})

test("a shared resource and the school's own with the same id stay apart in a synchronisation", async () => {
  await choose('resources', SHARED)
  const ofShared = sql`select resid, CreatedBy from LessonResources where resid = '1702019201' order by CreatedBy`
  expect(await valuesOf(ofShared)).toEqual([['1702019201', 'Shared']])
  // `CreatedBy` is not part of this key, yet the `standard` row must be added beside the shared
  // one with the same `resid` and not replace it.
  const key = ['ScheduleDetailId', 'LessonPlanAssetId', 'resid', 'code']
  const row = { ScheduleDetailId: '', LessonPlanAssetId: '', resid: '1702019201', code: null, CreatedBy: 'standard' }
  await transaction(statementsFor({ name: 'LessonResources', key, rows: [row] }))
  expect(await valuesOf(ofShared)).toEqual([
    ['1702019201', 'Shared'],
    ['1702019201', 'standard'],
  ])
})

test('shared lesson plans replace those of the subject, and their downloaded files stay known', async () => {
  const plan = (LessonPlanId: string, TopicId: string, CreatedBy: string) => ({ UserId: '501', LessonPlanId, TopicId, CreatedBy })
  // Only topic 170202 is tied to plan class 1702. Plan 1 is shared and in that topic, so it is
  // replaced with its text and resources; plan 2 has another creator and plan 3 another topic.
  await fillTables({
    Topic: [{ TopicID: '170202', PlanClassId: 1702 }],
    LessonPlanAsset: [plan('1', '170202', 'shared'), plan('2', '170202', 'my'), plan('3', '170101', 'shared')],
    UserDefineMetadata: [{ packageId: '1' }, { packageId: '2' }],
    LessonResources: [{ LessonPlanAssetId: '1', Downloaded: '0' }],
  })
  const filter = creatorFilter('lessonPlans')
  await choose('lessonPlans', SHARED)
  // Marks the fetched files as downloaded, so that the second fetch has a state to lose.
  await selectRecords(sql`update LessonResources set Downloaded = '1'`)
  await filter.refresh()

  const withText = sql`select LessonPlanId, plan.CreatedBy, SharedByName from LessonPlanAsset plan
    join UserDefineMetadata on packageId = LessonPlanId where TopicId = '170202' order by plan.Id`
  expect(await valuesOf(withText)).toEqual([
    ['2', 'my', ''],
    ['1702029251', 'shared', 'आरव जोशी'],
  ])
  expect(await valuesOf(sql`select LessonPlanId from LessonPlanAsset where LessonPlanId in ('1', '3')`)).toEqual([['3']])
  expect(await valuesOf(sql`select 1 from UserDefineMetadata where packageId = '1'`)).toEqual([])
  // One distinct row means that every resource is still downloaded and that none belongs to the
  // replaced plan 1.
  expect(await valuesOf(sql`select distinct Downloaded, LessonPlanAssetId = '1' from LessonResources`)).toEqual([['1', 0]])
  expect(toasts()).toEqual([])
})

test('shared tests replace only those of the concept, and downloaded ones stay so', async () => {
  const stored = { UserID: 501, planclasid: 1702, ConceptId: 31, CreatedBy: 'Shared', Downloaded: 1, TestName: 'Old' }
  // Each of these differs from the replaced set in one field: concept 32, creator `teacher` or
  // plan 1701. The shared `TestID` 9 makes them easy to tell apart from the set.
  const others = [{ ConceptId: 32 }, { CreatedBy: 'teacher' }, { planclasid: 1701 }].map(other => ({ ...stored, ...other, TestID: 9 }))
  await fillTables({ Tests_metadata: [{ ...stored, TestID: 1 }, { ...stored, TestID: 2 }, ...others] })
  const resource = (id: number) => `<resource assetID="${id}" resName="Newton's laws" planclassId="1702" conceptId="31" allowHints="True"/>`
  const set = { userId: '501', createdBy: 'Shared', planId: '1702', conceptId: '31' }
  // The set holds tests 1 and 2 and the reply lists 1 and 3. Test 1 gets its new name but stays
  // downloaded, 2 is deleted, and 3 arrives with `Downloaded` 0. `True` is stored as "1".
  await transaction(testTables(`<Tests>${resource(1)}${resource(3)}</Tests>`, set).flatMap(statementsFor))
  expect(await valuesOf(sql`select TestID, TestName, Downloaded, AllowHints from Tests_metadata order by TestID`)).toEqual([
    [1, 'Newton&#39;s laws', 1, '1'],
    [3, 'Newton&#39;s laws', 0, '1'],
    ...others.map(() => [9, 'Old', 1, null]),
  ])
})
