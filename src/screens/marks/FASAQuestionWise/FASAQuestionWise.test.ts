/*
 * Drives the question-by-question marks page in a browser, from opening a student's paper to what
 * the school has stored afterwards. The helpers open the page for one fixed student, swipe across
 * the question and wait for its heading. Marks are typed, then saved, discarded or refused, and
 * the tests compare the field, toasts, alerts and requests. Some tests use the demo school's own
 * data, others replace a reply before the page asks for it. The page redraws after awaited steps,
 * so many checks poll.
 */
import { beforeEach, expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { textToBase64 } from '../../../base/text/base64'
import { changeAtSchool, setSchoolFaults, toasts } from '../../../testing/device'
import { centreOf, dragFinger } from '../../../testing/finger'
import {
  alerts,
  answerLeaveQuestion,
  doubleTap,
  field,
  headings,
  open,
  openedPages,
  pageReady,
  requests,
  resetDevice,
  setKeys,
  tap,
} from '../../../testing/screen'
import { answerWith } from '../../../testing/stubbedReplies'
import { element } from '../../../testing/testPage'
import '../../../ui/theme/base.css'
import { getFASAAssessmentDetailsQuestionWise } from './FASAQuestionWise.data'

beforeEach(resetDevice)

const marks = field('Marks obtained:')
const openStudent = () =>
  open('FASAQuestionWise', {
    keys: { UserID: 501, evaluateStudentID: 1790107, evaluateScheduleUserId: 851107, evaluateStudentFullName: 'Zoya' },
  })
/**
 * Polls the second heading, because a move awaits the network check, and perhaps an answer, before
 * it redraws.
 */
const expectQuestion = (number: number) => expect.poll(() => headings()[1]).toContain(`Question ${number} of`)

test('a mark saved on the way belongs to the question that was left, and cannot be emptied', async () => {
  await openStudent()
  await marks.fill('1')
  await tap('Next')
  await answerLeaveQuestion('Save')
  await expectQuestion(2)
  // Question 2 starts empty: the save wrote the 1 to the question at the old index before the page
  // moved on.
  await expect.element(marks).toHaveValue('')
  // Opening again fetches the questions anew, so the 1 below comes from the school and not from
  // the page's memory.
  await openStudent()
  await expect.element(marks).toHaveValue('1')
  // The empty text differs from the stored 1, so the move checks it and stops with a toast before
  // any question about leaving.
  await marks.fill('')
  await tap('Next')
  await expect.poll(toasts).toContain('Enter a marks')
  await expectQuestion(1)
})

test('a double tap moves on by one question', async () => {
  await openStudent()
  await doubleTap('.previous-and-next .main')
  // One step back reaches question 1 only if the double tap moved on once; two moves would have
  // left the page at question 2.
  await tap('Previous')
  await expectQuestion(1)
})

test('saving an unchanged mark keeps the correction of a colleague', async () => {
  await openStudent()
  await marks.fill('1')
  await tap('Save')
  await expect.poll(toasts).toEqual(['Questionwise marks updated successfully.'])
  const [question] = await getFASAAssessmentDetailsQuestionWise()
  // Changes the mark behind the page, which goes on showing 1. The second save must send nothing,
  // or that 1 would overwrite the colleague's 0.
  await changeAtSchool('questionMark', { scheduleUserId: '851107', questionId: question?.id, marks: 0 })
  await tap('Save')
  await expect.poll(toasts).toContain('No changes made.')
  expect(await getFASAAssessmentDetailsQuestionWise()).toContainEqual({ ...question, marks: '0' })
})

/**
 * Drags from the question's heading. A negative x moves to the next question, a positive one to
 * the previous.
 */
const swipe = (x: number) => dragFinger(centreOf(element('.paper-question h2')), centreOf(element('.paper-question h2'), { x, y: 0 }))

test('after a swipe from the field, a tap and a digit replace the mark of the new question', async () => {
  const question = { questionText: '', maxScore: '20', attempted: 'True' }
  // The first question has no stored mark and the second has 1, so the field's content changes
  // with the swipe.
  const questionWise = [question, { ...question, obtainedScore: '1' }]
  answerWith('GetFASAAssessmentDetailsQuestionwise', JSON.stringify({ questionWise }))
  await openStudent()
  await marks.click()
  await swipe(-120)
  await expectQuestion(2)
  // The field had the focus before the swipe. This tap must still prepare the stored 1 for
  // replacement, or the digit would give 15 or 51.
  await marks.click()
  await userEvent.keyboard('5')
  await expect.element(marks).toHaveValue('5')
})

test('swipes change the question, and ask about a typed mark', async () => {
  await openStudent()
  await swipe(-120)
  await expectQuestion(2)
  await marks.fill('1')
  await swipe(120)
  // Discarding puts question 2's stored mark back and lets the move go on to question 1, whose
  // field is still empty.
  await answerLeaveQuestion('Discard')
  await expectQuestion(1)
  await expect.element(marks).toHaveValue('')
})

test.each(['Next', 'Exit'])('a refused mark stays on the page at %s', async way => {
  await openStudent()
  // The fault names the same schedule user that openStudent opens, so the school refuses the save
  // made on the way out.
  await setSchoolFaults([{ fault: 'marksRefused', scheduleUserId: '851107' }])
  await marks.fill('1')
  await tap(way)
  await answerLeaveQuestion('Save')
  await expect.poll(toasts).toEqual(['Server error, please try again later.'])
  // Waits for the page to settle, so that the checks below would notice a late move.
  await pageReady()
  await expectQuestion(1)
  await expect.element(marks).toHaveValue('1')
  expect(openedPages()).toEqual([])
})

// One reply is JSON without a status and the other is not JSON at all; both must count as
// accepted.
test.each(['{}', 'Saved'])('the reply %s, which has no status, accepts the mark', async reply => {
  await openStudent()
  answerWith('UpdateFASAMarksQuestionWise', reply)
  await marks.fill('1')
  await tap('Save')
  await expect.poll(toasts).toEqual(['Questionwise marks updated successfully.'])
})

test('a maximum of 2.5 counts as 2 without trapping a stored 2.5; pictures come from the school, without scripts', async () => {
  const questionText = textToBase64("पत्ता <img src='Pictures/leaf.png' onerror='alert(1)'>")
  const question = { questionText, maxScore: '2.5', obtainedScore: '2.5', attempted: 'True' }
  // Two equal questions give the page somewhere to move from the stored 2.5, which is above the
  // whole maximum of 2.
  answerWith('GetFASAAssessmentDetailsQuestionwise', JSON.stringify({ questionWise: [question, question] }))
  await openStudent()
  const picture = document.querySelector('.paper-question img')
  expect([picture?.getAttribute('src'), picture?.hasAttribute('onerror')]).toEqual([`${location.origin}/school/Pictures/leaf.png`, false])
  // The untouched 2.5 is not checked against the maximum, so the move succeeds.
  await tap('Next')
  await expectQuestion(2)
  // 2.25 is below the school's 2.5 but above the 2 that counts here, so typing it brings the alert
  // without a request.
  await marks.fill('2.25')
  await expect.poll(alerts).toEqual(['Score should not be greater than maximum marks'])
  expect(requests('UpdateFASAMarksQuestionWise')).toEqual([])
})

test("the demo school's Science paper has a question out of 2.5", async () => {
  // The data function is called without opening the page, so the keys that openStudent would pass
  // are set by hand.
  setKeys({ evaluateStudentID: 1790102, evaluateScheduleUserId: 851402 })
  expect(await getFASAAssessmentDetailsQuestionWise()).toContainEqual(expect.objectContaining({ maximum: 2, marks: '2.5' }))
})
