/*
 * Drives the Review page in a real browser against a simulated school and checks three places: the
 * screen, the result rows on the device and the result at the school. Each test starts from a
 * reset device with a freshly prepared review, then opens the page, types and taps as a teacher
 * would. Faults such as a lost network are set after the page has opened where the test needs the
 * attempt to load first. Expected totals are mostly computed from a total read beforehand, so they
 * do not depend on the marks in the test data.
 */
import { beforeEach, describe, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ExecArrOfQrys } from '../../../database/access'
import { uploadInBackground } from '../../../device/uploader/uploader'
import { TestDownloadClicked } from '../../../flows/testReview/reviewDownload'
import { isAttemptDownloaded } from '../../../flows/testReview/reviewRows'
import { pageHandlers } from '../../../frame/lifecycle/page'
import { goOffline, setSchoolFaults, toasts } from '../../../testing/device'
import { centreOf, dragFinger } from '../../../testing/finger'
import { holdNext } from '../../../testing/marks'
import { prepareReview, resultAtSchool, resultOnDevice } from '../../../testing/reviews'
import {
  alerts,
  button,
  chooseTab,
  confirmations,
  doubleTap,
  expectOpened,
  field,
  open,
  openedPages,
  requests,
  resetDevice,
  setKeys,
  spies,
  tap,
  tapAndWait,
} from '../../../testing/screen'
import { element } from '../../../testing/testPage'
import '../../../ui/theme/base.css'
import { fetchEssays, sendMarks } from '../EssayTypeEvaluation/EssayTypeEvaluation.data'
import { showNoScUsrTstRevExcMsg, testrevBackClicked } from './reviewNavigation'

const ZOYA = '810807'
/**
 * The toast for input that is stored on the device but has not reached the school.
 */
const WAITS = 'Marks/Remarks for Zoya Ansari are saved on this device, to be sent later.'

// The reset has to come first, as it would otherwise clear what prepareReview sets up.
beforeEach(async () => {
  await resetDevice()
  await prepareReview()
})

const text = (id: string) => document.getElementById(id)?.textContent.trim()
const marksBox = () => field('Marks obtained:')
const countOf = (selector: string) => document.querySelectorAll(selector).length

/**
 * Choosing Evaluate does not refill the box, so this can also be called when that tab is already
 * open.
 */
async function typeMarks(marks: string): Promise<void> {
  await chooseTab('Evaluate')
  await marksBox().fill(marks)
}

/**
 * Leaving Evaluate for this tab stores a changed mark first, so a confirmation for marks can
 * appear here.
 */
async function typeRemarks(remarks: string): Promise<void> {
  await chooseTab('Remarks')
  await field('Student remarks').fill(remarks)
}

test.each([
  ['Rohan, who is always right', { ScheduleUserId: 810802, StudentIDForRev: 1790102 }],
  ['Zoya, who is often wrong', {}],
])('the verdicts of %s agree with the marks of every question', async (_, keys) => {
  await open('Review', { keys })
  expect(Number(text('MarksObtained'))).toBe((await resultAtSchool(store.get('ScheduleUserId'))).total)
  // Without a match this becomes NaN, which fails the next check instead of skipping the loop
  // unnoticed.
  const count = Number(/of (\d+)/.exec(document.querySelector('#one h3')?.textContent ?? '')?.[1])
  expect(count).toBeGreaterThanOrEqual(13)
  let maximum = 0
  for (let number = 1; number <= count; number++) {
    expect(text('questionNum')).toBe(String(number))
    maximum += Number(text('QuestionMaxMarks'))
    // Questions with a written answer have no verdict signs. For the others, a sign for Wrong must
    // be missing exactly when the full marks were obtained.
    if (!countOf('.student-answer')) {
      expect(countOf('.verdict-sign.judged'), `question ${number}`).toBeGreaterThan(0)
      expect(countOf('[aria-label=Wrong]') === 0, `question ${number}`).toBe(text('QuestionObtainedMarks') === text('QuestionMaxMarks'))
    }
    // After the last question this click changes nothing, because navigateToQuestion ignores an
    // index without a question.
    document.getElementById('nextButton')?.click()
  }
  expect(maximum.toFixed(2)).toBe(text('MaxMarks'))
  expect(top).not.toHaveProperty('wasAttacked')
})

