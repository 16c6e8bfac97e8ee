/*
 * Drives the evaluation page in a browser against a school whose data, faults and replies the
 * tests control. A test opens an observation with two students, types a score or chooses levels,
 * and then compares what the cards, the toasts, the requests and the stored row say. The first
 * group covers typed scores, the last one rubrics. Those between them let a report hang or come
 * late. Faults and held replies have to be arranged before the step that they are to hit, and
 * asynchronous results are polled for.
 */
import { beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { levelNotSent } from '../../../base/marks/rubrics'
import { sql } from '../../../base/sql/sql'
import { selectRecords } from '../../../database/access'
import { changeAtSchool, fillTables, goOffline, setSchoolFaults, toasts } from '../../../testing/device'
import { pick } from '../../../testing/listPages'
import { holdNext, loseNext } from '../../../testing/marks'
import { finishPendingCalls } from '../../../testing/pendingCalls'
import {
  alerts,
  answerLeaveQuestion,
  button,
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
import { textsOf } from '../../../testing/testPage'
import { evaluationWith } from './OfflineActivityEvaluation.data'

// Tests count requests and toasts from zero, so nothing may remain from the one before.
beforeEach(resetDevice)

/**
 * The page takes '1' as evaluation by rubrics and anything else as evaluation by score.
 */
const byScore = { OfflineActivityId: '8301', EvaluationType: '0', subjectId: 1701100, planclasid: 1701 }
const byRubrics = { OfflineActivityId: '8302', EvaluationType: '1', subjectId: 1702100, planclasid: 1702 }

/**
 * Puts two students in the tables and opens the page on them. A schedule user is the activity
 * followed by the place, so '8301' and '05' give the '830105' that the tests name at the school.
 * The maximum depends on the identity of `keys`: a copy of `byScore` would get 20.00 instead of
 * 10.00. `Remarks` goes to both students, `firstScore` only to kabir khan.
 */
function openObservation(keys: typeof byScore, firstScore = '', Remarks?: string) {
  const { OfflineActivityId } = keys
  const row = (place: string, UserFullName: string, MarksSecured: string) => ({
    OfflineActivityId,
    UserID: '501',
    StudentID: `17901${place}`,
    ScheduleUserID: OfflineActivityId + place,
    UserFullName,
    MarksSecured,
    Remarks,
    TotMarks: keys === byScore ? '10.00' : '20.00',
  })
  // The page lists kabir khan first although his row comes second, so he is the one selected on
  // arrival. The other name is stored with an entity, and the cards are expected to show a plain
  // apostrophe.
  return open('OfflineActivityEvaluation', {
    keys: { UserID: 501, ClassSectionId: 17901, AssetName: 'Angles', previousPageName: 'Dashboard', ...keys },
    tables: { OfflineActivityReportUserDetails: [row('02', 'Rohan D&#39;Souza', '20.00'), row('05', 'kabir khan', firstScore)] },
  })
}

const cards = () => textsOf('.observation li')
/**
 * Reads the row of kabir khan from the database, past the page, so that a test can tell what was
 * stored from what is merely shown.
 */
const storedRow = async () =>
  (await selectRecords(sql`select MarksSecured, Remarks from OfflineActivityReportUserDetails where StudentID = '1790105'`))[0]
/**
 * Looks inside the group of one rubric, because the same level names occur in several.
 */
const level = (rubric: string, name: string) => page.getByRole('radiogroup', { name: rubric }).getByRole('radio', { name })

async function fillIn(score: string, remarks: string) {
  await field('Score').fill(score)
  await field('Remarks').fill(remarks)
}

describe('by score', () => {
  // A card shows two decimals, while the field has to give back 7.5 and not 7.50. The apostrophe
  // is stored as an entity, the Hindi text unchanged.
  test('saves on the way to the next student, and shows the score as typed on return', async () => {
    await openObservation(byScore)
    expect(cards()[0]).toBe('kabir khan Score --/10.00')
    await fillIn('7.5', "It's neat. शाबाश")
    await tap(/^Rohan D'Souza/)
    await answerLeaveQuestion('Save')
    await expect.element(field('Score')).toHaveValue('20.00')
    expect(await storedRow()).toEqual({ MarksSecured: '7.5', Remarks: 'It&#39;s neat. शाबाश' })
    await tap('kabir khan Score 7.50/10.00')
    await expect.element(field('Score')).toHaveValue('7.5')
  })

  // The count includes the early request. One that succeeds is used for the save, which makes 1.
  // If it meets the single fault, the save asks once more, which makes 2.
  test.each([
    ['once', 1, []],
    ['again if that fails', 2, [{ fault: 'offline', operation: 'AssignmentReports', once: true }]],
  ])('the school is asked for the other values while the teacher answers whether to save, and %s', async (_, count, faults) => {
    // Only the score is typed below, so the save lacks the remarks and needs the report. With both
    // typed, it would not ask at all.
    await openObservation(byScore, '', 'Good')
    await field('Score').fill('5')
    await setSchoolFaults(faults)
    await tap(/^Rohan D'Souza/)
    // Waiting for the request before the question is answered proves that it did not wait for the
    // answer.
    await expect.poll(() => requests('AssignmentReports')).toHaveLength(1)
    await answerLeaveQuestion('Save')
    await expect.poll(toasts).toEqual(['Score/Remarks saved successfully'])
    expect(requests('AssignmentReports')).toHaveLength(count)
  })

  // The early answer belongs to the input it was asked for. Here it is asked for Rohan's 5, which
  // is then discarded. The 6 for kabir khan is a new input, so the save asks again and sends back
  // 'Late'. Reusing the early answer would have given him 'Neat'.
  test('what the school was asked for a student whose input is discarded is not sent for the next', async () => {
    await changeAtSchool('marks', { scheduleUserId: '830102', remarks: 'Neat' })
    await changeAtSchool('marks', { scheduleUserId: '830105', remarks: 'Late' })
    await openObservation(byScore, '', 'Good')
    await tap(/^Rohan D'Souza/)
    await field('Score').fill('5')
    await tap(/^kabir khan/)
    await answerLeaveQuestion('Discard')
    await field('Score').fill('6')
    await tap('Save')
    await expect.poll(storedRow).toEqual({ MarksSecured: '6', Remarks: 'Late' })
  })

  // Remarks equal to the saved ones skip the check, so 251 characters that the teacher never
  // touched cannot block a score.
  test('saves a score beside remarks of the school that are too long', async () => {
    await openObservation(byScore, '', 'x'.repeat(251))
    await field('Score').fill('5')
    await tap('Save')
    await expect.poll(async () => (await storedRow())?.MarksSecured).toBe('5')
  })

  // Problems with the score come before those with the remarks, and alerts are listed before
  // toasts. With 10.5 of 10.00, the message about the maximum is followed by the one for a missing
  // score, so the refused number is no longer there when the save checks it.
  test.each([
    ['', '', ['Enter Score', 'Enter Remarks']],
    ['1.2.3', 'Good', ['Please Enter valid marks.']],
    ['10.5', 'Good', ['Cannot enter more than maximum marks', 'Enter Score']],
  ])('refuses the score "%s" with remarks "%s"', async (score, remarks, messages) => {
    await openObservation(byScore)
    await fillIn(score, remarks)
    await tap('Save')
    await expect.poll(() => [...alerts(), ...toasts()]).toEqual(messages)
    // The check comes before any marks are sent.
    expect(requests('EditReMarkss')).toEqual([])
  })

  // Both rows fail at different points. Without a network the guard gives up before it validates,
  // whereas the refusal comes from the school after the marks were sent.
  test.each([
    ['no network', goOffline, 'No network.. No data saved'],
    [
      'a refusal',
      () => setSchoolFaults([{ fault: 'marksRefused', scheduleUserId: '830105' }]),
      'Marks/Remarks is not updated, Please try after some time',
    ],
  ])('Exit stays with the input after %s, until it is discarded', async (_, goWrong, message) => {
    await openObservation(byScore)
    await fillIn('-1', 'Absent')
    // The fault comes after the page has loaded and the input is complete, so that only the save
    // meets it.
    await goWrong()
    await tap('Exit')
    await answerLeaveQuestion('Save')
    await expect.poll(toasts).toContain(message)
    await pageReady()
    await expect.element(field('Score')).toHaveValue('-1')
    // No page was opened and the row is as it was at the start. Nothing may be stored that the
    // school has not accepted.
    expect([openedPages(), await storedRow()]).toEqual([[], { MarksSecured: '', Remarks: null }])
    await tap('Exit')
    await answerLeaveQuestion('Discard')
    await expectOpened('Dashboard')
  })
})

// Only the remarks are typed, so the save wants the report for the score. When that does not come
// in time, the save goes on with the stored 5.00.
test('a report service that hangs holds up a save for ten seconds', async () => {
  await openObservation(byScore, '5.00')
  await field('Remarks').fill('Neat')
  // The clock is replaced only now, since opening the page and filling the field need real time to
  // pass.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const report = holdNext('reply', 'AssignmentReports')
  await tap('Save')
  // The request must be under way before time is advanced, or its time limit would not be running
  // yet.
  await report.isHeld
  // One millisecond short of the limit nothing may have been sent. The next one completes the
  // 10,000 and lets the save continue.
  vi.advanceTimersByTime(9_999)
  expect(requests('EditReMarkss')).toEqual([])
  vi.advanceTimersByTime(1)
  await expect.poll(toasts).toEqual(['Score/Remarks saved successfully'])
  expect(await storedRow()).toEqual({ MarksSecured: '5.00', Remarks: 'Neat' })
  report.release()
})

describe('a report that was asked for on arrival and comes late', () => {
  // Opens the page while the reply to its background request is held back. The activity must be in
  // the tables and the hold in place before the page opens, because the request goes out as soon
  // as the students are shown. The caller gets the held reply and releases it when the test has
  // done its part.
  async function openBeforeReport(remarks?: string) {
    await fillTables({ OfflineActivity: [{ OfflineActivityId: '8301', UserID: '501', ClassSectionID: '17901', subjectid: '1701100' }] })
    const report = holdNext('reply', 'AssignmentReports')
    await openObservation(byScore, '', remarks)
    await report.isHeld
    return report
  }

  test('says nothing if it fails, since the teacher has not asked for it', async () => {
    await setSchoolFaults([{ fault: 'serverError', operation: 'AssignmentReports' }])
    const report = await openBeforeReport()
    report.release()
    // The absence of a toast proves something only once the failed request has been dealt with.
    await finishPendingCalls()
    expect(toasts()).toEqual([])
  })

  test('leaves a score that the school has accepted meanwhile', async () => {
    const report = await openBeforeReport()
    // With score and remarks both typed, the save asks for no report of its own, so the held one
    // remains the only one.
    await fillIn('7.5', 'Neat')
    await tap('Save')
    await expect.poll(toasts).toEqual(['Score/Remarks saved successfully'])
    report.release()
    // The tables began with two students. A third card shows that the late report has been taken
    // in, and only then do the next checks mean anything.
    await expect.poll(() => cards().length).toBeGreaterThan(2)
    expect(cards()).toContain('kabir khan Score 7.50/10.00')
    expect(await storedRow()).toEqual({ MarksSecured: '7.5', Remarks: 'Neat' })
  })

  // Rohan gets only a score, and his 'Good' remarks must come from the school. His save therefore
  // fetches a second report, newer than the one still held. When the older one arrives last, it
  // must undo neither student's score.
  test('leaves that score also after the next student is saved, for whom a newer report was fetched', async () => {
    const report = await openBeforeReport('Good')
    await fillIn('7.5', 'Neat')
    await tap('Save')
    await expect.poll(toasts).toHaveLength(1)
    await tap(/^Rohan D'Souza/)
    await field('Score').fill('6')
    await tap('Save')
    await expect.poll(toasts).toHaveLength(2)
    expect(requests('AssignmentReports')).toHaveLength(2)
    report.release()
    await finishPendingCalls()
    // The report may bring further students, so only the two saved cards are required.
    expect(cards()).toEqual(expect.arrayContaining(['kabir khan Score 7.50/10.00', "Rohan D'Souza Score 6.00/10.00"]))
  })

  // The report drops kabir khan while his input is unsaved. His form stays open with the 7.5,
  // though no card is left for him, rather than passing to Rohan, who is now first.
  test('gives nobody else what is typed for a student whom it no longer lists', async () => {
    await changeAtSchool('scheduleStudents', { scheduleId: '8301', studentIds: ['1790102'] })
    const report = await openBeforeReport()
    await fillIn('7.5', 'Neat')
    report.release()
    await expect.poll(cards).toEqual([expect.stringContaining("Rohan D'Souza")])
    expect(headings()).toContain('kabir khan')
    await expect.element(field('Score')).toHaveValue('7.5')
  })
})

describe('by rubrics', () => {
  // The second level on a rubric replaces the first, so Level 1 counts nothing. Level 4 gives 2
  // and Level 2 gives 4, hence 6.00. Changing the category in between must not lose the earlier
  // choice.
  test('sends the levels of all categories and their total, and finds them again', async () => {
    await openObservation(byRubrics)
    await level('Protective clothing', 'Level 1 (A+)').click()
    await level('Protective clothing', 'Level 4 (C)').click()
    await pick('Category', 'Teamwork')
    expect(headings()).toContain('No levels to choose from')
    await pick('Category', 'At the bench')
    await level('Clearing up', 'Level 2 (A)').click()
    expect(cards()[0]).toBe('kabir khan Score 6.00/20.00')
    await field('Remarks').fill('Careful')
    await tap('Save')
    await expect.poll(toasts).toEqual(['Rubrics/Remarks saved successfully'])
    expect(requests('<Gradings>')[0]).toContain('<Rubrics id="711" selectedgradeid="4"/><Rubrics id="722" selectedgradeid="2"/>')

    await open('OfflineActivityEvaluation')
    await expect.element(level('Protective clothing', 'Level 4 (C)')).toBeChecked()
    await tap(/^Rohan/)
    // Rohan has his own level on the same rubric, and the choice made for kabir khan must not show
    // up with him.
    await expect.element(level('Protective clothing', 'Level 1 (A+)')).toBeChecked()
  })

  // The table starts with an outdated 18.00 for this level. The page loads the rubrics before it
  // shows students, so the card says 2.00.
  test('a level counts what it counts at the school now', async () => {
    await fillTables({ RubricsLevelData: [{ rubricLevelId: '4', rubricLevel: 'C', rubricMarks: '18.00' }] })
    await openObservation(byRubrics)
    await level('Protective clothing', 'Level 4 (C)').click()
    expect(cards()[0]).toBe('kabir khan Score 2.00/20.00')
  })

  // No level is chosen, so the score is not recalculated and its half mark survives.
  test('saving only remarks keeps the fraction of a score', async () => {
    await changeAtSchool('marks', { scheduleUserId: '830205', marks: 7.5 })
    await openObservation(byRubrics, '7.50')
    await field('Remarks').fill('Careful')
    await tap('Save')
    await expect.poll(storedRow).toEqual({ MarksSecured: '7.50', Remarks: 'Careful' })
  })

  // Exactly one report has been asked for while the reply to the levels is still held, so the save
  // does not ask again afterwards.
  test('the remarks of the school are fetched while the levels are sent', async () => {
    await openObservation(byRubrics, '', 'Careful')
    await level('Protective clothing', 'Level 3 (B)').click()
    const grading = holdNext('reply', '<Gradings>')
    await tap('Save')
    await grading.isHeld
    await expect.poll(() => requests('AssignmentReports')).toHaveLength(1)
    grading.release()
    await expect.poll(toasts).toEqual(['Rubrics/Remarks saved successfully'])
  })

  // The faults begin after the page has loaded. The save then falls back on the stored values:
  // 7.50 and 3 for Level 3 make 10.50.
  test.each([{ fault: 'serverError' }, { fault: 'serverError', status: 401 }, { fault: 'noXml' }])(
    'levels and remarks are saved although the school can send neither report nor rubrics, but %o',
    async fault => {
      await openObservation(byRubrics, '7.50', 'Careful')
      await setSchoolFaults(['AssignmentReports', 'OfflineActivityRubrics'].map(operation => ({ ...fault, operation })))
      await level('Protective clothing', 'Level 3 (B)').click()
      await tap('Save')
      await expect.poll(toasts).toEqual(['Rubrics/Remarks saved successfully'])
      expect(await storedRow()).toEqual({ MarksSecured: '10.50', Remarks: 'Careful' })
    },
  )

  // The stored 10.00 counts Level 4, worth 2, and the teacher moves to Level 1, worth 5: 10 - 2 +
  // 5 = 13. The colleague's later level was never part of that 10.00, so it must not be the one
  // taken off.
  test('without a report, the score of the page moves by the levels chosen there, not by those of a colleague', async () => {
    const chooseElsewhere = (levelId: string) => changeAtSchool('level', { scheduleUserId: '830205', rubricId: '711', levelId })
    await chooseElsewhere('4')
    await openObservation(byRubrics, '10.00', 'Careful')
    await level('Protective clothing', 'Level 1 (A+)').click()
    await chooseElsewhere('5')
    await setSchoolFaults([{ fault: 'serverError', operation: 'AssignmentReports' }])
    await tap('Save')
    await expect.poll(toasts).toEqual(['Rubrics/Remarks saved successfully'])
    expect((await storedRow())?.MarksSecured).toBe('13.00')
  })

  // Saving Rohan reads the tables anew. The 10.00 of kabir khan still counts Level 4, so his next
  // choice has to replace that one: 10 - 2 + 5 = 13.
  test('a save leaves the other students the levels that their scores count, whatever a colleague has chosen since', async () => {
    const chooseElsewhere = (levelId: string) => changeAtSchool('level', { scheduleUserId: '830205', rubricId: '711', levelId })
    await chooseElsewhere('4')
    await openObservation(byRubrics, '10.00', 'Careful')
    await chooseElsewhere('5')
    await tap(/^Rohan D'Souza/)
    await level('Protective clothing', 'Level 3 (B)').click()
    await tap('Save')
    await expect.poll(toasts).toEqual(['Rubrics/Remarks saved successfully'])
    await tap(/^kabir khan/)
    await level('Protective clothing', 'Level 1 (A+)').click()
    expect(cards()[0]).toBe('kabir khan Score 13.00/20.00')
  })

  // Rubric 711 vanishes between choice and save. Its 3 marks are dropped, the 4 of the other
  // rubric are sent, and a toast says that a level was left out.
  test('a level on a rubric that the school has withdrawn holds back no other, and counts nothing', async () => {
    await openObservation(byRubrics, '', 'Careful')
    await level('Protective clothing', 'Level 3 (B)').click()
    await level('Reading the instructions', 'Level 2 (A)').click()
    await changeAtSchool('withdrawnRubric', { scheduleId: '8302', rubricId: '711' })
    await tap('Save')
    await expect.poll(toasts).toEqual([levelNotSent('kabir khan'), 'Rubrics/Remarks saved successfully'])
    expect((await storedRow())?.MarksSecured).toBe('4.00')
  })

  // Levels go out before the score. If they are refused the save ends there, so the school never
  // gets a total without its levels.
  test('refused levels stay on the page, and no score is sent', async () => {
    await openObservation(byRubrics)
    await setSchoolFaults([{ fault: 'marksRefused', scheduleUserId: '830205' }])
    await level('Protective clothing', 'Level 3 (B)').click()
    await field('Remarks').fill('Careful')
    await tap('Save')
    await expect.poll(toasts).toEqual(['Assignment was not graded, Please try again after some time'])
    await expect.element(level('Protective clothing', 'Level 3 (B)')).toBeChecked()
    expect(requests('EditReMarkss')).toEqual([])
  })

  // After a lost request the school still has 10, after a lost reply it already has 13. The second
  // save must end at 13.00 in both cases, and not add the 3 again to make 16.
  test.each(['request', 'reply'] as const)('a level counts once in the total, also if the %s of the first save was lost', async part => {
    await changeAtSchool('marks', { scheduleUserId: '830205', marks: 10, remarks: 'Careful' })
    await openObservation(byRubrics, '10.00', 'Careful')
    await level('Protective clothing', 'Level 3 (B)').click()
    loseNext(part, 'EditReMarkss')
    await tap('Save')
    await expect.poll(toasts).toEqual(['No network connection please try again later'])
    await pageReady()
    expect(cards()[0]).toBe('kabir khan Score 13.00/20.00')
    await tap('Save')
    await expect.poll(toasts).toContain('Rubrics/Remarks saved successfully')
    expect((await storedRow())?.MarksSecured).toBe('13.00')
  })

  test('the pop-up steps through the descriptions', async () => {
    await openObservation(byRubrics)
    await tap('About Protective clothing')
    await expect.element(button('Previous level')).toBeDisabled()
    await tap('Next level')
    await expect.element(page.getByRole('dialog')).toHaveTextContent(/Level 2 \(A\).*Nearly always/)
  })

  // Fractions are cut off per level, so 2.5 counts as 2. Rubric a goes from 5 to 2, b is
  // untouched, and c goes from an unknown level, worth 0, to 1: 10 - 5 + 2 + 1 = 8.
  test('a level counts with its whole marks, and an unknown one with none', () => {
    const marks = new Map(Object.entries({ 1: '5', 4: '2.5', 5: '1' }))
    const saved = { score: '10.00', remarks: '', levels: new Map(Object.entries({ a: '1', b: '4', c: 'unknown' })) }
    expect(evaluationWith(saved, { levels: new Map(Object.entries({ a: '4', c: '5' })) }, marks).score).toBe('8.00')
  })
})
