/*
 * Exercises the list of tests through the opened page, with database rows and stored keys as input
 * and the visible cards, pickers and pages as output. The cases cover which rows belong to a
 * creator, how chapter and concept narrow them, the empty state, a pre-primary class, and the
 * actions that leave the page. Each case starts from the same reset device and adds its own tables
 * and keys.
 */
import { beforeEach, expect, test } from 'vitest'
import type { Row } from '../../../base/schema/schema'
import { goOffline, toasts } from '../../../testing/device'
import { cardButton, cardTitles, pick, pickedEntries, picker } from '../../../testing/listPages'
import { button, expectOpened, headings, open, openedPages, requests, resetDevice, setKeys } from '../../../testing/screen'

// The reset comes first, so that the keys set here are there when the test starts.
beforeEach(async () => {
  await resetDevice()
  setKeys({
    UserID: 501,
    ClassId: 17,
    subjectId: 1702,
    planClassId: 1702,
    Schoolcode: 'DEMO',
    classType: 'Primary',
    SubjectName: 'Science',
  })
})

/**
 * A `ParentId` of 0 makes a chapter; another value makes a concept of the chapter with that id.
 */
const topic = (TopicID: string, TopicTitle: string, ParentId: number, more: Partial<Row<'Topic'>> = {}) => ({
  TopicID,
  TopicTitle,
  ParentId,
  UserID: '501',
  subjectid: '1702',
  orderString: TopicID,
  ...more,
})
const Topic = [topic('1', 'Plants', 0), topic('11', 'Leaves', 1), topic('12', 'Roots', 1), topic('2', 'Heat', 0)]

/**
 * The defaults match the keys above and the first concept, so a row is listed among standard tests
 * unless `more` says otherwise.
 */
const row = (TestID: number, TestName: string, more: Partial<Row<'Tests_metadata'>> = {}) => ({
  TestID,
  TestName,
  UserID: 501,
  planclasid: 1702,
  TopicId: 1,
  ConceptId: 11,
  CreatedBy: 'standard',
  ...more,
})

/**
 * Each row tries one condition of the query. The two rows of test 1 must give one card, named
 * after the first although that belongs to another user. The encoded name must come out as plain
 * text, with its tags visible.
 */
const ofAllCreators = [
  row(1, 'Of a colleague', { UserID: 502 }),
  row(1, 'The same test again'),
  row(2, 'Tom&#39;s &quot;<b>best</b>&quot;', { CreatedBy: '' }),
  row(3, 'Preloaded', { CreatedBy: 'other', IsPreLoadedAsset: 1 }),
  row(4, 'Deleted', { TransactionType: 'D' }),
  row(5, 'Of another subject', { planclasid: 1701 }),
  row(6, 'Mine, deleted', { CreatedBy: 'teacher', TransactionType: 'D' }),
  row(7, 'Not mine', { CreatedBy: 'teacher', UserID: 502 }),
  row(8, 'Shared with me', { CreatedBy: 'Shared' }),
]

// The mark 'D' hides test 4 among the standard ones but not test 6, as it is not checked for a
// teacher's own tests.
test.each([
  ['standard', 0, ['Of a colleague', 'Tom\'s "<b>best</b>"', 'Preloaded']],
  ['teacher', 1, ['Mine, deleted']],
  ['Shared', 2, ['Shared with me']],
])('lists the stored tests of the creator "%s" offline', async (TestCreatedBy, recommendedTestContent, titles) => {
  goOffline()
  await open('Tests', { tables: { Topic, Tests_metadata: ofAllCreators }, keys: { TestCreatedBy, recommendedTestContent } })
  expect(cardTitles()).toEqual(titles)
  expect(button('Shared by').elements()).toHaveLength(TestCreatedBy === 'Shared' ? 1 : 0)
})

test('narrows the list by chapter, then by concept', async () => {
  const Tests_metadata = [row(1, 'Leaves'), row(2, 'Roots', { ConceptId: 12 }), row(3, 'Heat', { TopicId: 2, ConceptId: 0 })]
  await open('Tests', { tables: { Topic, Tests_metadata }, keys: { ConceptDropDown: 12 } })
  // The stored concept 12 has no effect while no chapter is chosen: all three tests show.
  expect(cardTitles()).toEqual(['Leaves', 'Roots', 'Heat'])
  await expect.element(picker('Concept')).toBeDisabled()
  await pick('Chapter', '1. Plants')
  expect(cardTitles()).toEqual(['Leaves', 'Roots'])
  await pick('Concept', 'Roots')
  expect(cardTitles()).toEqual(['Roots'])
  // A new chapter has to reset the concept. If 12 were kept, the test on heat, with concept 0,
  // would drop out.
  await pick('Chapter', '2. Heat')
  expect([cardTitles(), pickedEntries()]).toEqual([['Heat'], ['2. Heat', 'All Concept']])
})