test('shows an answer whole, and lets nothing in it steer the page', async () => {
  await open('Review')
  await chooseTab('Evaluate')
  const answer = document.querySelector('#two .student-answer')
  // The signs < and > must come out as text. Read as markup, the part from "<b" to the next ">"
  // would vanish from the answer.
  expect(answer?.textContent).toContain("Since a<b and c>0, ac<bc and f''(x)<0.")
  await page.getByText('See above.').last().click()
  expect(store.get('ScheduleUserId')).toBe(ZOYA)
  // The answer must bring no inputs or labels of its own into the page, nor anything labelled like
  // the marks box.
  expect(countOf('[aria-label^="Marks obtained"], .student-answer :is(input, label)')).toBe(0)
})

describe('saving', () => {
  test('sends marks, also for an unanswered essay, and remarks as typed', async () => {
    const before = (await resultAtSchool(ZOYA)).total
    await open('Review')
    await typeMarks('1.5')
    // Four steps lead from the first essay to the fifth, the unanswered one. The first step stores
    // the 1.5; the others find an unchanged box.
    for (const _ of [2, 3, 4, 5]) await tapAndWait('Next question')
    expect(countOf('.unanswered')).toBe(1)
    await expect.element(marksBox()).toHaveValue('0.00')
    await marksBox().fill('5')
    // Quotes, angle brackets, an ampersand and Devanagari letters have to survive the stored form,
    // the way to the school and the way back.
    const remarks = `It's <good> & "अच्छा": f''(x).`
    await typeRemarks(remarks)
    await tapAndWait('Save')

    // 1.5 for the first essay and 5 for the fifth make 6.5, as both counted 0 before.
    const total = before + 6.5
    // The first question comes at the step away from the first essay, the second at the change to
    // the Remarks tab, and the last at Save, when only the remarks are still unsaved.
    expect(confirmations()).toEqual([
      'Do you wish to save marks?',
      'Do you wish to save marks?',
      'Do you wish to save the remarks you entered?',
    ])
    expect(toasts()).toEqual(['Marks/Remarks updated successfully for Zoya Ansari'])
    expect(text('MarksObtained')).toBe(total.toFixed(2))
    expect(await resultAtSchool(ZOYA)).toEqual({ total, remarks })
    expect(await resultOnDevice(ZOYA)).toMatchObject({
      MarksSecured: String(total),
      ResultStat: 'P',
      UploadedStatus: '1',
      RemarksWaiting: 0,
    })
    // Opening again builds a new AttemptReview, so the remarks shown now come from storage and not
    // from the earlier input.
    await open('Review')
    await chooseTab('Remarks')
    await expect.element(field('Student remarks')).toHaveValue(remarks)
  })

  test('a lone point counts as 0', async () => {
    await open('Review', { keys: { ScheduleUserId: 810802, StudentIDForRev: 1790102 } })
    const before = Number(text('MarksObtained'))
    await typeMarks('.')
    await tapAndWait('Save')
    // The essay had 2 marks. A point has no digit, so storeMarks stores "0" and the total falls by
    // 2.
    expect((await resultAtSchool('810802')).total).toBe(before - 2)
  })

  test('"No" stores nothing, shows no success, and asks again', async () => {
    await open('Review')
    await typeMarks('2')
    // From here on each confirmation is answered with "No".
    spies.confirm.mockResolvedValue(1)
    await tapAndWait('Save')
    await tapAndWait('Exit')
    await expectOpened('ManageTestScheduleUser')
    // Save leaves the declined mark in the box, so Exit finds it changed and asks a second time.
    expect(confirmations()).toHaveLength(2)
    expect(toasts()).toEqual([])
    // Storing a mark would have set UploadedStatus, so null shows that nothing was written.
    expect(await resultOnDevice(ZOYA)).toMatchObject({ UploadedStatus: null })
  })

  test('without a network Exit keeps the input, and a new package leaves it alone', async () => {
    await open('Review')
    // Set after opening, because an attempt that is not downloaded has to be fetched from the
    // school.
    await setSchoolFaults([{ fault: 'offline' }])
    await typeMarks('2')
    await tapAndWait('Exit')
    await expectOpened('ManageTestScheduleUser')
    expect(toasts()).toEqual([WAITS])

    await setSchoolFaults([])
    await open('Review')
    await chooseTab('Evaluate')
    // The two decimals show that the mark was read back from storage: showEssay formats it, while
    // the typed text was "2". The package fetched at this opening has not overwritten it.
    await expect.element(marksBox()).toHaveValue('2.00')
    await uploadInBackground()
    expect((await resultAtSchool(ZOYA)).total).toBe(Number(text('MarksObtained')))
  })

  test('a refusal is no success', async () => {
    await open('Review')
    // The school can be reached but rejects the input, so the remarks must stay on the device and
    // be announced as waiting.
    await setSchoolFaults([{ fault: 'marksRefused', scheduleUserId: ZOYA }])
    await typeRemarks('Good')
    await tapAndWait('Save')
    expect(toasts()).toEqual(expect.arrayContaining(['Error in updating the remarks', WAITS]))
    expect(toasts().join()).not.toContain('successfully')
  })

  test('input that cannot be stored stays on the screen', async () => {
    await open('Review')
    await typeMarks('2')
    // Without a result row writeAndFlag has nothing to flag and rejects, which must also stop Exit
    // from leaving the page.
    await ExecArrOfQrys([sql`delete from TestReportUserDetails where true`])
    await tapAndWait('Exit')
    expect(toasts()).toEqual(['Marks/Remarks is not updated, Please try after some time'])
    expect(openedPages()).toEqual([])
    // Still the typed "2" and not "2.00", so the box was not refilled.
    await expect.element(marksBox()).toHaveValue('2')
  })
})

