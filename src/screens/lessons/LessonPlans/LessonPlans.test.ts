/*
 * Tests of the lesson plan list, from the stored tables and the school's answers through to the
 * drawn headings and the keys handed to the next page. One shared set of tables serves most tests,
 * which override single tables or keys. The first tests cover the list itself, its filter and its
 * subject picker; the last group switches to the classic theme and stops the clock, because there
 * the time decides between a preview and a class.
 */
import { beforeEach, describe, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { sql } from '../../../base/sql/sql'
import { parseStoredDate } from '../../../base/time/dates'
import { selectRecords } from '../../../database/access'
import { returnFromClass } from '../../../flows/liveClass/leaveClass'
import { changeAtSchool, goOffline } from '../../../testing/device'
import { button, expectOpened, headings, open, pageReady, requests, resetDevice, tap } from '../../../testing/screen'
import { periodRow, stopClockAt } from '../../../testing/timetable'

beforeEach(resetDevice)

/**
 * The plan belongs to user 9 while the tests run as user 501, so by default it can only turn up in
 * the set that ignores the user.
 */
const plan = (id: string, columns = {}) => ({
  LessonPlanId: id,
  LessonPlanname: `Plan ${id}`,
  TopicId: '12',
  UserId: '9',
  orderId: 1,
  ...columns,
})

const UserActivity = [{ UserID: 501, LastSyncTime: String(Date.now()) }]

/**
 * The plans are chosen so that each rule of the query leaves one out: 3 is deleted, 5 is shared
 * but belongs to another user, and the last has no metadata. That leaves 2 and 1 as recommended,
 * in this order because of their orderId, and 4 as shared.
 */
const tables = {
  UserActivity,
  Subject: [{ UserID: '501', ClassSectionID: '7', planclasid: '3', subjectid: '300', subjectname: 'English', classType: 'Pre-KG' }],
  Theme: [{ ThemeName: 'Animals', PlanClassId: 3, themeId: '4' }],
  Topic: [{ TopicID: '12', TopicTitle: 'Heat', UserID: '501', subjectid: '3', PlanClassId: 3, themeId: '4', ParentId: 0 }],
  LessonPlanAsset: [
    plan('1', { orderId: 2, CreatedBy: 'standard', ScheduleDetailID: '0' }),
    plan('2'),
    plan('3', { TransactionType: 'D' }),
    plan('4', { CreatedBy: 'shared', UserId: '501', SharedByName: 'Lata', SharedByOrgName: 'Riverside' }),
    plan('5', { CreatedBy: 'shared' }),
    plan('without metadata'),
  ],
  UserDefineMetadata: ['1', '2', '3', '4', '5'].map(packageId => ({
    packageId,
    text: `<metadata>${packageId === '1' ? '<noofhours>5</noofhours>' : '<noofhours/>'}<theme>Heat</theme></metadata>`,
  })),
}

const keys = { UserID: 501, ClassSectionId: 7, subjectId: 3, SubjectName: 'Science', ThemeName: 'Animals' }
const durations = () => [...document.querySelectorAll('.lesson-plans p')].map(({ textContent }) => textContent)

// An empty noofhours element counts as 0, so Plan 2 shows '0 mins' and Plan 1 '5 mins' in a
// primary class. Only the unit depends on the class type.
test.each([
  ['Primary', ['Science', 'Lesson Plans'], 'mins'],
  ['Pre-KG', ['Animals', 'Weekly Plan'], 'days'],
  ['Higher Secondary', ['Science', 'Concept Plans'], 'periods'],
])('a %s class lists the recommended plans with their durations', async (classType, titles, unit) => {
  await open('LessonPlans', { tables, keys: { ...keys, classType }, settings: { teacherWebApp: 'https://app.org/?' } })
  expect(headings()).toEqual([...titles, 'Plan 2', 'Plan 1'])
  expect(durations()).toEqual([`0 ${unit}`, `5 ${unit}`])
  // The web app's address is configured for all three cases, so the class type alone decides
  // whether the button shows.
  expect(button('Teacher web app').query() !== null).toBe(classType === 'Higher Secondary')
})

test('a pre-primary pick replaces the subject and chapter of the class visited before', async () => {
  // The old values must all give way: the picker selects yearly plan 3, and the Subject row with
  // that planclasid supplies 300 as classSubjectId.
  await open('LessonPlans', { tables, keys: { ...keys, classType: 'Pre-KG', subjectId: '', classSubjectId: 99, chapterName: 'Old' } })
  expect({ ...localStorage }).toMatchObject({ subjectId: '3', classSubjectId: '300', SubjectName: 'English', chapterName: 'Animals' })
})

test("another pre-primary subject fetches the teacher's own plans of that subject", async () => {
  // The second subject gets a theme with the same name under its own yearly plan, 5. The request
  // must carry this picked id and not the 3 that the keys started with.
  const Subject = [...tables.Subject, { UserID: '501', ClassSectionID: '7', planclasid: '5', subjectname: 'Numbers', classType: 'Pre-KG' }]
  const Theme = [...tables.Theme, { ThemeName: 'Animals', PlanClassId: 5, themeId: '6' }]
  await open('LessonPlans', {
    tables: { ...tables, Subject, Theme },
    keys: { ...keys, classType: 'Pre-KG', recommendedLessonPlanContent: 1, lessonPlanCreatedBy: 'my' },
  })
  await page.getByRole('combobox').selectOptions('2. Numbers')
  await expect.poll(() => requests('<LessonPlanMetadatas>')).toEqual([expect.stringMatching(/planClassId="5".*createdBy="my"/)])
  // Lets the fetch finish within this test, before the next one resets the device.
  await pageReady()
})

test('a plan that is shared with the teacher names its sharer', async () => {
  await open('LessonPlans', { tables, keys: { ...keys, recommendedLessonPlanContent: 2, lessonPlanCreatedBy: 'shared' } })
  // The first two headings are the page's own titles, so only the plan names are left.
  expect(headings().slice(2)).toEqual(['Plan 4'])
  await tap('Shared by')
  // The dialog's labels and values run together because its text content has no spaces between the
  // elements.
  await expect.element(page.getByRole('dialog')).toHaveTextContent('School NameRiversideCreated ByLata')
  await tap('Close')
})

test('a shared set that was never fetched is not taken for empty, also after a return to the page', async () => {
  const network = goOffline()
  const subject = { ClassId: 17, planClassId: 1702, Schoolcode: 'DEMO' }
  await open('LessonPlans', { tables: { ...tables, LessonPlanAsset: [] }, keys: { ...keys, ...subject } })
  await tap('Filter')
  await tap('Shared')
  await expect.poll(headings).toContain('This list could not be loaded')
  // Opened again without new tables or keys, the page must still know that the fetch failed,
  // though the stored list is just as empty as that of a set with no plans.
  await open('LessonPlans')
  expect(headings()).toContain('This list could not be loaded')
  // With the network back, the retry succeeds and the same empty list now means that there are no
  // plans.
  network.mockRestore()
  await tap('Try again')
  await expect.poll(headings).toContain('No plans yet')
})

// The school's plan is stored once but must appear in both sets after the colleague shares it.
// When the sharing ends, it leaves the shared set only, and its downloaded resource must survive.
test("the school's plan that a colleague shares is recommended and shared, and stays when the sharing ends", async () => {
  const [lessonId, title, ofGroups] = ['170201501', 'How a leaf makes food', 'Nutrition in Plants: working in groups']
  const ofSchool = { UserId: '501', CreatedBy: 'standard' }
  await open('LessonPlans', {
    tables: {
      UserActivity,
      Topic: [{ TopicID: '170201', TopicTitle: 'Nutrition in Plants', UserID: '501', subjectid: '1702', PlanClassId: 1702, ParentId: 0 }],
      LessonPlanAsset: [{ ...ofSchool, LessonPlanId: lessonId, LessonPlanname: title, TopicId: '170201', orderId: 1 }],
      UserDefineMetadata: [{ packageId: lessonId, text: '<metadata><noofhours>40</noofhours></metadata>', CreatedBy: 'standard' }],
      LessonResources: [{ ...ofSchool, LessonPlanAssetId: lessonId, resid: 'of the school', Downloaded: '1' }],
    },
    keys: { ...keys, ClassId: 17, subjectId: 1702, planClassId: 1702, Schoolcode: 'DEMO' },
  })
  // Switches the set through the filter, waits for the page to settle and returns the plan names
  // without the two titles.
  const plansIn = async (set: string) => {
    await tap('Filter')
    await tap(set)
    await pageReady()
    return headings().slice(2)
  }
  await changeAtSchool('sharing', { lessonId })
  // The sets are visited one after the other, as the array's awaits run from left to right, so the
  // test ends each round on the recommended set.
  expect([await plansIn('Shared'), await plansIn('Recommended')]).toEqual([[ofGroups, title], [title]])
  await changeAtSchool('sharing', { lessonId, ends: true })
  expect([await plansIn('Shared'), await plansIn('Recommended')]).toEqual([[ofGroups], [title]])
  expect(await selectRecords(sql`select 1 from LessonResources where resid = 'of the school'`)).toHaveLength(1)
})

test('a subject without chapters has nothing to filter', async () => {
  await open('LessonPlans', { keys, tables: { UserActivity } })
  // Without chapters the picker has no entries, so the page offers no filter.
  expect([headings().at(-1), button('Filter').query()]).toEqual(['No plans yet', null])
})

test('"Preview" opens the lesson', async () => {
  await open('LessonPlans', { tables, keys: { ...keys, activeStageId: 'E0012' } })
  // The last button belongs to Plan 1, which is listed after Plan 2. Its click must also clear the
  // stage left over in activeStageId.
  await button('Preview').last().click()
  await expectOpened('LessonPreview')
  expect({ ...localStorage }).toMatchObject({
    lessonPlanAssetId: '1',
    LessonPlanAssetName: 'Plan 1',
    scheduleDetailId: '0',
    activeStageId: '',
    ResSharMode: 'Launch',
  })
})

describe('with the classic theme', () => {
  // Period 81 runs from 09:20 to 10:00 and names the plan, on the same day as the last sync.
  const scheduled = {
    ...tables,
    UserActivity: [{ UserID: 501, LastSyncTime: String(parseStoredDate('2027/03/05 08:00:00')) }],
    LessonPlanAsset: [plan('1', { ScheduleDetailID: '81' })],
    TimeTableSchedules: [periodRow('81', '09:20:00', '10:00:00', { LessonPlanAssetId: '1' })],
  }

  // The clock is stopped before the page opens, but the network goes only once the list is drawn,
  // so just the tap has to cope without it.
  async function previewAt(time: string, offline = false, LessonPlanAsset = scheduled.LessonPlanAsset) {
    stopClockAt(`2027/03/05 ${time}`)
    await open('LessonPlans', {
      tables: { ...scheduled, LessonPlanAsset },
      keys: { ...keys, ClassSectionId: 17901 },
      settings: { isZORVThemeRequired: false },
    })
    if (offline) goOffline()
    await tap('Preview')
  }

  // The first two times lie one second outside the period. The third lies within it, so only the
  // absent network keeps the lesson from opening as a class.
  test.each([
    ['before its period', '09:19:59', false],
    ['after its period', '10:00:01', false],
    ['without a network', '09:30:00', true],
  ])('a lesson is only previewed %s', async (_, time, offline) => {
    await previewAt(time, offline)
    await expectOpened('LessonPreview')
    expect({ ...localStorage }).toMatchObject({ lessonPlanAssetId: '1', ResSharMode: 'Preview' })
  })

  // In the second case the plan still names period 70, which the timetable does not contain. The
  // lesson is taught under 81 all the same, since that period's row names the plan.
  test.each([
    ['today', '81'],
    ['on another day', '70'],
  ])('a lesson whose period runs is taught, though last synchronised %s, and the list is whole again afterwards', async (_, periodId) => {
    await previewAt('09:30:00', false, [plan('1', { ScheduleDetailID: periodId })])
    await expectOpened('TeachingConectResoursceSharing')
    expect({ ...localStorage }).toMatchObject({ scheduleDetailId: '81', ResSharMode: 'Launch', subjectId: '1702100' })
    // Starting the class replaced subjectId with 1702100, so the list is opened again to show that
    // its title and plan have come back.
    await returnFromClass()
    await open('LessonPlans')
    expect(headings()).toEqual(['Science', 'Lesson Plans', 'Plan 1'])
  })
})
