/*
 * Checks the hub of a subject: its heading and tiles for several class types, the keys that a tile
 * leaves for the next page, and the way to the dashboard once the subject is gone.
 */
import { beforeEach, expect, test } from 'vitest'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ExecArrOfQrys } from '../../../database/access'
import { expectOpened, headings, open, openedPages, resetDevice, tap } from '../../../testing/screen'

beforeEach(resetDevice)

const keys = { SubjectName: 'Science', ThemeName: 'Tara&#39;s Day', ChapterDropDown: '11', ConceptDropDown: '12' }

// The last row shows that "pre-kg" still counts as pre-primary for the heading, while the tile's
// label needs the exact spelling "Pre-KG" and falls back to "Lesson Plans".
test.each([
  ['Primary', 'Science', 'Lesson Plans'],
  ['Higher Secondary', 'Science', 'Concept Plans'],
  ['Pre-KG', "Tara's Day", 'Weekly Plan'],
  ['pre-kg', "Tara's Day", 'Lesson Plans'],
])('a %s class has the heading %s and the tile %s', async (classType, heading, tile) => {
  await open('LessonandLearning', { keys: { ...keys, classType } })
  expect(headings()).toEqual([heading])
  await tap(tile)
  await expectOpened('LessonPlans')
})

test.each([
  ['Learning Resources', 'LearningResourcedata', '12', ''],
  ['Test', 'Tests', '', ''],
  ['My Book', 'MyBooksData', '', 'true'],
] as const)('%s opens %s at its beginning', async (tile, pageName, concept, showsEbooks) => {
  // The marker of the book starts out filled, so the blank value below proves that the hub has
  // cleared it.
  await open('LessonandLearning', { keys: { ...keys, NavigatedFromMyBook: 'MyBooksData' } })
  await tap(tile)
  await expectOpened(pageName)
  const stored = (['redirectTo', 'NavigatedFromMyBook', 'ChapterDropDown', 'ConceptDropDown', 'isEbooksTypeEnabled'] as const).map(
    store.get,
  )
  // The concept 12 survives the way to the resources, but not the way to the tests or books.
  expect(stored).toEqual(['LessonandLearning', '', '', concept, showsEbooks])
})

const UserActivity = [{ UserID: 501, LastSyncTime: String(Date.now()) }]

test.each(['LessonandLearning', 'LessonPlans'] as const)(
  '%s is left for the dashboard if a synchronisation has removed its subject',
  async name => {
    const Subject = [{ UserID: '501', planclasid: '1701' }]
    await open(name, { tables: { UserActivity, Subject }, keys: { ...keys, UserID: 501, subjectId: '1701' } })
    await window.syncCompleted?.()
    // With the subject still in its table a synchronisation opens nothing; only its removal makes
    // the second one leave the page.
    expect(openedPages()).toEqual([])
    await ExecArrOfQrys([sql`delete from Subject where planclasid = '1701'`])
    await window.syncCompleted?.()
    await expectOpened('DashboardNew')
  },
)

test('a list to which the teacher returns gives way to the dashboard if its subject has gone meanwhile', async () => {
  // No Subject table is given, so subject 1701 is missing from the start and no synchronisation is
  // needed.
  await open('LessonPlans', { tables: { UserActivity }, keys: { ...keys, UserID: 501, subjectId: '1701' } })
  await expectOpened('DashboardNew')
})
