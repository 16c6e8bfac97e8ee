/*
 * Opens the activities page on stored topics and activities, then filters, pulls, previews and
 * assigns as a teacher would. The simulated school answers the requests, and some tests break its
 * reply or take the device offline. Results are read from the card titles, the toasts, the opened
 * pages and the keys left in localStorage.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { goOffline, setSchoolFaults, toasts } from '../../../testing/device'
import { cardTitles } from '../../../testing/listPages'
import { button, expectOpened, field, headings, open, openedPages, pageReady, requests, resetDevice, tap } from '../../../testing/screen'

beforeEach(resetDevice)

/**
 * ParentId 0 makes a chapter. A concept carries the id of its chapter, as 170101302 does with
 * 170101.
 */
const topic = (TopicID: string, TopicTitle: string, ParentId = 0) => ({ UserID: '501', subjectid: '1701', TopicID, TopicTitle, ParentId })
const chapters = [topic('170101', 'Integers'), topic('170102', 'Fractions')]
const topics = [...chapters, topic('170101302', 'Integers around us', 170101)]

/**
 * The reference id is the id with a 9 appended, so activity 2 has "29". A test can thus tell which
 * of the two ids was used.
 */
const stored = (AssignmentId: number, AssignmentTitle: string, NodeId: string, more = {}) => ({
  AssignmentId,
  AssignmentTitle,
  NodeId,
  AssetRefId: `${AssignmentId}9`,
  UserId: 501,
  planclasid: 1701,
  CreatedBy: 'standard',
  viewtype: 'preview',
  ...more,
})

/**
 * The first three are the recommended activities of subject 1701. The fourth is the teacher's own,
 * and the fifth belongs to subject 1702. The third has no node, and its markup and doubled quotes
 * must appear in the title as they are.
 */
const activities = [
  stored(1, 'Of the chapter', '170101'),
  stored(2, 'Of the concept', '170101302'),
  stored(3, "<b>Untagged</b> f''(x)", ''),
  stored(4, 'Own', '', { CreatedBy: 'my' }),
  stored(5, 'Of another subject', '', { planclasid: 1702 }),
]

/**
 * Fills in the usual keys, topics and rows, so a test names just what differs. Keys given by a
 * test come last and win.
 */
const openActivities = ({ keys = {}, Topic = topics, rows = activities } = {}) =>
  open('Activities', {
    tables: { Topic, AssignmentPreview_metadata: rows },
    keys: { UserID: 501, organizationId: 7, subjectId: 1701, planClassId: 1701, SubjectName: 'Mathematics', ...keys },
  })

const tapOn = (title: string, name: string) => page.getByRole('listitem').filter({ hasText: title }).getByRole('button', { name }).click()

/**
 * Clicks the button inside the pull control in place of a gesture, then waits until the page has
 * settled.
 */
async function pull() {
  document.querySelector<HTMLElement>('.pull button')?.click()
  await pageReady()
}

// Picking the chapter leaves out the activity of its concept, as a chapter does not include its
// concepts.
test('narrows the list by chapter and concept', async () => {
  await openActivities()
  expect(cardTitles()).toEqual(['Of the chapter', 'Of the concept', "<b>Untagged</b> f''(x)"])
  await field('Chapter').selectOptions('Integers')
  await expect.poll(cardTitles).toEqual(['Of the chapter'])
  await field('Concept').selectOptions('Integers around us')
  await expect.poll(cardTitles).toEqual(['Of the concept'])
})

// Both cases start with the filter on "my". Coming from the hub puts it back to the recommended
// set, while coming from the page itself keeps it.
test.each([
  ['LessonandLearning', 'Of the chapter'],
  ['Activities', 'Own'],
])('with the filter on own activities, an arrival from %s lists "%s" first', async (redirectTo, title) => {
  await openActivities({ keys: { redirectTo, recommendedActivityContent: 1, ActivityCreatedBy: 'my' } })
  expect(cardTitles()[0]).toBe(title)
})

// The untagged activity is stored here too, yet without chapters nothing is listed and the filter
// button is missing.
test('a subject without chapters is empty', async () => {
  await openActivities({ Topic: [] })
  expect(headings()).toEqual(['Mathematics', 'No activities here yet'])
  expect(button('Filter').query()).toBeNull()
})

test('a subject whose chapters have no concepts lists its activities', async () => {
  await openActivities({ Topic: chapters })
  expect(cardTitles()).toHaveLength(3)
})

test('a pull on the empty list fetches the recommended activities', async () => {
  await openActivities({ rows: [] })
  // Opening the page sends no such request, even with nothing stored.
  expect(requests('ActivitiesListings')).toEqual([])
  await pull()
  expect(cardTitles()).toContain('A week of temperatures')
  expect(cardTitles()).not.toContain('Angles in our classroom')
})

test('a failed pull keeps the list', async () => {
  await openActivities()
  // Breaks the reply and not the connection, so the pull fails after the request. The three stored
  // cards must survive it.
  await setSchoolFaults([{ fault: 'brokenZip', operation: 'ActivitiesListings.zip' }])
  await pull()
  expect(toasts()).toHaveLength(1)
  expect(cardTitles()).toHaveLength(3)
})

test("fetches own activities and a colleague's, and names the colleague", async () => {
  await openActivities()
  await tap('Filter')
  await tap('My Activities')
  await expect.poll(cardTitles).toEqual(["Grandmother's recipe for twelve", 'My mathematics diary'])
  await tap('Filter')
  await tap('Shared')
  await tap('Shared by')
  await expect.element(page.getByRole('dialog')).toHaveTextContent(/Riverside Public School.*Lata D'Mello/)
  expect(openedPages()).toEqual([])
})

// An activity without a node is previewed with node id "0". The quiz flag starts as YES to show
// that the preview turns it to NO.
test.each([
  ['Of the concept', { AssetId: '2', AssetRefId: '29', AssetNodeId: '170101302', AssetName: 'Of the concept' }],
  ['Untagged', { AssetId: '3', AssetRefId: '39', AssetNodeId: '0' }],
])('previews "%s"', async (title, keys) => {
  await openActivities({ keys: { isInClassQuizOnProgress: 'YES' } })
  await tapOn(title, 'Preview')
  await expectOpened('PreviewAssignment')
  expect({ ...localStorage }).toMatchObject({ ...keys, isInClassQuizOnProgress: 'NO', previousPageName: 'Activities' })
})

// Activity 2 must be handed over as "29", its reference id, and not as "2".
test('assigns an activity by its reference id', async () => {
  await openActivities()
  await tapOn('Of the concept', 'Assign')
  await expectOpened('AssignActivity')
  expect({ ...localStorage }).toMatchObject({ assetid: '29', lessonPlanAssetId: '29', resType: 'Test', inClassScType: 'Assignment' })
})

// The page is opened online and the connection cut afterwards, so the message comes from the
// action and not from loading.
test.each([
  ['Preview', () => tapOn('Untagged', 'Preview')],
  ['Assign', () => tapOn('Untagged', 'Assign')],
  ['a pull', pull],
])('offline, %s says so and stays', async (_, act) => {
  await openActivities()
  goOffline()
  await act()
  await expect.poll(toasts).toEqual(['No network connection please try again later'])
  expect(openedPages()).toEqual([])
})
