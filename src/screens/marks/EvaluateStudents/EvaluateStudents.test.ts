/*
 * Runs the EvaluateStudents page against a simulated school and checks what the teacher sees
 * beside what was sent. Most of it is about saving totals while the school's data changes, fails
 * or refuses. A typical test opens the totals, types a score, alters the school behind the page's
 * back, and saves. The scores belong to students known by scheduleUserId, such as 851107 for Zoya
 * Ansari and 851108 for Vikram Shetty.
 */
import { beforeEach, expect, test } from 'vitest'
import { changeAtSchool, goOffline, setSchoolFaults, toasts } from '../../../testing/device'
import { pick, pickedEntries, picker } from '../../../testing/listPages'
import { chooseUnitTest, studentRows } from '../../../testing/paperAssessment'
import {
  alerts,
  answerLeaveQuestion,
  field,
  open,
  openedPages,
  pageReady,
  requests,
  resetDevice,
  spies,
  tab,
  tap,
} from '../../../testing/screen'
import { answerInstead, answerWith } from '../../../testing/stubbedReplies'

// The tests change marks, faults and stored keys, so each one needs a fresh device.
beforeEach(resetDevice)

const scoreOf = (name: string) => field(`Score of ${name}`)
/**
 * Reduces each sent total to its student and whether marks by question are cleared:
 * scheduleUserId="851101" with isClearQuestionWiseScore="1" becomes "851101 1". The space in the
 * search text leaves out the enclosing element of the same name, which has no attributes. The
 * pattern needs scheduleUserId to come before the clearing flag, as totalElement writes them.
 */
const sentTotals = () =>
  [
    ...requests('<UpdateFASAMarksStudentWise ')
      .join()
      .matchAll(/scheduleUserId="(\d+)".*?isClearQuestionWiseScore="(\d)"/g),
  ].map(([, id, clears]) => `${id} ${clears}`)

/**
 * The page sets its style only after the list has loaded, so a selected "Studentwise" tab also
 * tells that the totals have arrived.
 */
async function openTotals(subject: 'Mathematics' | 'Science', selectedSectionId = '') {
  await chooseUnitTest(subject)
  await open('EvaluateStudents', { keys: { selectedSectionId } })
  await tab('Studentwise').click()
  await expect.element(tab('Studentwise')).toHaveAttribute('aria-selected', 'true')
}

// The replacement has to reach the store as well as the picker, because both are compared here.
test('a section that has not started gives way to the first that has', async () => {
  await openTotals('Mathematics', '17902')
  expect([picker('Section').element().textContent.trim(), localStorage.selectedSectionId]).toEqual(['A', '17901'])
})

// The only section of the reply has not started. That is no failure, so no toast may appear
// either.
test('without a started section no students are asked for', async () => {
  await chooseUnitTest('Mathematics')
  answerWith('GetClassAndSectionsForScheduleTest', '{"classAndSections":[{"sectionId":"1","isTestStarted":"false"}]}')
  await open('EvaluateStudents')
  await expect.element(picker('Section')).toBeDisabled()
  expect([requests('GetFASAForStudent'), toasts()]).toEqual([[], []])
})

test('a total of full marks is not above the maximum beside it', async () => {
  await openTotals('Science')
  await expect.element(scoreOf("Rohan D'Souza")).toHaveValue('24.5')
  await expect.element(scoreOf("Rohan D'Souza")).toHaveAccessibleDescription('/ 24.5')
})

// 851101 was unlocked and changed, hence the 1. 851102 was not touched and goes out as the school
// has it. Vikram Shetty's 851108 is missing because empty totals are filtered out before sending.
test('sends every total, and clears the marks by question only of one that was unlocked and changed', async () => {
  await openTotals('Mathematics')
  await expect.element(scoreOf('Ananya Iyer')).toBeDisabled()
  await tap('Edit the score of Ananya Iyer')
  await scoreOf('Ananya Iyer').fill('3')
  await scoreOf('Zoya Ansari').fill('2.5')
  await tap('Save')
  await expect.poll(alerts).toEqual(['Studentwise marks updated successfully'])
  // The alert comes before the list is loaded again, so the checks on the fields must wait for the
  // page.
  await pageReady()
  expect(sentTotals()).toEqual(['851101 1', '851102 0', '851107 0'])
  await expect.element(scoreOf('Zoya Ansari')).toHaveValue('2.5')
  await expect.element(scoreOf("Rohan D'Souza")).toBeDisabled()
})

