/*
 * Drives the page `AssignedDataDetails`, called the hub here, and checks which cards it lists,
 * what it stores and what it opens. Tables and keys are laid down before the page opens, with a
 * test's own values placed over shared defaults. The simulated school then answers, refuses or
 * stays silent, depending on `setSchoolFaults`, `refuse` and `goOffline`, each of which must be
 * called before the action it is meant to disturb. Most checks compare the headings of the cards
 * with the toasts or the keys in local storage.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { pageHandlers } from '../../../frame/lifecycle/page'
import { goOffline, setSchoolFaults, toasts } from '../../../testing/device'
import {
  button,
  expectOpened,
  field,
  headings,
  type open,
  openedPages,
  pageReady,
  requests,
  resetDevice,
  spies,
  startOpening,
  tap,
} from '../../../testing/screen'

beforeEach(resetDevice)

const NO_NETWORK = 'No network connection please try again later'
/**
 * Shared by all rows below, and made for the same user 501 with whom the hub is opened.
 */
const taught = { UserID: '501', ClassId: '17', isUserTaged: 1 }
/**
 * Each section has one subject that the other lacks, so changing the class must also drop the
 * chosen subject.
 */
const classes = {
  ClassSection: [
    { ...taught, ClassSectionID: '17901', ClassSectionName: 'VII-A' },
    { ...taught, ClassSectionID: '17902', ClassSectionName: 'VII-B' },
  ],
  Subject: [
    { ...taught, ClassSectionID: '17901', subjectid: '1701100', planclasid: '1701', subjectname: 'Mathematics' },
    { ...taught, ClassSectionID: '17902', subjectid: '1702100', planclasid: '1702', subjectname: 'Science' },
  ],
}
/**
 * Exists on the device but not at the simulated school. Its title on screen therefore shows that a
 * list came from storage, and its absence that a refresh took place.
 */
const storedTest = { UserID: '501', ClassSectionID: '17901', subjectid: '1701100', status: 'Pending', TestId: '1', TestName: 'Stored test' }

/** Opens the hub as the way back from a card does, which refreshes at once. */
async function openHub(opening: NonNullable<Parameters<typeof open>[1]> = {}): Promise<void> {
  await startOpeningHub(opening)
  await pageReady()
}

/**
 * Returns without waiting for the page to be ready, which lets a test look at the screen while the
 * school is still being asked. A table given by a test replaces the default table as a whole, so
 * an empty `ClassSection` leaves no classes.
 */
const startOpeningHub = ({ keys = {}, tables = {} }: NonNullable<Parameters<typeof open>[1]>) =>
  startOpening('AssignedDataDetails', {
    tables: { ...classes, ...tables },
    keys: { UserID: 501, ClassSectionIdDropDown: 17901, subjectIdDropDown: 1701100, previousPageName: 'AssignedDataDetails', ...keys },
  })

/**
 * The first heading is left out, as it belongs to the page and not to a card or notice.
 */
const titles = () => headings().slice(1)
/**
 * Without `exact` a name also matches as part of a longer one, and a filter's name could then fit
 * several tabs.
 */
const filterBy = (name: string) => page.getByRole('tab', { name, exact: true }).click()
const tapFirstCard = () => page.getByRole('listitem').getByRole('button').first().click()

async function go() {
  await tap('Go')
  await pageReady()
}

test('from the dashboard it waits for a subject, then lists tests, observations and resources', async () => {
  // Another previous page and no subject keep the hub from loading by itself, unlike the defaults.
  await openHub({ keys: { previousPageName: 'DashboardNew', subjectIdDropDown: '' } })
  await go()
  expect(toasts()).toEqual(['Select Subject'])
  expect(requests('TestReports')).toEqual([])
  await field('Subject').selectOptions('Mathematics')
  await go()
  // Takes the second label of each card. The set removes repeats but keeps the order of first
  // appearance, so the result also shows that tests come before observations, and those before
  // resources.
  const labels = [...document.querySelectorAll('.work-card dt:nth-of-type(2)')].map(label => label.textContent)
  expect([...new Set(labels)]).toEqual(['Submission', 'Evaluated', 'Read'])
  expect({ ...localStorage }).toMatchObject({ planclasid: '1701', SubjectName: 'Mathematics', ScType: 'Test' })
})

test('another class removes the cards and a subject that it lacks', async () => {
  await openHub()
  // VII-B has Science only, so subject 1701100 cannot stay chosen and its keys are emptied along
  // with the list.
  await field('Class').selectOptions('VII-B')
  await expect.poll(titles).toEqual(['See what waits for you'])
  expect({ ...localStorage }).toMatchObject({ ClassSectionIdDropDown: '17902', subjectIdDropDown: '', planclasid: '' })
})

test('a teacher without classes can choose nothing', async () => {
  await openHub({ tables: { ClassSection: [] } })
  for (const control of [field('Class'), field('Subject'), button('Go')]) await expect.element(control).toBeDisabled()
  expect(toasts()).toEqual(['Select Class'])
})

test('shows and applies the stored filter', async () => {
  await openHub({ keys: { ActivityClicked: 'PenAndPaper' } })
  await expect.element(page.getByRole('tab', { selected: true })).toHaveTextContent('Pen and Paper')
  expect(titles()).toHaveLength(1)
  // The offline activity serves as the marker: it appears under "All" and must vanish again under
  // "Test".
  await filterBy('All')
  expect(titles()).toContain('Measuring with a protractor')
  await filterBy('Test')
  expect(titles()).not.toContain('Measuring with a protractor')
  expect(localStorage.ActivityClicked).toBe('Test')
})