describe('typed marks', () => {
  test('above the maximum stop every step', async () => {
    await open('Review')
    // Just above the maximum: a mark of 2 is accepted for this question in other tests.
    await typeMarks('2.01')
    for (const name of ['Next question', 'Previous student', 'Save', 'Exit']) await tapAndWait(name)
    await chooseTab('Review')
    // Four buttons and the change of tab make five alerts. The check comes before any step runs,
    // so no confirmation is asked and no page opens.
    expect(alerts()).toEqual(Array(5).fill('Cannot enter more than maximum marks'))
    expect([text('questionNum'), openedPages(), confirmations()]).toEqual(['1', [], []])
  })

  test('are saved beside remarks of the school that are too long', async () => {
    // Seven characters repeated 50 times make 350, well above the limit of 250. Remarks are
    // checked only once they are changed, so these must not block the mark.
    await ExecArrOfQrys([sql`update TestReportUserDetails set Remarks = ${'Good.\r\n'.repeat(50)} where ScheduleUserID = ${ZOYA}`])
    await open('Review')
    const before = (await resultAtSchool(ZOYA)).total
    await typeMarks('2')
    await tapAndWait('Save')
    expect([alerts(), (await resultAtSchool(ZOYA)).total]).toEqual([[], before + 2])
  })

  test('survive a second tap on the tab and remarks that are too long', async () => {
    await open('Review')
    await typeRemarks('x'.repeat(251))
    await typeMarks('2')
    // The second tap must leave the typed mark alone, which is why chooseTab does not call
    // showEssay for this tab.
    await chooseTab('Evaluate')
    await tapAndWait('Save')
    expect(alerts()).toEqual(['Remarks should be less than 250 characters'])
    // No tab is chosen here, since the failed Save has already switched to Remarks. 250 characters
    // are accepted where 251 were not.
    await field('Student remarks').fill('x'.repeat(250))
    const before = (await resultAtSchool(ZOYA)).total
    await tapAndWait('Save')
    expect(await resultAtSchool(ZOYA)).toEqual({ total: before + 2, remarks: 'x'.repeat(250) })
  })

  test('make the back arrow ask', async () => {
    const before = (await resultAtSchool(ZOYA)).total
    await open('Review', { keys: { AssetSubTypeName: 'RevisionTest' } })
    // For this kind of test the page gets no list of students, so there is no step between them.
    expect(button('Next student').query()).toBeNull()
    await typeMarks('1')
    await tap('Back')
    await page.getByRole('dialog').getByRole('button', { name: 'Save' }).click()
    await expectOpened('PractiseTestAttemptsDetailPage')
    // The dialog of the back arrow has already asked, so the save must not ask again.
    expect(confirmations()).toEqual([])
    expect((await resultAtSchool(ZOYA)).total).toBe(before + 1)
  })
})