// Unlocking alone leaves typed equal to score, so the first save ends with a toast. The mark of 3
// then given at the school must survive the second save, which sends the present totals rather
// than those loaded at first. The reload also locks the unlocked row again.
test('marks by question stay when their total is unlocked but not changed', async () => {
  await openTotals('Mathematics')
  const total = scoreOf('Ananya Iyer').element().getAttribute('value')
  await tap('Edit the score of Ananya Iyer')
  await tap('Save')
  await expect.poll(toasts).toEqual(['No changes made.'])
  await changeAtSchool('marks', { scheduleUserId: '851108', marks: 3 })
  await scoreOf('Zoya Ansari').fill('2.5')
  await tap('Save')
  await expect.poll(alerts).toEqual(['Studentwise marks updated successfully'])
  await pageReady()
  await expect.element(scoreOf('Ananya Iyer')).toBeDisabled()
  expect(total).toBe(scoreOf('Ananya Iyer').element().getAttribute('value'))
  await expect.element(scoreOf('Vikram Shetty')).toHaveValue('3')
})

const SAVED = { alerts: ['Studentwise marks updated successfully'], toasts: [], sent: ['851101 0', '851102 0', '851107 0'] }
/**
 * Nothing may be sent while the present totals are unknown, since the save replaces those of the
 * whole section.
 */
const NOT_KNOWN = {
  alerts: [],
  toasts: ['No network connection please try again later', 'Server error, please try again later.'],
  sent: [],
}
const NOT_SENT = { alerts: [], toasts: ['No network connection please try again later'], sent: [] }

// A fault marked once spoils a single answer, and the save must still succeed, so the totals have
// to be asked for again. A lasting fault must end without a request to save.
test.each([
  ['answers without them', { fault: 'serverError', operation: 'GetFASAForStudent', once: true }, SAVED],
  ['answers without them twice', { fault: 'serverError', operation: 'GetFASAForStudent' }, NOT_KNOWN],
  ['answers only the second time', { fault: 'offline', operation: 'GetFASAForStudent', once: true }, SAVED],
  ['does not answer', { fault: 'offline' }, NOT_SENT],
])('if the school %s when asked for the present totals', async (_, fault, outcome) => {
  await openTotals('Mathematics')
  await scoreOf('Zoya Ansari').fill('2.5')
  await setSchoolFaults([fault])
  await tap('Save')
  await expect.poll(() => [alerts(), toasts()]).toEqual([outcome.alerts, outcome.toasts])
  await pageReady()
  expect(sentTotals()).toEqual(outcome.sent)
  // Holds for each outcome: the score is either saved and loaded again, or still there as the
  // teacher's input.
  await expect.element(scoreOf('Zoya Ansari')).toHaveValue('2.5')
})

// The first save finds the new marks by question when renew copies the present data into the row,
// and the second check then refuses the locked total. After the pencil, 2.5 differs from the
// present score, so it is sent with the clearing flag.
test('marks by question that were entered meanwhile give way to a total only if it is unlocked', async () => {
  await openTotals('Mathematics')
  await scoreOf('Zoya Ansari').fill('2.5')
  await changeAtSchool('questionMark', { scheduleUserId: '851107', questionId: '17018017001', marks: 1 })
  await tap('Save')
  await expect.poll(alerts).toEqual([expect.stringMatching(/^Zoya Ansari: Marks by question have been entered/)])
  expect(sentTotals()).toEqual([])
  await tap('Edit the score of Zoya Ansari')
  await tap('Save')
  await expect.poll(alerts).toContain('Studentwise marks updated successfully')
  expect(sentTotals()).toContain('851107 1')
})

test('"Cancel" at the pencil keeps the marks by question that were entered meanwhile, and the other totals can be saved', async () => {
  await openTotals('Mathematics')
  await scoreOf('Zoya Ansari').fill('2.5')
  await scoreOf('Vikram Shetty').fill('4')
  await changeAtSchool('questionMark', { scheduleUserId: '851107', questionId: '17018017001', marks: 1 })
  await tap('Save')
  await expect.poll(alerts).toHaveLength(1)
  // A 1 from the dialog stands for "Cancel". The row then falls back to the score that renew
  // brought in, which is 1, and not to the empty one loaded at first.
  spies.confirm.mockResolvedValueOnce(1)
  await tap('Edit the score of Zoya Ansari')
  await expect.element(scoreOf('Zoya Ansari')).toHaveValue('1')
  await tap('Save')
  await expect.poll(alerts).toContain('Studentwise marks updated successfully')
  // The complete list also proves that the refused first save sent nothing. Zoya's row is no
  // longer changed, so it goes out without clearing.
  expect(sentTotals()).toEqual(['851101 0', '851102 0', '851107 0', '851108 0'])
})