test.each([
  ['PenAndPaper', 'ManageTestScheduleUser', { TestId: '8105', AssetSubTypeName: 'PenAndPaper', EvaluationType: '' }],
  ['OfflineActivity', 'OfflineActivityEvaluation', { OfflineActivityId: '8301', AssetName: 'Measuring with a protractor' }],
  ['LearningResource', 'ManageLearningResourceScheduleUser', { LearningResourceId: '8703' }],
] as const)('a card of the type %s opens %s', async (ActivityClicked, opened, keys) => {
  // `subjectId` and `EvaluationType` start with values that differ from the expected ones, so the
  // check passes only if the tap overwrites them.
  await openHub({ keys: { ActivityClicked, subjectId: 1701, EvaluationType: 1 } })
  await tapFirstCard()
  await expectOpened(opened)
  expect({ ...localStorage }).toMatchObject({ ...keys, ClassSectionId: '17901', subjectId: '1701100', testAction: 'evaluate' })
})

test('offline, a card stays closed and "Go" hides the list', async () => {
  await openHub()
  // The network goes only after the cards are listed, since there must be one to tap.
  goOffline()
  await tapFirstCard()
  await expect.poll(toasts).toEqual([NO_NETWORK])
  expect(openedPages()).toEqual([])
  await go()
  expect(titles()).toEqual(['No Network Available'])
})

test('a course whose work cannot be loaded is not taken for done', async () => {
  await setSchoolFaults([{ fault: 'serverError' }])
  // With nothing stored, an empty list could look like finished work, so the failure has to be
  // named instead.
  await openHub({ tables: { Test: [] } })
  expect(titles()).toEqual(['This list could not be loaded'])
  // Here a test is stored, but under this filter the failure must still be shown.
  await openHub({ keys: { ActivityClicked: 'PenAndPaper' }, tables: { Test: [storedTest] } })
  expect(titles()).toEqual(['This list could not be loaded'])
})

test('offline, "Go" lists the downloaded tests, which open', async () => {
  goOffline()
  // Only the second test counts as downloaded: its `TestId` 2 leads to `ScheduleUserID` 27, and
  // for 27 there is a stored answer with the mode "downloaded". The first test has no such rows
  // and stays hidden.
  await openHub({
    keys: { ActivityClicked: 'PenAndPaper' },
    tables: {
      Test: [storedTest, { ...storedTest, TestId: '2', TestName: 'Downloaded test' }],
      TestReportUserDetails: [{ UserID: '501', TestId: '2', ScheduleUserID: '27' }],
      AssessmentTrackSubmitted: [{ QuestionID: 1, ScheduleUserID: 27, ViewType: 'Review', mode: 'downloaded' }],
    },
  })
  expect([titles(), toasts()]).toEqual([['Downloaded test'], [NO_NETWORK]])
  await tapFirstCard()
  await expectOpened('ManageTestScheduleUser')
})

/**
 * Gives back a function, so the refusal is set up when the test runs and not while the table of
 * cases is built, before the device is reset. It holds for every request from then on.
 */
const refuse = (status: string) => () => {
  const response = `<Result><StatusCode>${status}</StatusCode></Result>`
  spies.send.mockResolvedValue({ responseCode: 200, response, ServerDateTime: 1 })
}

test.each([
  [NO_NETWORK, () => setSchoolFaults([{ fault: 'offline' }])],
  ['Invalid Xml', refuse('E001')],
  ['Server error, please try again later.', refuse('E099')],
])('a refresh that fails with "%s" lists the stored work', async (message, fail) => {
  await fail()
  await openHub({ tables: { Test: [storedTest] } })
  expect(toasts()).toEqual([message])
  expect(titles()).toEqual(['Stored test'])
})

test('what is stored shows while the school is asked', async () => {
  // The delay leaves time to see the stored list before the school's reply replaces it.
  await setSchoolFaults([{ fault: 'slow', milliseconds: 1500 }])
  await startOpeningHub({ tables: { Test: [storedTest] } })
  await expect.poll(titles).toEqual(['Stored test'])
  await pageReady()
  expect(titles()).not.toContain('Stored test')
})

test('a refresh drops withdrawn work, but not while its marks wait', async () => {
  // Both tests are unknown to the school, but the second has a row with `UploadedStatus` "0", a
  // mark not yet sent. Dropping that test would lose the mark, so it stays, and the one row gives
  // the count of 1 on the button.
  await openHub({
    tables: {
      Test: [storedTest, { ...storedTest, TestId: '2', TestName: 'Marked test' }],
      TestReportUserDetails: [{ UserID: '501', TestId: '2', StudentID: '7', ScheduleUserID: '27', UploadedStatus: '0' }],
    },
  })
  expect(titles()).not.toContain('Stored test')
  expect(titles()).toContain('Marked test')
  await expect.element(button(/1 evaluation not sent yet/)).toBeVisible()
})

test('refreshes after a synchronisation', async () => {
  await openHub()
  await pageHandlers().syncCompleted?.()
  // One of the two requests comes from opening the hub, the other from this handler.
  expect(requests('TestReports')).toHaveLength(2)
})