test('after a swipe from the field, a tap and a digit replace the mark of the new question', async () => {
  await open('Review')
  await chooseTab('Evaluate')
  await marksBox().click()
  // A drag of 120 pixels to the left moves on to the next question while the marks box still has
  // the focus.
  await dragFinger(centreOf(element('#two h3')), centreOf(element('#two h3'), { x: -120, y: 0 }))
  await expect.poll(() => text('questionNum')).toBe('2')
  await marksBox().click()
  await userEvent.keyboard('2')
  // The digit must replace the stored mark of the new question, not be added to its text.
  await expect.element(marksBox()).toHaveValue('2')
})

test('a double tap moves on by one question', async () => {
  await open('Review')
  await doubleTap('#nextButton')
  expect(text('questionNum')).toBe('2')
})

describe('the step to another student', () => {
  test('saves first, and shows nothing of the student before', async () => {
    await open('Review')
    await typeRemarks('Finish in time.')
    await tapAndWait('Next student')
    await expect.poll(() => text('StudentName')).toBe('Student name: प्रिया शर्मा')
    expect(store.get('ScheduleUserId')).toBe('810803')
    expect(text('questionNum')).toBe('1')
    // The student reached is the last in the list, so there is no further step.
    await expect.element(button('Next student')).toHaveAttribute('aria-disabled', 'true')
    await chooseTab('Remarks')
    await expect.element(field('Student remarks')).toHaveValue('')
    expect((await resultAtSchool(ZOYA)).remarks).toBe('Finish in time.')
  })

  test('without a network keeps the marks, and shows the next one once it is asked for again', async () => {
    await open('Review')
    await typeMarks('2')
    await setSchoolFaults([{ fault: 'offline' }])
    await tapAndWait('Next student')
    await expect.poll(() => countOf('#noNetwork')).toBe(1)
    // The mark was stored before the next attempt was requested, so the failed request does not
    // lose it.
    expect(await resultOnDevice(ZOYA)).toMatchObject({ UploadedStatus: '0' })
    await setSchoolFaults([])
    // The keys already name the next student at this point, so the retry loads that attempt and
    // not the former one.
    await tapAndWait('Try again')
    await expect.poll(() => text('StudentName')).toContain('प्रिया')
    // No dialog appears, because the new attempt has no unsaved input.
    await tap('Back')
    await expectOpened('ManageTestScheduleUser')
  })

  test.each([
    ['the back key', () => pageHandlers().onBackKey?.()],
    ['"Exit"', () => tap('Exit')],
  ])('can be left by %s while the request hangs, and saves nothing for the student who has not come', async (_, leave) => {
    await open('Review')
    await typeRemarks('Good')
    await setSchoolFaults([{ fault: 'marksRefused', scheduleUserId: ZOYA }])
    // Holds the request for the next attempt open, so that the page is left while no review is
    // loaded.
    const request = holdNext('request', 'TestReviews')
    await tap('Next student')
    await request.isHeld
    await leave()
    await expectOpened('ManageTestScheduleUser')
    request.release()
    // The refused remarks belong to the student before, and the toast must name that student even
    // though the keys have moved on.
    expect(toasts()).toContain(WAITS)
    expect(toasts().join()).not.toContain('प्रिया')
  })

  test('needs no network for a downloaded test', async () => {
    await TestDownloadClicked('8108')
    await setSchoolFaults([{ fault: 'offline' }])
    await open('Review')
    await tapAndWait('Next student')
    await expect.poll(() => text('StudentName')).toContain('प्रिया')
    await chooseTab('Evaluate')
    expect(document.querySelector('.student-answer')?.textContent).toMatch(/[ऀ-ॿ]/)
    // The single request is that of the download; neither opening nor the step to the next student
    // made another.
    expect(requests('TestReviews')).toHaveLength(1)
  })
})