test('a student who has left the assessment holds back no other total', async () => {
  await openTotals('Mathematics')
  await scoreOf('Zoya Ansari').fill('2.5')
  await scoreOf('Vikram Shetty').fill('4')
  // Only 1790101 and 1790107 remain. Vikram had a typed score, so a toast names him; 851102 had no
  // input to lose and drops out without a word.
  await changeAtSchool('scheduleStudents', { scheduleId: '8511', studentIds: ['1790101', '1790107'] })
  await tap('Save')
  await expect.poll(alerts).toEqual(['Studentwise marks updated successfully'])
  await pageReady()
  expect(toasts()).toEqual(['Vikram Shetty no longer takes part in this assessment. The score 4 was not saved.'])
  expect(sentTotals()).toEqual(['851101 0', '851107 0'])
})

// The 4 passes the first check against the maximum loaded earlier. The reply then lowers it to 3,
// renew copies that into the row, and the second check refuses the 4. A 3 equals the maximum and
// is accepted.
test('a typed total is held against the maximum that the school has by now', async () => {
  await openTotals('Mathematics')
  await scoreOf('Zoya Ansari').fill('4')
  const zoya = { firstName: 'Zoya', lastName: 'Ansari', scheduleUserId: '851107', scheduleDetailId: '8511', studentId: '1790107' }
  const reply = JSON.stringify({ studentWise: [{ ...zoya, obtainedScore: '', maxScore: '3.00', questionAttempted: 'false' }] })
  answerInstead('GetFASAForStudent', 'S001', reply)
  await tap('Save')
  await expect.poll(alerts).toEqual(['Zoya Ansari: Score should not be greater than maximum marks'])
  await expect.element(scoreOf('Zoya Ansari')).toHaveAccessibleDescription('/ 3')
  await scoreOf('Zoya Ansari').fill('3')
  await tap('Save')
  await expect.poll(() => requests('<UpdateFASAMarksStudentWise ').join()).toContain('maxScore="3" obtainedScore="3"')
})

// Refused by the check that comes before the present totals are fetched.
test('what is no number is not sent', async () => {
  await openTotals('Mathematics')
  await scoreOf('Zoya Ansari').fill('1.2.3')
  await tap('Save')
  await expect.poll(alerts).toEqual(['Zoya Ansari: Please Enter valid marks.'])
  expect(sentTotals()).toEqual([])
})

// Leaving out an empty total could keep the old score at the school, so the page asks for a new
// one instead. One bad row stops the whole save.
test('an emptied total is refused, and the other input stays', async () => {
  await openTotals('Mathematics')
  await scoreOf('Zoya Ansari').fill('4')
  await tap('Edit the score of Ananya Iyer')
  await scoreOf('Ananya Iyer').fill('')
  await tap('Save')
  await expect.poll(alerts).toEqual([expect.stringMatching(/^Ananya Iyer: A saved score cannot be emptied/)])
  expect(sentTotals()).toEqual([])
  await expect.element(scoreOf('Zoya Ansari')).toHaveValue('4')
})

test('a typed total outlasts a cancelled switch, a refused one, and Exit', async () => {
  await openTotals('Mathematics')
  await scoreOf('Zoya Ansari').fill('4')
  await setSchoolFaults([{ fault: 'marksRefused', scheduleUserId: '851107' }])
  // Cancels only the first switch. The second one is agreed to, and its save is refused by the
  // fault set above.
  spies.confirm.mockResolvedValueOnce(1)
  await tab('Questionwise').click()
  await tab('Questionwise').click()
  await expect.poll(toasts).toEqual(['Server error, please try again later.'])
  await tap('Exit')
  await answerLeaveQuestion('Stay')
  await expect.element(scoreOf('Zoya Ansari')).toHaveValue('4')
  expect(openedPages()).toEqual([])
})

test('a change of section saves first, and offline puts the picker back', async () => {
  await openTotals('Science', '17901')
  await scoreOf('Vikram Shetty').fill('4')
  await pick('Section', 'B')
  await answerLeaveQuestion('Save')
  // Section B has 60 students, so this count shows that the change of section is complete.
  await expect.poll(studentRows).toHaveLength(60)
  expect(sentTotals()).toContain('851408 0')
  goOffline()
  await pick('Section', 'A')
  await expect.poll(toasts).toContain('No network connection please try again later')
  // The picker, the stored section and the rows must all still belong to B.
  expect([pickedEntries(), localStorage.selectedSectionId, studentRows().length]).toEqual([['B'], '17902', 60])
})

test('a discarded total is not sent', async () => {
  await openTotals('Science', '17901')
  await scoreOf('Vikram Shetty').fill('4')
  await pick('Section', 'B')
  await answerLeaveQuestion('Discard')
  // Waiting for the new rows gives a wrongly started save the time to show up in the next check.
  await expect.poll(studentRows).toHaveLength(60)
  expect(sentTotals()).toEqual([])
})
