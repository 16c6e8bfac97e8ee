/*
 * Runs the subject download against a filled test database and checks what it stores, which hooks
 * it calls and what the id lists hold. Every test starts from two chapters and two lesson plans;
 * the reply to the download lists one of each, 170101 and 170101501, and leaves out 9 and 8. Some
 * tests go through the whole request, others hand a package straight to the import.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ShownFailure } from '../../../base/failure'
import { sql } from '../../../base/sql/sql'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../../base/text/messages'
import { fillTables, setSchoolFaults, toasts } from '../../../testing/device'
import { failWrites, packageOf, resetForImport } from '../../../testing/imports'
import { requests } from '../../../testing/screen'
import { valuesOf } from '../../../testing/storedRows'
import { callSubjectPageWebService, getExistingMetaDataIds, gotSubjectContentMetadata } from './subjectMetadata'

const isOnline = vi.spyOn(navigator, 'onLine', 'get')

/**
 * Builds new sets on each call, because the import removes the listed ids from the sets it is
 * given.
 */
const subject = () => ({ subjectId: '1701', existingTopics: new Set(['170101', '9']), existingLessons: new Set(['170101501', '8']) })
/**
 * Leaves out topics whose parent is chapter 170101, so that the result shows the chapters alone.
 */
const topicIds = async () => (await valuesOf(sql`select TopicID from Topic where ParentId <> 170101 order by Id`)).flat()

/** Runs the download and returns the names of the hooks that it called. */
async function download(stored = subject()): Promise<string[]> {
  const calls: string[] = []
  await callSubjectPageWebService(stored, {
    syncDisplayer: () => calls.push('offline'),
    updateOverDueCountToSubjects: () => calls.push('overdue'),
    downloadedTopicContents: () => calls.push('end'),
  })
  return calls
}

beforeEach(async () => {
  await resetForImport()
  // The parent 4 tells a kept row from a new one: an update leaves ParentId alone, while an
  // inserted chapter without a parent gets 0.
  const topic = { UserID: '501', subjectid: '1701', TopicTitle: 'Old', ParentId: 4 }
  await fillTables({
    Topic: [
      { ...topic, TopicID: '170101' },
      { ...topic, TopicID: '9' },
    ],
    LessonPlanAsset: [
      { UserId: '501', LessonPlanId: '170101501', Downloaded: 1, CreatedBy: 'standard' },
      { UserId: '501', LessonPlanId: '8', subjectid: '1701' },
    ],
  })
})

test('updates, adds and deletes chapters, keeps unlisted lesson plans, and a second run duplicates nothing', async () => {
  const stored = subject()
  expect(await download(stored)).toEqual(['overdue', 'end'])
  // What remains is what the reply did not list. Chapter 9 has also lost its row by now, whereas
  // lesson plan 8 keeps its own.
  expect(stored).toMatchObject({ existingTopics: new Set(['9']), existingLessons: new Set(['8']) })
  const ids = await getExistingMetaDataIds('1701')
  // Starts again from full sets, so rows that the first run stored must be found by their keys and
  // updated.
  await download()

  expect(await getExistingMetaDataIds('1701')).toEqual(ids)
  expect(await valuesOf(sql`select TopicID, TopicTitle, ParentId from Topic where ParentId < 10 order by Id`)).toEqual([
    ['170101', 'Integers', 4],
    ['170102', 'Fractions and Decimals', 0],
    ['170103', 'Lines and Angles', 0],
  ])
  const plans = sql`select LessonPlanId, subjectid, TopicId, Downloaded, CreatedBy from LessonPlanAsset
    where LessonPlanId in ('170101501', '8', '170102501') order by Id`
  // Plan 170101501 was stored without a subject and now has one, and its Downloaded went from 1 to
  // 0. TopicId is not among the updated columns, so it stays null there but is filled for the new
  // plan 170102501.
  expect(await valuesOf(plans)).toEqual([
    ['170101501', '1701', null, 0, 'standard'],
    ['8', '1701', null, null, ''],
    ['170102501', '1701', '170102', 0, ''],
  ])
})

// The second reply has a topic element without an id. If it counted as a chapter, the list would
// not be empty and both stored chapters would be deleted as unlisted.
test.each(['', '<topics><topic/></topics>'])('a reply without chapters deletes none: "%s"', async content => {
  await gotSubjectContentMetadata(packageOf(content), subject())
  expect(await topicIds()).toEqual(['170101', '9'])
})

test('a chapter has its own picture or the default one', async () => {
  const content = '<topics><topic topicId="1" imagepath="a.png" description="Sun\'s"/><topic topicId="2" imagepath=""/></topics>'
  await gotSubjectContentMetadata(packageOf(content), subject())
  expect(await valuesOf(sql`select TopicImage, Description from Topic order by Id`)).toEqual([
    ['a.png', 'Sun&#39;s'],
    ['../../layout/corporate/images/default_icon.png', ''],
  ])
})

test('offline it shows a toast and sends nothing', async () => {
  isOnline.mockReturnValue(false)
  expect(await download()).toEqual(['offline'])
  // Joining both lists checks in one step that the toast appeared and that no request went out.
  expect([...toasts(), ...requests()]).toEqual([ERROR_NETWORK_NOT_AVAILABLE])
})

test('a failed request only calls the last hook', async () => {
  await setSchoolFaults([{ fault: 'serverError', operation: 'topicsandlessons' }])
  expect(await download()).toEqual(['end'])
  expect(await topicIds()).toEqual(['170101', '9'])
})

// Lesson plans are written after the chapters in the same transaction, so chapter 9 is back only
// if its deletion was rolled back.
test('a failed write rejects and changes nothing', async () => {
  await failWrites(sql`insert on LessonPlanAsset`)
  await expect(download()).rejects.toThrow(ShownFailure)
  expect(await topicIds()).toEqual(['170101', '9'])
})

test("lists the ids of the teacher's subject in eleven positions", async () => {
  const own = { UserId: 501, SubjectId: 1701 }
  const resource = { SubjectId: '1701', Downloaded: '0', UserId: '502' }
  await fillTables({
    Tests_metadata: [
      { UserID: 501, SubjectId: 1701, TestID: 1, ScheduledUserId: 11 },
      { UserID: 502, SubjectId: 1701, TestID: 2, ScheduledUserId: 12 },
    ],
    Assignment_metadata: [{ ...own, AssignmentId: 3, ScheduledUserId: 13 }],
    Activities_metadata: [{ ...own, ActivityId: 4, ScheduledUserId: 14 }],
    LessonResources: [
      { ...resource, scheduleUserId: '15', IsDisplay: 1 },
      { ...resource, scheduleUserId: '16', IsDisplay: 0 },
    ],
  })
  // Missing from the lists are the test of teacher 502, the resource that is not displayed, and
  // plan 170101501, which has no subject. Schedule user 15 is listed although its row belongs to
  // 502, because resources are not filtered by teacher.
  expect(await getExistingMetaDataIds('1701')).toEqual(['170101,9', '1', '11', '', '', '3', '13', '4', '14', '15', '8'].map(ids => [ids]))
})