// The filter must still be offered when a chapter has nothing below it.
test('a subject whose chapters have no concepts lists its tests', async () => {
  await open('Tests', { tables: { Topic: [topic('1', 'Plants', 0)], Tests_metadata: [row(1, 'Leaves')] } })
  expect([cardTitles(), button('Filter').elements()]).toEqual([['Leaves'], [expect.anything()]])
})

// The stored test matches the subject, yet without chapters it is not listed.
test('a subject without chapters shows the empty state and no filter', async () => {
  await open('Tests', { tables: { Tests_metadata: [row(1, 'Leaves')] } })
  expect(headings()).toEqual(['Science', 'No tests here'])
  expect(button('Filter').query()).toBeNull()
})

// No test is stored here, so the expected card can come only from the school's reply. The concept
// 'Farm' is already picked on opening, unlike in the other classes, which start with all.
test("a pre-primary class lists by the theme's subject and its first concept, also what the school sends", async () => {
  const ofTheme = { subjectid: '3101', PlanClassId: 3101, themeId: '3101201' }
  await open('Tests', {
    keys: {
      classType: 'Pre-KG',
      ThemeName: 'Animals',
      ClassId: 31,
      ClassSectionId: 31901,
      TestCreatedBy: 'Shared',
      recommendedTestContent: 2,
    },
    tables: {
      Subject: [{ planclasid: '3101', subjectname: 'English', ClassSectionID: '31901', classType: 'Pre-KG' }],
      Theme: [{ PlanClassId: 3101, ThemeName: 'Animals', themeId: '3101201' }],
      Topic: [topic('310101301', 'Farm', 310101, ofTheme), topic('310101', 'Who lives there?', 0, ofTheme)],
    },
  })
  expect([headings(), pickedEntries()]).toEqual([['Animals'], ['1. English', 'Farm']])
  expect(cardTitles()).toEqual(['Who lives on the farm?: first steps (revision)'])
  // The theme's subject has replaced the 1702 set before the test.
  expect(localStorage.subjectId).toBe('3101')
})

// The names expected in the keys are the decoded ones, not the stored `Tom&#39;s`.
test.each([
  ['Preview', 'instruction', { AssetId: '7', AssetName: "Tom's" }],
  ['Assign', 'AssignActivity', { assetid: '7', resName: "Tom's", inClassScType: 'Test' }],
] as const)('%s needs the network, and hands the test over', async (action, target, keys) => {
  await open('Tests', { tables: { Topic, Tests_metadata: [row(7, 'Tom&#39;s')] }, keys: { previousPageName: 'LessonPlans' } })
  // The same open page is tried without and then with a connection, so a refused tap must leave
  // the button usable.
  const network = goOffline()
  await cardButton('Tom', action).click()
  await expect.poll(toasts).toEqual(['No network connection please try again later'])
  // Looked at after the toast has appeared, when the tap has surely been handled.
  expect(openedPages()).toEqual([])
  network.mockReturnValue(true)
  await cardButton('Tom', action).click()
  await expectOpened(target)
  // The page puts its own name in place of 'LessonPlans', so that the next page can lead back
  // here.
  expect({ ...localStorage }).toMatchObject({ ...keys, testId: '7', previousPageName: 'Tests' })
  expect(requests('TeacherCreatedTest')).toEqual([])
})

// The button needs both the class type and an address: the second row lacks the address, the third
// has another class type.
test.each([
  ['Higher Secondary', 'https://app.org/?', 1],
  ['Higher Secondary', '', 0],
  ['Primary', 'https://app.org/?', 0],
])('with a class of type %s and the web app at "%s", it has %i buttons for it', async (classType, teacherWebApp, count) => {
  await open('Tests', { keys: { classType }, settings: { teacherWebApp } })
  expect(button('Teacher web app').elements()).toHaveLength(count)
})
