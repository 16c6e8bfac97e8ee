import { beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { sql } from '../../../base/sql/sql'
import { selectRecords } from '../../../database/access'
import { services } from '../../../device/services'
import { goOffline, toasts } from '../../../testing/device'
import { cardButton, cardTitles } from '../../../testing/listPages'
import { button, expectOpened, headings, open, pageReady, requests, resetDevice, setKeys, tap } from '../../../testing/screen'
import { answerWith } from '../../../testing/stubbedReplies'

const startSync = vi.spyOn(services.Downloader, 'Sync')

beforeEach(async () => {
  await resetDevice()
  setKeys({ UserID: 501, organizationId: 7 })
  startSync.mockResolvedValue()
})

const lines = () =>
  [...document.querySelectorAll('.resource-card :is(.caption, .status, .detail, .buttons button)')].map(line => line.textContent)

test.each([
  [{ status: ' False ' }, ['English', 'Not Assigned', 'Duration: NA', 'Schedule: NA', 'Class: NA', 'Assign']],
  [{ status: 'false', classSection: 'VII-A', duration: '30' }, ['Assigned', 'Duration: 00:30', 'Class: VII-A', 'Report']],
  [{ status: 'false', startDate: '2022/03/23 09:12:00', duration: '600' }, ['Assigned', 'Duration: 10:00', 'Schedule: NA']],
  [{ status: 'True', startDate: '2022/03/23 09:12:00', endDate: '2022/03/25 18:29:00' }, ['Schedule: 23-Mar-2022 09:12 AM - 06:29 PM']],
  [{ subjects: 'Science', noOfQustions: 5, rewardType: 'Coins', totalCoins: 0 }, ['Science', 'Total Questions: 5', 'Total Coins: 0']],
])('shows the quiz %j', async (quiz, expected) => {
  answerWith('GetLBQAllAssessments', JSON.stringify({ LBQAssessments: [{ assetId: 1, ...quiz }] }))
  await open('LeaderboardQuiz')
  expect(lines()).toEqual(expect.arrayContaining(expected))
})

test('a quiz becomes a test row with its own subject, chapter, plan and class', async () => {
  const quiz = { assetId: 1, assessmentName: 'Ratios', subjectId: 2, topiId: 3, planClassId: 4, classId: 5, duration: 6 }
  answerWith('GetLBQAllAssessments', JSON.stringify({ LBQAssessments: [quiz] }))
  await open('LeaderboardQuiz')
  const rows = () => selectRecords(sql`select TestID, TestName, SubjectId, TopicId, planclasid, classid, Duration from Tests_metadata`)
  await expect.poll(async () => (await rows()).flatMap(Object.values).map(String)).toEqual(['1', 'Ratios', '2', '3', '4', '5', '6'])
})

test('adds one test row for each quiz, and changes none that exists', async () => {
  await open('LeaderboardQuiz', { tables: { Tests_metadata: [{ TestID: 66037, UserID: 501, TestName: 'Known', Downloaded: 1 }] } })
  await open('LeaderboardQuiz')
  expect(await selectRecords(sql`select TestID, TestName, TopicId, Downloaded, ViewType from Tests_metadata order by TestID`)).toEqual([
    { TestID: 66017, TestName: 'Fractions Face-off', TopicId: 170102, Downloaded: 0, ViewType: null },
    { TestID: 66027, TestName: 'Kitchen Science Challenge', TopicId: 170202, Downloaded: 0, ViewType: null },
    { TestID: 66037, TestName: 'Known', TopicId: null, Downloaded: 1, ViewType: null },
    { TestID: 66047, TestName: 'Integer Sprint', TopicId: 170101, Downloaded: 0, ViewType: null },
  ])
})

test("a quiz does not join its chapter's tests, where it would be assigned as an ordinary one", async () => {
  await open('LeaderboardQuiz')
  const Topic = [{ TopicID: '170202', TopicTitle: 'Heat', ParentId: 0, UserID: '501', subjectid: '1702' }]
  const Tests_metadata = [{ TestID: 1, TestName: 'Test: Heat', planclasid: 1702, TopicId: 170202, CreatedBy: 'standard' }]
  await open('Tests', { tables: { Topic, Tests_metadata }, keys: { subjectId: 1702 } })
  expect(cardTitles()).toEqual(['Test: Heat'])
})

test.each([
  ['Fractions', 'Report', 'LeaderboardQuizReport', { quizAssessmentID: '6601' }],
  ['Kitchen', 'Assign', 'AssignActivity', { assetid: '66027', testId: '66027', classSubjectId: '1', previousPageName: 'LeaderboardQuiz' }],
] as const)('%s: %s opens %s', async (title, action, target, keys) => {
  await open('LeaderboardQuiz')
  await cardButton(title, action).click()
  await expectOpened(target)
  expect({ ...localStorage }).toMatchObject(keys)
})

test('a teacher without quizzes sees the empty state', async () => {
  await open('LeaderboardQuiz', { keys: { UserID: 502 } })
  expect(headings()).toEqual(['Leaderboard Quiz', 'No quizzes yet'])
})

test('offline it asks for nothing, and offers to try again', async () => {
  const network = goOffline()
  await open('LeaderboardQuiz')
  expect([toasts(), requests('LBQ')]).toEqual([['No network connection please try again later'], []])
  network.mockReturnValue(true)
  await tap('Try again')
  await expect.poll(cardTitles).toHaveLength(4)
})

async function pull(): Promise<void> {
  button('Refresh').element().focus()
  await userEvent.keyboard('{Enter}')
  await pageReady()
}

test('a pull asks for the list and then synchronises; after unreadable JSON the rows stay and nothing starts', async () => {
  await open('LeaderboardQuiz')
  answerWith('GetLBQAllAssessments', '{"LBQAssessments": [')
  await pull()
  await expect.poll(toasts).toEqual(['Server error, please try again later.'])
  expect([cardTitles().length, startSync.mock.calls]).toEqual([4, []])
  await pull()
  await expect.poll(() => startSync.mock.calls).toEqual([[[['All']]]])
  expect(requests('GetAllLBQAssessments')).toHaveLength(3)
})