test('a download from before the test was marked elsewhere is replaced, and the other students keep theirs', async () => {
  await TestDownloadClicked('8108')
  const before = (await resultOnDevice(ZOYA))?.MarksSecured
  setKeys({ StudentID: 1790107 })
  // Takes the second essay, so that the mark given elsewhere and the one typed below belong to
  // different questions.
  const [, essay] = await fetchEssays()
  await sendMarks([{ questionId: essay?.id ?? '', marks: '2' }])
  await prepareReview()

  const connection = goOffline()
  await open('Review')
  await expect.element(page.getByText('This copy is out of date')).toBeVisible()
  // Offline the old copy cannot be replaced, so it is shown with its old total and a notice.
  expect(Number(text('MarksObtained'))).toBe(Number(before))

  const listed = (await resultOnDevice(ZOYA))?.MarksSecured
  await typeMarks('1')
  connection.mockReturnValue(true)
  await tapAndWait('Save')
  // The listed total must stay as it was, and not be replaced by a sum taken from the outdated
  // copy.
  expect(await resultOnDevice(ZOYA)).toMatchObject({ UploadedStatus: '1', MarksSecured: listed })
  await open('Review')
  expect(page.getByText('This copy is out of date').query()).toBeNull()
  // 2 marks given elsewhere and 1 given here, so the new copy contains both.
  expect(Number(text('MarksObtained'))).toBe(Number(before) + 3)
  expect([await isAttemptDownloaded(ZOYA), await isAttemptDownloaded('810803')]).toEqual([true, true])
})

test('a downloaded mark that is taken back elsewhere is taken back here, though the total is that of the download again', async () => {
  await TestDownloadClicked('8108')
  await open('Review')
  const before = text('MarksObtained')
  await typeMarks('2')
  await tapAndWait('Save')
  setKeys({ StudentID: 1790107 })
  const [essay] = await fetchEssays()
  // Typing 2 and taking it back to 0 gives the total of the first download again. A comparison
  // with that total alone would miss the change and keep the 2.
  await sendMarks([{ questionId: essay?.id ?? '', marks: '0' }])
  await prepareReview()
  await open('Review')
  expect(text('MarksObtained')).toBe(before)
})

test('the notice for a student without an attempt replaces the tabs, and the way back stays open', async () => {
  await open('Review')
  // Of the two elements, lists those that are visible, so each check also proves that the other
  // one is hidden.
  const shown = () => ['reviewTab', 'noScheduleUserData'].filter(id => document.getElementById(id)?.checkVisibility())
  showNoScUsrTstRevExcMsg(true)
  expect(shown()).toEqual(['noScheduleUserData'])
  showNoScUsrTstRevExcMsg(false)
  expect(shown()).toEqual(['reviewTab'])
  await testrevBackClicked()
  await expectOpened('ManageTestScheduleUser')
})
