/*
 * Checks the quiz leaderboard in a browser: how replies are shown, how the section selector
 * narrows the ranking, and what failures lead to. Replies are stubbed where their exact content
 * matters. The downloader's sync is replaced by a mock, so a test can see whether it was started
 * and can make it fail.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { services } from '../../../device/services'
import { sentElements } from '../../../testing/assigning'
import { fillTables, goOffline, toasts } from '../../../testing/device'
import { expectOpened, headings, open, pageReady, resetDevice, setKeys, tap, tapInMenu } from '../../../testing/screen'
import { answerWith } from '../../../testing/stubbedReplies'
import { textsOf } from '../../../testing/testPage'

const METHOD = 'GetStudentWiseLBQReport'
const SERVER_ERROR = 'Server error, please try again later.'
const NO_NETWORK = 'No network connection please try again later'

const startSync = vi.spyOn(services.Downloader, 'Sync')
const sectionSelector = page.getByRole('combobox', { name: 'Class-Section' })
/**
 * Without a photo or a label, a row reads name, percentage, questions attempted, time, rank.
 */
const rows = () =>
  [...document.querySelectorAll('.leaderboard li')].map(row => [...row.querySelectorAll('dd, .rank')].map(each => each.textContent))

/**
 * Waits until the page is ready again, so that the rows read afterwards belong to the new choice.
 */
async function chooseSection(name: string) {
  await sectionSelector.selectOptions(name)
  await pageReady()
}

beforeEach(async () => {
  await resetDevice()
  setKeys({ UserID: 501, quizAssessmentID: 6601 })
  // Set before each test, because the last one makes the mock reject.
  startSync.mockResolvedValue()
  // "Lost" has no `isUserTaged`, so the query for the selector leaves it out.
  await fillTables({
    ClassSection: [
      { UserID: '501', ClassSectionID: '17901', ClassSectionName: 'VII-A', ClassId: '17', SectionId: '179010', isUserTaged: 1 },
      { UserID: '501', ClassSectionID: '16901', ClassSectionName: 'Lost' },
    ],
  })
})

test("keeps the server's order and ranks, and reads texts and numbers alike", async () => {
  // Numbers come both as texts and as numbers, and the last entry lacks most fields. The two
  // percentages lie on either side of the rounding limit.
  const entries = [
    { studentName: '&lt;b>Zoya&lt;/b>', totalPercentage: '49.5', questionAttempted: '7', timeTaken: '61', rl: '2' },
    { studentName: 'Anu', totalPercentage: 49.49, questionAttempted: 0, timeTaken: 3600, rl: 2, imagepath: ' ' },
    { studentName: 'Kabir', totalPercentage: '100.00', timeTaken: '0', rl: 1 },
    { studentName: 'Priya', timeTaken: '' },
  ]
  answerWith(METHOD, JSON.stringify({ studentWiseLBQReport: entries }))
  await open('LeaderboardQuizReport')
  // Kabir stays third despite rank 1, so nothing is sorted on the page. 61 seconds become 1 minute
  // and 1 second, 3600 stay 60 minutes, and 0 or an empty time shows as "NA".
  expect(rows()).toEqual([
    ['<b>Zoya</b>', '50', '7', '1 Mins, 1 Secs', '2'],
    ['Anu', '49', '0', '60 Mins, 00 Secs', '2'],
    ['Kabir', '100', '', 'NA', '1'],
    ['Priya', '--', '', 'NA', ''],
  ])
  // Anu's image path is a single blank, which counts as no photo.
  expect(document.querySelector('.leaderboard img')).toBeNull()
})

test('narrows the ranking to a section and widens it again, with photos from the school', async () => {
  await open('LeaderboardQuizReport')
  const everybody = rows().length
  // The natural width is above 0 only once the picture has really loaded.
  await expect.poll(() => document.querySelector<HTMLImageElement>('.leaderboard img')?.naturalWidth).toBeGreaterThan(0)
  await chooseSection('VII-A')
  expect(rows()).toHaveLength(6)
  await chooseSection('All')
  expect(textsOf('option')).not.toContain('Lost')
  expect([everybody, rows().length]).toEqual([64, 64])
  // Going back to "All" sends a third request; the first ranking is not reused.
  expect(sentElements(METHOD).map(({ classId, sectionId }) => `${classId} ${sectionId}`)).toEqual(['0 0', '17 179010', '0 0'])
})

test.each([
  [SERVER_ERROR, () => answerWith(METHOD, '{"studentWiseLBQReport": [')],
  [NO_NETWORK, goOffline],
])('after "%s" the selector goes back to the ranking that is shown', async (message, fail) => {
  await open('LeaderboardQuizReport')
  // The failure starts only after the page has opened, so there is a ranking to go back to.
  fail()
  await chooseSection('VII-A')
  await expect.element(sectionSelector).toHaveDisplayValue('All')
  expect([toasts(), rows().length]).toEqual([[message], 64])
})

test('a quiz that nobody took says so, also to a teacher without sections', async () => {
  // Teacher 502 has no class sections in the table, so there is nothing to choose from.
  await open('LeaderboardQuizReport', { keys: { UserID: 502, quizAssessmentID: 6604 } })
  expect(headings()).toEqual(['Leaderboard', 'Report will be generated once students submit the quiz.'])
  await expect.element(sectionSelector).toBeDisabled()
  await tap('Close')
  await expectOpened('LeaderboardQuiz')
})

// The first request fails here, so no ranking exists that could stay on the page.
test('without a network it leads to the dashboard', async () => {
  goOffline()
  await open('LeaderboardQuizReport')
  await expectOpened('DashboardNew')
  expect(toasts()).toEqual([NO_NETWORK])
})

test('"Sync" asks for the chosen section, and synchronises only after a good reply', async () => {
  await open('LeaderboardQuizReport')
  await chooseSection('VII-A')
  // A reply that cannot be parsed stops "Sync" before the downloader is called.
  answerWith(METHOD, 'no JSON')
  await tapInMenu('Sync')
  await expect.poll(toasts).toEqual([SERVER_ERROR])
  expect(startSync).not.toHaveBeenCalled()
  // This time the ranking arrives and the downloader is reached, whose rejection brings the second
  // toast.
  startSync.mockRejectedValue(new Error('failed'))
  await tapInMenu('Sync')
  await expect.poll(toasts).toContain('Sync Failed, Please try again')
  // Just one call in all, with `[['All']]` as its argument, so the failed attempt added none. The
  // last request still names the section of VII-A.
  expect([startSync.mock.calls, sentElements(METHOD).at(-1)?.sectionId]).toEqual([[[[['All']]]], '179010'])
})
