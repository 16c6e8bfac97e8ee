/*
 * Drives the assign page in a browser against a test school and checks the message shown, the
 * request sent and the page opened next. A test usually opens the page through `openPage`, sets a
 * period, ticks entries and presses the button through `assign`, which waits for its toast. The
 * suites follow the page's modes, which `previousPageName` selects. The page loads its lists while
 * it opens, so stored rows, faults and network loss have to be set up before or after `openPage`,
 * depending on which load should meet them.
 */
import { beforeEach, describe, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { sql } from '../../../base/sql/sql'
import { selectRecords } from '../../../database/access'
import { currentYearId, sentElements } from '../../../testing/assigning'
import { advanceSchoolClock, changeAtSchool, fillTables, goOffline, setSchoolFaults, toasts } from '../../../testing/device'
import {
  button,
  checkBox,
  chooseTab,
  expectOpened,
  field,
  headings,
  open,
  openedPages,
  pageReady,
  requests,
  resetDevice,
  tap,
} from '../../../testing/screen'
import { answerInstead } from '../../../testing/stubbedReplies'
import { useDeviceTimeZone } from '../../../testing/timeZone'
import { fillSampleRoster } from './sampleRoster'

// The page names India Standard Time as the school's zone. A device in another zone keeps a mix-up
// of the two clocks from going unnoticed.
useDeviceTimeZone('America/New_York')
beforeEach(resetDevice)

const NO_NETWORK = 'No network connection please try again later'
const HOMEWORK = '170170001'
/**
 * `UserID` matches the user that `openPage` puts in the store. Rows that override it, or
 * `isUserTaged`, must not be offered.
 */
const mine = { UserID: '501', ClassId: '17', isUserTaged: 1 }
/**
 * A section has two ids that must not be confused: `ClassSectionID` 17901 goes into the general
 * requests, while `SectionId` 179010 goes into those for quizzes and placement tests.
 */
const section = (ClassSectionID: string, letter: string) => ({
  ...mine,
  ClassSectionID,
  ClassSectionName: `VII-${letter}`,
  ClassName: 'VII',
  SectionId: `${ClassSectionID}0`,
})
/**
 * Plan 1701 gives subject 1701100, so an expected `SubjectId` also tells which plan the page used.
 */
const subject = (ClassSectionID: string, planclasid: string) => ({ ...mine, ClassSectionID, planclasid, subjectid: `${planclasid}100` })

/**
 * Only VII-A and VII-B belong to the user and are tagged. VII-B is stored first, so a list that
 * starts with VII-A shows that the page sorts. Plan 1702 precedes 1701 in `Theme`, which the
 * pre-primary test relies on.
 */
const tables = {
  ClassSection: [
    section('17902', 'B'),
    section('17901', 'A'),
    { ...section('17903', 'C'), UserID: '502' },
    { ...section('17904', 'Lost'), isUserTaged: 0 },
  ],
  Subject: [{ ...subject('17904', '1701'), isUserTaged: 0 }, subject('17901', '1701'), subject('17902', '1701'), subject('17901', '1702')],
  LicenseTracking: [{ ...mine, SubjectID: '1701' }],
  Theme: [1702, 1701].map(PlanClassId => ({ UserID: '501', PlanClassId })),
}

type Opening = NonNullable<Parameters<typeof open>[1]>

/**
 * `keys` is spread last, so a test can replace any default. Left alone, the defaults open the
 * general mode, because "Activities" is not an opener with a mode of its own.
 */
const openPage = (keys: Opening['keys'] = {}, settings: Opening['settings'] = {}) =>
  open('AssignActivity', {
    tables,
    settings,
    keys: {
      ...{ UserID: 501, organizationId: 7, ClassId: 17, ClassSectionId: 17901, subjectId: 1701, planClassId: 1701, classSubjectId: 1 },
      ...{ launchOrAssign: 2, inClassScType: 'Assignment', assetid: HOMEWORK, lessonPlanAssetId: HOMEWORK, resName: 'Temperatures' },
      ...{ previousPageName: 'Activities', academicEndDate: '3/31/2099 11:59:59 PM', ...keys },
    },
  })

/**
 * Overrides keep the position of the default they replace, so the fields are filled in the same
 * order each time. The default end at 00:30 covers the hour after midnight, which must be sent as
 * 12:30 AM.
 */
async function setPeriod(values: Record<string, string> = {}) {
  const period = { 'Start Date': '2090-03-05', 'Start Time': '09:05', 'End Date': '2090-03-06', 'End Time': '00:30', ...values }
  for (const [label, value] of Object.entries(period)) await field(label).fill(value)
}

/**
 * Clicks one entry after another in the order given, which lets a test tick against the order of
 * the list.
 */
async function tick(...names: string[]) {
  for (const name of names) await checkBox(name).click()
}

/**
 * Waits after the choice, because a new section loads its students before the list can be used.
 */
async function chooseSection(name: string) {
  await page.getByRole('combobox', { name: 'Section' }).selectOptions(name)
  await pageReady()
}

/**
 * Compares only the latest toast, so a message equal to the one before it would pass at once.
 * Successive calls in a test should therefore expect different messages. The final wait lets the
 * page finish what follows the toast, such as its return.
 */
async function assign(message: string) {
  await tap('Assign')
  await expect.poll(() => toasts().at(-1)).toBe(message)
  await pageReady()
}

/**
 * Reads the labels in page order without waiting. Pass the function itself to `expect.poll` where
 * the list may still be loading.
 */
const listed = () => [...document.querySelectorAll('.choice-list li input')].map(box => box.ariaLabel)

describe('for students and groups', () => {
  // The names are ticked from the end of the list to its start, yet the ids are expected in
  // ascending order: the selection is read from the list and not from the clicks.
  test("sends the chosen students in list order, in the school's time, and returns", async () => {
    await openPage()
    await expect.element(page.getByText('India Standard Time')).toBeVisible()
    await setPeriod()
    await tick('Zoya Ansari', 'kabir khan', 'Ananya Iyer')
    await assign('Assignment assigned successfully')
    await expectOpened('Activities')
    // A `GroupIds` of -1 marks a choice of single students. The dates carry no leading zeros, so
    // 09:05 on 2090-03-05 becomes "3/5/2090 9:5:0 AM".
    expect(sentElements('Assign')).toEqual([
      {
        ...{ Type: 'Assignment', UserId: '501', ClassSectionId: '17901', SubjectId: '1701100', TopicId: '0', AssignId: HOMEWORK },
        ...{ StudentIds: '1790101,1790105,1790107', StartDate: '3/5/2090 9:5:0 AM', EndDate: '3/6/2090 12:30:0 AM' },
        ...{ lessonPlanAssetID: HOMEWORK, PlanClassId: '1701', ActivityPoolTypeID: '111' },
        ...{ GroupIds: '-1', appCode: 'ZORV', isDirectSchedule: '1' },
      },
    ])
    // This way of assigning stores no record on the device. The page under test stays in place
    // after its return is noted, so the same selection can be sent again and refused.
    expect(await selectRecords(sql`select 1 from Assignment`)).toEqual([])
    await assign('Assignment already assigned')
  })

  // The rows also fix the order of the checks. With both the start date and the end time missing,
  // the start date is named, and a start in the past is reported before an end that precedes it.
  // An end at 09:04 is refused against a start at 09:05, while an equal end passes and the check
  // of the students comes next.
  test.each([
    [{ 'Start Date': '', 'End Time': '' }, 'Select Start Date'],
    [{ 'Start Time': '' }, 'Select Start Time'],
    [{ 'End Date': '' }, 'Select End Date'],
    [{ 'End Time': '' }, 'Select End Time'],
    [{ 'Start Date': '2020-01-01', 'End Date': '2019-01-01' }, 'Start date/time cannot be less than current date/time'],
    [{ 'End Date': '2090-03-05', 'End Time': '09:04' }, 'End date/time cannot be before Start date/time'],
    [{ 'End Date': '2090-03-05', 'End Time': '09:05' }, 'No student(s) selected'],
  ])('with %o says "%s"', async (values, message) => {
    await openPage()
    await setPeriod(values)
    await assign(message)
    // Each refusal has to come before a request is sent.
    expect(sentElements('Assign')).toEqual([])
  })

  // The default start lies two minutes ahead of the time read at opening, so the clock may move
  // only after the page is open. Nobody is ticked, which shows that the period is checked before
  // the recipients.
  test("refuses the default start once the school's clock has passed it", async () => {
    await openPage()
    await advanceSchoolClock(3)
    await assign('Start date/time cannot be less than current date/time')
  })

  // The section has 60 students, so 80 ids mean that the members of Tunga House are sent once for
  // the whole class and once for their group. The group ids follow the list, where Default Class
  // comes first although it is ticked second.
  test('sends groups, with a student of two groups twice, and only those of the chosen section', async () => {
    await openPage()
    await setPeriod()
    await tick('Select All')
    await chooseTab('Select Group')
    // The students ticked under the other tab do not count here, since a change of list starts
    // with an empty selection.
    await assign('No groups selected')
    await chooseTab('My Groups')
    await tick('Extra Reading')
    await assign('No student(s) selected in group')
    // A new section also brings back the list of students, so the next refusal speaks of students
    // and no longer of groups.
    await chooseSection('VII-B')
    await assign('No student(s) selected')
    await chooseTab('Select Group')
    await tick('Tunga House', 'Default Class')
    await assign('Assignment assigned successfully')
    const [sent] = sentElements('Assign')
    expect(sent).toMatchObject({ ClassSectionId: '17902', GroupIds: '|17902802' })
    expect(sent?.StudentIds?.split(',')).toHaveLength(80)
  })

  // The one stored student is enough for a first list, which the school's answer then replaces.
  // The new student must exist at the school before the section is chosen.
  test('a section whose students are stored is offered as the school has it, with who joined later and the groups', async () => {
    await fillTables({ ClassSecStudents: [{ StudId: '1790201', StudName: 'Aditi Bhat', StudClassSecId: '17902', GroupIds: '0' }] })
    await changeAtSchool('newStudent', { sectionId: '17902', name: 'Yamini Zutshi' })
    await openPage()
    await chooseSection('VII-B')
    expect(listed()).toContain('Yamini Zutshi')
    await chooseTab('Select Group')
    expect(listed()).toContain('Tunga House')
  })

  test('offline shows the stored students and refuses to assign', async () => {
    await fillSampleRoster('17901')
    goOffline()
    await openPage()
    expect(listed()).toEqual(['Asha', 'Bala', 'Charu', 'Dev', 'Esha', 'Farid'])
    await tick('Dev')
    await tap('Assign')
    // One toast comes from the request for students at opening and one from "Assign". A third
    // would mean that the assignment types were requested offline as well.
    await expect.poll(toasts).toEqual([NO_NETWORK, NO_NETWORK])
    // In the general mode "Cancel" leaves without a network, unlike in the quiz mode.
    await tap('Cancel')
    await expectOpened('Activities')
  })

  test('students that cannot be loaded are not taken for none, in either list', async () => {
    await setSchoolFaults([{ fault: 'serverError', operation: 'GetGroupDetailsForAssign' }])
    await openPage()
    expect(headings()).toContain('This list could not be loaded')
    // Default Class would normally be listed here, but without students it would stand for nobody,
    // so a failure empties this list too.
    await chooseTab('Select Group')
    await expect.element(button('Try again')).toBeVisible()
    expect(listed()).toEqual([])
    await setSchoolFaults([])
    await tap('Try again')
    // The retry has to come back to the groups, although loading a section shows its students
    // first.
    await expect.poll(listed).toContain('Default Class')
    await chooseTab('Select Students')
    expect(listed()).toContain('Zoya Ansari')
  })

  // Both loads fail while the page opens. The unknown type is sent as the text "null".
  test("without the school's time and types, goes on and sends no type", async () => {
    await setSchoolFaults(['GetServerDateTime', 'getassessmenttypes'].map(operation => ({ fault: 'serverError', operation })))
    await openPage()
    await setPeriod()
    await tick('Zoya Ansari')
    await assign('Assignment assigned successfully')
    expect(sentElements('Assign')).toMatchObject([{ ActivityPoolTypeID: 'null' }])
  })

  // Everybody is selected for good, so the request names all 8 students of VII-A although nothing
  // was ticked.
  test('without group management sends everybody', async () => {
    await openPage({}, { isGroupManagement: false })
    await expect.element(checkBox('Zoya Ansari')).toBeDisabled()
    expect([checkBox('Select All').query(), page.getByRole('tab').query()]).toEqual([null, null])
    await setPeriod()
    await assign('Assignment assigned successfully')
    expect(sentElements('Assign')[0]?.StudentIds?.split(',')).toHaveLength(8)
  })

  // Plan 1701 has a subject in section 17901 and is kept. Plan 1901 has none there, so 1702 is
  // taken, the first row of `Theme`.
  test.each([
    ['keeps a plan of the section', '1701', '1701'],
    ["takes the first theme's plan in place of another class's", '1901', '1702'],
  ])('in a pre-primary class %s', async (_, planClassId, plan) => {
    await openPage({ classType: 'Pre-KG', subjectId: '', planClassId })
    await setPeriod()
    await tick('Zoya Ansari')
    await assign('Assignment assigned successfully')
    expect(sentElements('Assign')).toMatchObject([{ PlanClassId: plan, SubjectId: `${plan}100` }])
  })

  // No `Subject` row has plan 1703, so no section is found, no list is built and there is nothing
  // for "Assign" to send.
  test('without a section offers only "Cancel"', async () => {
    await openPage({ planClassId: '1703' })
    expect([headings(), button('Assign').query()]).toEqual([['Temperatures', 'No sections'], null])
  })

  // The stored name holds an HTML entity. The option is found only if the page shows it as an
  // apostrophe.
  test('offers a section by its name as it is written', async () => {
    await fillTables({ ClassSection: [section('17905', 'O&#39;Brien')], Subject: [subject('17905', '1701')] })
    await openPage()
    await chooseSection("VII-O'Brien")
  })

  // Sharing has no period fields, so the end date comes from `academicEndDate` in the store.
  test('shares a resource until the end of the year', async () => {
    await openPage({ launchOrAssign: 3, inClassScType: 'Learning Resource', assetid: '170101011' })
    expect(field('Start Date').query()).toBeNull()
    await chooseSection('VII-B')
    await tick('Select All')
    await assign('Learning Resource assigned successfully')
    expect(sentElements('Assign')).toMatchObject([{ Type: 'LearningResources', EndDate: '3/31/2099 11:59:59 PM' }])
  })
})

// Both cases expect two stored rows, one for each homework, so a resource in the plan must not add
// a third.
test.each([
  ['with a resource', ',LearningResources', ',170101011'],
  ['without resources', '', ''],
])('with the classic theme, stores a lesson plan %s under the chosen section', async (_, type, id) => {
  // The two lists are parallel: the third id belongs to the third type, so both get their extra
  // entry together or not at all.
  const plan = { assetid: `${HOMEWORK},170170002${id}`, AssignmentType: `Assignment,Assignment${type}`, inClassTopicId: '170101' }
  await openPage({ ...plan, launchOrAssign: 4, inClassScType: 'Assets', previousPageName: 'LessonPlans' }, { isZORVThemeRequired: false })
  await chooseSection('VII-B')
  await setPeriod()
  await tick('Aditi Bhat')
  await assign('Assets assigned successfully')
  const stored = await selectRecords(sql`
    select ClassSectionID, subjectid, Assignment.TopicId, StartDate, UserFullName from Assignment join AssignmentReportUserDetails using (AssignmentId)`)
  const row = {
    ClassSectionID: '17902',
    subjectid: '1701100',
    TopicId: '170101',
    StartDate: '2090/03/05 09:05:00',
    UserFullName: 'Aditi Bhat',
  }
  expect(stored).toEqual([row, row])
  // With this theme the work is stored on the device and no direct schedule is requested.
  expect(requests('isDirectSchedule')).toEqual([])
  await assign('Assets already assigned')
})

describe('for a quiz', () => {
  const openQuiz = async (settings = {}, keys = {}) => {
    await openPage(
      { previousPageName: 'LeaderboardQuiz', inClassScType: 'Test', assetid: '66027', subjectId: '', planClassId: '', ...keys },
      settings,
    )
    await setPeriod()
  }

  test.each([true, false])('assigns to classes, with the theme switch %s', async isZORVThemeRequired => {
    await openQuiz({ isZORVThemeRequired })
    expect(listed()).toEqual(['Class - VII-A', 'Class - VII-B'])
    await assign('No class(s) selected')
    await tick('Select All')
    await assign('Quiz assigned successfully')
    // The class id is repeated for each section, so that the two lists stay parallel: 17 with
    // 179010 and 17 with 179020.
    expect(sentElements('GetLBQAssign')).toMatchObject([
      { classIds: '17,17', sectionIds: '179010,179020', userIds: '', scheduleDetailId: '0' },
    ])
    await assign('Quiz is not scheduled please try later')
  })

  test('opens without a message after a notification, which names no subject', async () => {
    await openQuiz({}, { subjectId: 0 })
    expect(toasts()).toEqual([])
  })

  test('stays after an unreadable reply, and at "Cancel" offline', async () => {
    await openQuiz()
    await tick('Class - VII-A')
    answerInstead('GetLBQAssigns', 'S001', 'Oops')
    await tap('Assign')
    await expect.poll(toasts).toEqual([expect.stringMatching(/^Error:\w/)])
    goOffline()
    // The page must stay open, because the list of quizzes to return to needs the network.
    await tap('Cancel')
    await expect.poll(toasts).toContain(NO_NETWORK)
    expect(openedPages()).toEqual([])
  })
})

describe('for a placement test', () => {
  // The page is already open when a test begins, so a fault set inside a test meets only later
  // loads.
  beforeEach(async () => {
    const selection = { selectedClassId: 17, selectedAcademicYearId: currentYearId() }
    await openPage({ previousPageName: 'AssessmentsTests', inClassScType: 'Test', assetid: '1780017', ...selection })
    await setPeriod()
  })

  // VII-A has the test already and cannot be ticked. The schedule is "0" because it is taken from
  // the last listed section, VII-B, which has none.
  test('assigns to the sections that do not have it', async () => {
    await expect.element(checkBox('Class - VII - A')).toBeDisabled()
    await assign('No class section(s) selected')
    await tick('Class - VII - B')
    await assign('Test assigned successfully')
    expect(sentElements('GetLBQAssign')).toMatchObject([{ classIds: '17', sectionIds: '179020', userIds: '', scheduleDetailId: '0' }])
    await assign('Test already assigned')
    // Going to the other tab and back loads the sections again. Now both have the test, and the
    // message changes from nothing selected to nothing left to select.
    await chooseTab('Select Individuals')
    await chooseTab('Select Class')
    await assign('You have already assigned the test for all class-section')
  })

  test("assigns to students, under their own section's schedule", async () => {
    await chooseTab('Select Individuals')
    expect([...document.querySelectorAll('option')].map(option => option.text)).toEqual(['VII-A', 'VII-B'])
    await assign('You have already assigned the test for all students')
    await chooseSection('VII-B')
    await tick('Aditi Bhat')
    await assign('Test assigned successfully')
    // The first request loads VII-A under its schedule 8501, the second VII-B, which has none and
    // gets "0".
    expect(sentElements('AssignPTForIndividual').map(({ scheduleDetailId }) => scheduleDetailId)).toEqual(['8501', '0'])
    expect(sentElements('GetLBQAssign')).toMatchObject([{ sectionIds: '179020', userIds: '1790201', scheduleDetailId: '0' }])
  })

  test('shows nobody after a failed change of section', async () => {
    await chooseTab('Select Individuals')
    // The fault strikes once, so the retry below succeeds without clearing it.
    await setSchoolFaults([{ fault: 'serverError', operation: 'AssignPTForIndividual', once: true }])
    await chooseSection('VII-B')
    // The students of VII-A must be gone, or they could be assigned under the name of VII-B.
    expect([listed(), toasts().at(-1)]).toEqual([[], 'Server error, please try again later.'])
    await tap('Try again')
    await expect.poll(listed).toHaveLength(60)
  })
})
