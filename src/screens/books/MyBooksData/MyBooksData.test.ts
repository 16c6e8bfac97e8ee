/*
 * Opens the book list on a small set of stored rows and compares the card titles with the rows
 * that its selection should let through. The setup before each test resets the device and then
 * fills the keys and tables, and a test lays its own keys, settings or extra rows over these
 * through `open`. Reopening the page without keys checks what it remembers in the store.
 */
import { beforeEach, expect, test } from 'vitest'
import type { Row } from '../../../base/schema/schema'
import { fillTables } from '../../../testing/device'
import { button, expectOpened, headings, open, resetDevice, setKeys, tab, tap } from '../../../testing/screen'
import { textsOf } from '../../../testing/testPage'

/**
 * The asset id defaults to the title, so two rows are the same book only if a test gives them one
 * `assetId`. `more` is spread last and overrides any default.
 */
const book = (resname: string, more: Partial<Row<'LessonResources'>> = {}) => ({
  ...{ UserId: '501', PlanClassId: '1902', SubjectId: '77', TopicId: '1', IsShared: '1', IsDisplay: 1, CreatedBy: 'standard' },
  ...{ resname, assetId: resname, respath: 'Class/book.html', AssetSubTypeCode: 'AS001', Downloaded: '0', ...more },
})

/**
 * The order string equals the topic id, so a chapter '0' added by a test is placed before '1' and
 * '2'.
 */
const chapter = (TopicID: string, more = {}) => ({
  ...{ UserID: '501', subjectid: '1902', PlanClassId: 1902, ParentId: 0, TopicTitle: `Chapter ${TopicID}` },
  ...{ TopicID, orderString: TopicID, ...more },
})

beforeEach(async () => {
  await resetDevice()
  // Class IX is not one of VI to VIII, so by default the page has no tabs, and a downloaded book
  // can have a report.
  setKeys({ UserID: 501, subjectId: 1902, SubjectName: 'Science', ClassName: 'IX', classType: 'Primary', isEbooksTypeEnabled: true })
  await fillTables({
    UserActivity: [{ UserID: 501, LastSyncTime: String(Date.now()) }],
    Topic: [chapter('1', { themeId: '5' }), chapter('2')],
    LessonResources: [
      book('Reader', { Downloaded: '1' }),
      book('Workbook', { AssetSubTypeCode: 'RAB002' }),
      book('Untyped', { AssetSubTypeCode: '', WorkBookType: 'Ebook' }),
      book('Whole year', { TopicId: '' }),
      book('Deleted', { TransactionType: 'D' }),
      book('Film', { AssetSubTypeCode: 'AS010' }),
      book('Own', { CreatedBy: 'My' }),
      book("A colleague's", { UserId: '502' }),
    ],
  })
})

const titles = () => textsOf('.resource-card .title')

// In the last case the class-level key is set but has no effect, because the page also requires a
// class from VI to VIII.
test.each([
  ['the first chapter', {}, ['Reader', 'Workbook', 'Untyped']],
  ['a remembered chapter without books', { ChapterDropDown: 2 }, []],
  ['own books while that filter is set', { LearningResourceCreatedBy: 'My' }, ['Own']],
  [
    "the school's books after the hub",
    { LearningResourceCreatedBy: 'My', redirectTo: 'LessonandLearning' },
    ['Reader', 'Workbook', 'Untyped'],
  ],
  ['no class-level books above class VIII', { isClassLevelBooksEnabled: 1 }, ['Reader', 'Workbook', 'Untyped']],
])('lists %s', async (_, keys, expected) => {
  await open('MyBooksData', { keys })
  expect(titles()).toEqual(expected)
  // The notice must appear exactly when the list is empty, so a page that stays blank fails as
  // well.
  expect(headings().includes('No books yet')).toBe(expected.length === 0)
})

test('the later of two unscheduled rows of a book fills its card, and a scheduled row has its own', async () => {
  // The first row shares the key 'Reader' with the row from the setup. A `Map` keeps the first
  // position of a key but its last value, so the revised title comes first. The scheduled row is
  // its own key and keeps its place at the end.
  const rows = [book('Reader, revised', { assetId: 'Reader' }), book('Reader, assigned', { assetId: 'Reader', scheduleUserId: '40' })]
  await open('MyBooksData', { tables: { LessonResources: rows } })
  expect(titles()).toEqual(['Reader, revised', 'Workbook', 'Untyped', 'Reader, assigned'])
})

test('class-level books have two tabs, and the page returns to the one that was left', async () => {
  // The setup leaves `isEbooksTypeEnabled` true, so the page starts on the Ebooks tab.
  await open('MyBooksData', { keys: { ClassName: 'VII', isClassLevelBooksEnabled: 1 } })
  expect(titles()).toEqual(['Whole year'])
  expect(document.getElementById('Chapter')).toBeNull()

  await tab('Workbooks').click()
  await expect.poll(titles).toEqual(['Reader', 'Workbook', 'Untyped'])
  // No keys are passed here, so the tab can only come from what the click stored.
  await open('MyBooksData')
  await expect.element(tab('Workbooks')).toHaveAttribute('aria-selected', 'true')
  expect(document.getElementById('Chapter')).not.toBeNull()
  // 'Reader' is downloaded, but class VII has no reports.
  expect(button(/^Report/).query()).toBeNull()
})

test("a pre-primary class lists the e-books of the theme's subject", async () => {
  await open('MyBooksData', {
    keys: { classType: 'Pre-KG', ClassName: 'Level 1', ThemeName: 'Animals', ClassSectionId: 9, subjectId: '' },
    tables: {
      Subject: [{ UserID: '501', ClassSectionID: '9', planclasid: '1902', subjectname: 'English', classType: 'Pre-KG' }],
      Theme: [{ themeId: '5', ThemeName: 'Animals', PlanClassId: 1902 }],
    },
  })
  // 'Workbook' is left out, because the shelf of a theme does not take the sub type RAB002 that a
  // chapter's does.
  expect([headings()[0], ...titles()]).toEqual(['Animals', 'Reader', 'Untyped'])
})

test('only a downloaded book has a report', async () => {
  await open('MyBooksData')
  await tap(/^Report/)
  await expectOpened('intermediate_page')
  // Subject 77 and plan 1902 are those of the book's row; the `subjectId` key of the page is 1902.
  expect({ ...localStorage }).toMatchObject({
    ...{ assetId: 'Reader', subjectIdForReport: '77', planclasid: '1902' },
    ...{ isFromPage: 'Ebook', FromPage: 'reportPage', currentPage: 'MyBooksData' },
  })
})

test("a Higher Secondary class opens the web app at the subject's first chapter, whichever is picked", async () => {
  await open('MyBooksData', {
    keys: { classType: 'Higher Secondary', ChapterDropDown: 2 },
    settings: { teacherWebApp: 'https://app.org/?' },
    tables: {
      Subject: [{ UserID: '501', planclasid: '1902', SubjectCode: 'SCI', ClassCode: 'XI' }],
      Topic: [chapter('0', { TopicCode: 'FIRST' })],
    },
  })
  await tap('Teacher web app')
  await expectOpened('intermediate_page')
  // Chapter 2 is the remembered one, yet the topic code is that of chapter '0'.
  expect({ ...localStorage }).toMatchObject({ subjectCode: 'SCI', classCode: 'XI', topicCode: 'FIRST', FromPage: 'nuxPage' })
})
