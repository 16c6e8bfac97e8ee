/*
 * Runs the saving of marks from the typed value to the school's copy, with a school whose faults,
 * held requests and held replies each test arranges. A save stores the values and flags them as
 * waiting, then uploads them. The tests compare four things afterwards: the outcome, the row on
 * the device, the marks that were sent and what the school holds. Many tests begin with marks
 * saved offline, and then let an upload run, a newer save or a report reply cross each other in a
 * fixed order. Observations follow another rule and reach the device's table only once the school
 * accepts them.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { ShownFailure } from '../../base/failure'
import { sql } from '../../base/sql/sql'
import { StringToASCII } from '../../base/text/text'
import { ExecArrOfQrys, selectRecords } from '../../database/access'
import { synchronise } from '../../device/sync/synchronisation'
import { uploadInBackground, uploadSchedules, uploadWhenNetworkReturns } from '../../device/uploader/uploader'
import { StartReviewUploader } from '../../plugin/reviewUploader'
import { setUserLoginDetails } from '../../plugin/storedValues'
import { changeAtSchool, fillTables, heldAtSchool, setSchoolFaults, toasts } from '../../testing/device'
import { holdNext, marksAtSchool, sentMarks, workToMark } from '../../testing/marks'
import { requests, resetDevice, setKeys } from '../../testing/screen'
import { signInTeacher } from '../../testing/teacher'
import { fetchSchedules } from '../reports/fetchSchedules'
import { saveObservationMarks } from './observationMarks'
import { updateRemarks } from './saveMarks'

/**
 * The order matters: flags() reports in it, and in the uploader tests a fault that strikes once
 * hits Rohan, the first to be sent.
 */
const [ROHAN, ARJUN, ZOYA] = ['820202', '820204', '820207']
/**
 * Written out instead of imported from the code under test, so that a changed message fails here.
 */
const NOT_UPDATED = 'Marks/Remarks is not updated, Please try after some time'

beforeEach(async () => {
  await resetDevice()
  // Another screen has chosen another class and subject since the schedule was fetched.
  setKeys({ UserID: 501, ClassSectionId: 17902, subjectId: 1702 })
  await signInTeacher()
  await fillTables(workToMark)
})

// Runs after a failed test too. A timer left faked would keep the timeouts and retries of later
// tests from firing.
afterEach(() => void vi.useRealTimers())

/**
 * Both values are typed by default, so both are flagged as waiting, and the school's remarks are
 * not needed before sending. With the maximum of 20, 20.01 is the smallest step too high.
 */
const typed = (scheduleUserId: string, marks: string, remarks = 'Good') => ({ scheduleUserId, marks, remarks, maximum: 20 })
const save = async (...typing: Parameters<typeof typed>) => (await updateRemarks('assignment', [typed(...typing)]))[0]

/**
 * Leaves a stored 15.00 with the flag '0' for each student, on a line that works again. The
 * recorded calls and the page are wiped at the end, so that sentMarks() and toasts() show only
 * what the test itself causes.
 */
async function saveOffline(...ids: string[]): Promise<void> {
  await setSchoolFaults([{ fault: 'offline' }])
  for (const id of ids) await save(id, '15')
  await setSchoolFaults([])
  vi.clearAllMocks()
  document.body.replaceChildren()
}

const stored = async (id: string) =>
  (
    await selectRecords(sql`
      select MarksSecured, Remarks, ResultStat, status, UploadedStatus from AssignmentReportUserDetails where ScheduleUserID = ${id}`)
  )[0]

/**
 * Gives null for marks that were never saved, '0' for waiting and '1' for accepted, in the order
 * Rohan, Arjun, Zoya, whatever order a test saved them in.
 */
const flags = async () => (await Promise.all([ROHAN, ARJUN, ZOYA].map(stored))).map(row => row?.UploadedStatus)

describe('saving', () => {
  test("sends an assignment under its schedule's class and stores the result", async () => {
    // The quotes, angle brackets and ampersand must survive both the SQL and the XML. The school
    // gets them as typed, while the device keeps its encoded form.
    expect(await save(ROHAN, '17.5', "Rohan's ''best'' <yet> & more")).toBe('accepted')
    expect(await marksAtSchool(ROHAN)).toEqual(['17.50', "Rohan's ''best'' <yet> & more"])
    // Storing alone writes the flag '0', so the '1' shows that the school's answer was written
    // back. The marks are padded to two decimals.
    expect(await stored(ROHAN)).toEqual({
      MarksSecured: '17.50',
      Remarks: StringToASCII("Rohan's ''best'' <yet> & more"),
      ResultStat: 'P',
      status: 1,
      UploadedStatus: '1',
    })
    expect(toasts()).toEqual(["Marks/Remarks updated successfully for Rohan D'Souza"])
  })

  test('sends a lab activity', async () => {
    // A missing leading zero is valid input: '.5' becomes '0.50'.
    expect(await updateRemarks('labActivity', [typed('840104', '.5')])).toEqual(['accepted'])
    expect(await marksAtSchool('840104', 'LabActivityReport')).toEqual(['0.50', 'Good'])
  })

  // The first case fails the input check before anything is stored. The other two pass it, but
  // their update matches no row, and storeEvaluations turns that into the failure.
  test.each([
    ['marks above the maximum', typed(ARJUN, '20.01'), 'Cannot enter more than maximum marks'],
    ['a student without a row', typed('820205', '5'), NOT_UPDATED],
    ['marks for work that was sent back', typed(ZOYA, '5'), NOT_UPDATED],
  ])('rejects %s', async (_, evaluation, message) => {
    // Status 3 is the one that the update's where clause leaves out. It is set in all three cases
    // but decides only Zoya's.
    await ExecArrOfQrys([sql`update AssignmentReportUserDetails set status = 3 where ScheduleUserID = ${ZOYA}`])
    await expect(updateRemarks('assignment', [evaluation])).rejects.toThrow(ShownFailure)
    // No request and three untouched flags show that a rejected save neither stores nor sends
    // anything.
    expect([toasts(), sentMarks(), await flags()]).toEqual([[message], [], [null, null, null]])
  })

  test('keeps a refused student waiting, names him, and sends the others', async () => {
    await setSchoolFaults([{ fault: 'marksRefused', scheduleUserId: ROHAN }])
    // The outcomes follow the order of the evaluations, with Rohan second, whereas flags() puts
    // him first.
    expect(await updateRemarks('assignment', [typed(ARJUN, '9'), typed(ROHAN, '3'), typed(ZOYA, '9')])).toEqual([
      'accepted',
      'refused',
      'accepted',
    ])
    expect(await flags()).toEqual(['0', '1', '1'])
    expect(await stored(ROHAN)).toMatchObject({ MarksSecured: '3.00' })
    // The uploader names the refused student itself, before the summary. The summary carries no
    // name, since three students were saved.
    expect(toasts()).toEqual([`Rohan D'Souza: ${NOT_UPDATED}`, 'Marks/Remarks updated successfully'])
  })

  // A fault of the zip strikes after the request has gone out, so the school may hold the marks
  // already. Without a readable answer they must still count as waiting.
  test.each([
    ['offline', 'EditReMarkss'],
    ['noXml', 'EditReMarkss'],
    ['serverError', 'EditReMarkss'],
    ['offline', 'EditReMarkss.zip'],
    ['brokenZip', 'EditReMarkss.zip'],
  ])('lets the marks wait after the fault %s of %s, until the next upload', async (fault, operation) => {
    // The fault strikes once, so the background upload below meets a school that answers.
    await setSchoolFaults([{ fault, operation, once: true }])
    expect(await save(ARJUN, '12')).toBe('waiting')
    expect(await stored(ARJUN)).toMatchObject({ MarksSecured: '12.00', Remarks: 'Good', status: 1, UploadedStatus: '0' })
    expect(toasts()).toEqual(['Marks/Remarks updated successfully for Arjun Rao. Saved on this device, to be sent later.'])
    await uploadInBackground()
    expect([await marksAtSchool(ARJUN), await flags()]).toEqual([
      ['12.00', 'Good'],
      [null, '1', null],
    ])
  })

  // With marks and remarks both typed, nothing has to be read from the report before sending. The
  // slow case proves it: a report of 9000 ms would outlast the 7000 ms that a save waits, and the
  // outcome would be 'waiting'.
  test.each([
    ['serverError', 'AssignmentReports'],
    ['offline', 'AssignmentReports'],
    ['brokenZip', 'AssignmentReports.zip'],
    ['slow', 'AssignmentReports'],
  ])('sends typed marks and remarks despite the fault %s of %s', async (fault, operation) => {
    await ExecArrOfQrys([sql`insert into ReviewCopyState (ScheduleUserID, SubmittedDate) values (${ARJUN}, '')`])
    await setSchoolFaults([{ fault, operation, milliseconds: 9000 }])
    expect(await save(ARJUN, '12')).toBe('accepted')
    await setSchoolFaults([])
    expect(await marksAtSchool(ARJUN)).toEqual(['12.00', 'Good'])
  })

  test('frees the teacher when a request hangs, and still takes its late answer', async () => {
    // Only the timeout functions are faked. Promises go on as usual, so the request can still
    // reach the point where it is held.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
    const request = holdNext('request', 'EditReMarkss')
    const outcome = save(ARJUN, '12')
    // The timeout is set before the upload starts, so once the request is held there is a timer to
    // advance.
    await request.isHeld
    // Exactly the time after which uploadSavedMarks gives up. Its timer then resolves with no
    // outcomes, and a student without one counts as 'waiting'.
    vi.advanceTimersByTime(7000)
    expect(await outcome).toBe('waiting')
    vi.useRealTimers()
    // Giving up ends only the wait, not the upload, so the answer that comes now still turns the
    // flag to '1'.
    request.release()
    await expect.poll(flags).toEqual([null, '1', null])
  })
})

describe('the uploader', () => {
  // In five cases the fault meets Rohan's marks alone, and the other two must still arrive. With
  // once set to false every marks request is lost, and all three keep waiting.
  test.each([
    ['goes on after a lost request', { fault: 'offline' }, ['0', '1', '1']],
    ['ends a run without a connection', { fault: 'offline', once: false }, ['0', '0', '0']],
    ['goes on after a gateway without a server', { fault: 'serverError', status: 503 }, ['0', '1', '1']],
    ['goes on after a server error for one student', { fault: 'serverError' }, ['0', '1', '1']],
    ['goes on after a firewall has stopped one student', { fault: 'serverError', status: 403 }, ['0', '1', '1']],
    [
      "goes on after a firewall has stopped one student's reply",
      { fault: 'serverError', status: 403, operation: 'EditReMarkss.zip' },
      ['0', '1', '1'],
    ],
  ])('%s', async (_, fault, expected) => {
    await saveOffline(ROHAN, ARJUN, ZOYA)
    // The case is spread last, so it can override the operation and the limit to one strike.
    await setSchoolFaults([{ operation: 'EditReMarkss', once: true, ...fault }])
    await uploadInBackground()
    expect(await flags()).toEqual(expected)
  })

  test('goes on after a gateway that answers 401 to this request alone, and names the students', async () => {
    await saveOffline(ROHAN, ARJUN, ZOYA)
    // Without a limit each student's request gets the 401, but the school's other operations still
    // answer. The outcome must therefore be 'failed' for each, not a sign-out.
    await setSchoolFaults([{ fault: 'serverError', status: 401, operation: 'EditReMarkss' }])
    const failed = { [ROHAN]: 'failed', [ARJUN]: 'failed', [ZOYA]: 'failed' }
    // The three texts hold the schedule ids of assignments, lab activities and tests, in that
    // order, joined by commas where there are several.
    expect(await StartReviewUploader(['8202', '', ''])).toEqual(failed)
    expect(toasts()).toEqual([expect.stringContaining('Server error, please try again later.')])
  })

  test('sends only the schedules asked for', async () => {
    await saveOffline(ARJUN)
    await ExecArrOfQrys([sql`update LabActivityReportUserDetails set MarksSecured = '4.00', UploadedStatus = '0'`])
    // The id 8401 also stands in the place for assignments, where it must match nothing. Arjun's
    // waiting assignment belongs to 8202, so only the lab activity is sent.
    expect(await StartReviewUploader(['8401', '8401', ''])).toEqual({ 840104: 'accepted' })
  })

  // Two requests for one student must not overtake each other, or the school would end with the
  // older 15.00.
  test('sends a value that changed while its older one was on the way after that one', async () => {
    await saveOffline(ARJUN)
    const older = holdNext('request', 'EditReMarkss')
    const run = uploadInBackground()
    await older.isHeld
    const newer = save(ARJUN, '18')
    // Waits until 18.00 is on the device while 15.00 is still held, which makes the overlap
    // certain.
    await expect.poll(() => stored(ARJUN)).toMatchObject({ MarksSecured: '18.00' })
    // Another student is not held up, and gives the newer value every chance to overtake.
    expect(await save(ZOYA, '5')).toBe('accepted')
    older.release()
    await run
    expect(await newer).toBe('accepted')
    // Zoya's marks pass while Arjun's older request is held, and his newer ones go out only after
    // its answer.
    expect(sentMarks()).toEqual([`${ARJUN} 15.00`, `${ZOYA} 5.00`, `${ARJUN} 18.00`])
    expect(await marksAtSchool(ARJUN)).toEqual(['18.00', 'Good'])
  })

  test('does not take the answer to older remarks for the newer ones', async () => {
    // Holding the reply, not the request, means that the school has already taken 'Good' when the
    // remarks change on the device.
    const reply = holdNext('reply', 'EditReMarkss')
    const outcome = save(ARJUN, '15')
    await reply.isHeld
    await ExecArrOfQrys([sql`update AssignmentReportUserDetails set Remarks = 'Newer' where ScheduleUserID = ${ARJUN}`])
    reply.release()
    // The answer belongs to values that the row no longer has, so the flag must stay '0' for the
    // next upload to send 'Newer'.
    expect(await outcome).toBe('waiting')
    expect(await stored(ARJUN)).toMatchObject({ Remarks: 'Newer', UploadedStatus: '0' })
  })

  test('sends no marks that were discarded while the remarks were read from the school', async () => {
    const report = holdNext('reply', 'AssignmentReports')
    // Remarks are left out, so the upload first has to read the school's own from the report. That
    // opens the gap in which the marks are discarded.
    const saved = updateRemarks('assignment', [{ scheduleUserId: ARJUN, marks: '15', maximum: 20 }])
    await report.isHeld
    // Clears the flag as a discard does. The upload must look at it again after the report, since
    // it read the row as waiting before.
    await ExecArrOfQrys([sql`update AssignmentReportUserDetails set UploadedStatus = null where ScheduleUserID = ${ARJUN}`])
    report.release()
    await saved
    expect(sentMarks()).toEqual([])
  })

  test.each([
    ['in the middle of a long run', 11_000],
    ['before the clock was set back', -3_600_000],
  ])("keeps a colleague's remarks that came %s", async (_, passed) => {
    await saveOffline(ROHAN, ARJUN)
    // Only the marks wait now, so the remarks sent along must be those that the school has at that
    // moment.
    await ExecArrOfQrys([sql`update AssignmentReportUserDetails set RemarksWaiting = 0`])
    const reply = holdNext('reply', 'EditReMarkss')
    const run = uploadInBackground()
    // Rohan's reply is held while the colleague writes to Arjun, whose turn comes later in the
    // same run.
    await reply.isHeld
    await changeAtSchool('marks', { scheduleUserId: ARJUN, marks: 3, remarks: 'Neat' })
    // Keeps the real clock before it is replaced; otherwise the mock would call itself without
    // end.
    const now = Date.now.bind(Date)
    // Remarks read earlier in the run now look 11 seconds old, or an hour ahead of the clock. In
    // both cases they have to be read again.
    const clock = vi.spyOn(Date, 'now').mockImplementation(() => now() + passed)
    reply.release()
    await run.finally(() => clock.mockRestore())
    // The waiting 15.00 replaces the colleague's 3, but 'Neat' stays.
    expect(await marksAtSchool(ARJUN)).toEqual(['15.00', 'Neat'])
  })

  // Rubric 741 is still offered and rubric 1 is not. The first is accepted, while the row of the
  // second is removed so that it does not wait for ever.
  test('sends no marks for a student whose rubric levels alone wait, and says that the school no longer offers one', async () => {
    const ofArjun = { scheduleid: '8202', scheduleuserid: ARJUN, UploadedStatus: '0' }
    const levels = [
      { ...ofArjun, RubricId: '1', SelectedGradeId: '11' },
      { ...ofArjun, RubricId: '741', SelectedGradeId: '7411' },
    ]
    await fillTables({ UserGrade: levels })
    // Marks of 0.00 without a waiting flag must not be sent along with the levels.
    await ExecArrOfQrys([sql`update AssignmentReportUserDetails set MarksSecured = '0.00'`])
    await uploadInBackground()
    expect(sentMarks()).toEqual([])
    expect(await selectRecords(sql`select RubricId, UploadedStatus from UserGrade`)).toEqual([{ RubricId: '741', UploadedStatus: '1' }])
    expect(toasts()).toEqual(['A grade for Arjun Rao was not sent, because the school no longer offers it.'])
  })

  test('leaves the level that the school has where it no longer offers the one that waits', async () => {
    await changeAtSchool('level', { scheduleUserId: ARJUN, rubricId: '742', levelId: '7421' })
    const waiting = { scheduleid: '8202', scheduleuserid: ARJUN, UploadedStatus: '0' }
    const levels = [
      { ...waiting, RubricId: '741', SelectedGradeId: '7411' },
      { ...waiting, RubricId: '742', SelectedGradeId: '7429' },
    ]
    await fillTables({ UserGrade: levels })
    await uploadInBackground()
    // The waiting 7429 is dropped and the school's 7421 stays, while 7411 for the other rubric
    // arrives.
    expect(await heldAtSchool()).toMatchObject({ [`${ARJUN}.grades.741`]: '7411', [`${ARJUN}.grades.742`]: '7421' })
  })

  test('sends the marks of all students, also newer ones, while a request for levels hangs', async () => {
    await saveOffline(ARJUN, ZOYA)
    const level = { scheduleid: '8202', RubricId: '741', SelectedGradeId: '7411', UploadedStatus: '0' }
    await fillTables({ UserGrade: [ARJUN, ZOYA].map(scheduleuserid => ({ ...level, scheduleuserid })) })
    // Holds the request that carries levels, so the marks must get through independently of it.
    const levels = holdNext('request', '<Gradings>')
    const run = uploadInBackground()
    await levels.isHeld
    const newer = save(ARJUN, '18')
    // All three are sent before the levels are released, and Arjun's 18.00 follows his 15.00.
    await expect.poll(sentMarks).toEqual([`${ARJUN} 15.00`, `${ZOYA} 15.00`, `${ARJUN} 18.00`])
    levels.release()
    await run
    expect([await newer, await flags()]).toEqual(['accepted', [null, '1', '1']])
  })

  test('stops at a sign-out, keeps the rest, and sends it for nobody but the same teacher', async () => {
    await saveOffline(ROHAN, ARJUN)
    const reply = holdNext('reply', 'EditReMarkss')
    const run = uploadInBackground()
    await reply.isHeld
    // Signs out after Rohan's marks have reached the school but before the device knows. His
    // answer still counts, and Arjun's marks are not sent.
    await setUserLoginDetails('501', false)
    reply.release()
    await run
    // Signed out, a save still stores the marks and leaves them waiting.
    expect(await save(ZOYA, '7')).toBe('waiting')
    await setUserLoginDetails('502', true)
    await uploadInBackground()
    // The other teacher's upload adds nothing: Rohan's marks remain the only ones sent.
    expect([sentMarks(), await flags()]).toEqual([[`${ROHAN} 15.00`], ['1', '0', '0']])
    await setUserLoginDetails('501', true)
    await uploadInBackground()
    expect(await flags()).toEqual(['1', '1', '1'])
  })

  test('starts after a synchronisation', async () => {
    await saveOffline(ARJUN)
    // The upload follows in the background, so the flags are polled.
    synchronise([['DISCLAIMER'], 0])
    await expect.poll(flags).toEqual([null, '1', null])
  })

  test('tries again seconds after a lost request, and each minute on a dead line', async () => {
    vi.useFakeTimers({ toFake: ['setInterval'] })
    // Called after the timers are faked, so that the test can drive its interval.
    uploadWhenNetworkReturns()
    await saveOffline(ROHAN, ARJUN, ZOYA)
    await setSchoolFaults([{ fault: 'offline', operation: 'EditReMarkss', once: true }])
    await uploadInBackground()
    vi.advanceTimersByTime(3000)
    await expect.poll(flags).toEqual(['1', '1', '1'])

    await saveOffline(ARJUN)
    await setSchoolFaults([{ fault: 'offline' }])
    // Five runs without any answer stand for a dead line, on which a minute must be enough for the
    // next try.
    for (const _ of [1, 2, 3, 4, 5]) await uploadInBackground()
    await setSchoolFaults([])
    vi.advanceTimersByTime(60_000)
    await expect.poll(flags).toEqual(['1', '1', '1'])
  })

  // After five runs 3 seconds bring the next try. After twenty, even 30 seconds must not.
  test.each([
    ['seconds after the fifth run in which the school answered, but a request was lost', 5, 3000, '1'],
    ['a minute after the twentieth', 20, 30_000, '0'],
  ])('tries again %s', async (_, runs, wait, expected) => {
    vi.useFakeTimers({ toFake: ['setInterval'] })
    uploadWhenNetworkReturns()
    await saveOffline(ARJUN)
    // The remarks are then read from the school before the marks are sent.
    await ExecArrOfQrys([sql`update AssignmentReportUserDetails set RemarksWaiting = 0 where ScheduleUserID = ${ARJUN}`])
    // The report still answers and only the marks are lost, which tells this case from a dead
    // line.
    await setSchoolFaults([{ fault: 'offline', operation: 'EditReMarkss' }])
    for (let run = 0; run < runs; run++) await uploadInBackground()
    await setSchoolFaults([])
    vi.advanceTimersByTime(wait)
    // Asks for no schedules and so sends nothing itself. Waiting for it gives a run that the timer
    // has started time to end, or a '0' could be read too early.
    await uploadSchedules({ test: [], assignment: [], labActivity: [] })
    expect((await stored(ARJUN))?.UploadedStatus).toBe(expected)
  })
})

describe('a report reply with older values', () => {
  // Names the schedule's own class and subject, because the stored keys point to others.
  const fetchReport = () => fetchSchedules({ classSectionId: '17901', subjectId: '1701100' }, { extent: 'all', kind: 'assignment' })

  test('leaves a waiting mark, which then reaches the school', async () => {
    await saveOffline(ARJUN)
    expect(await fetchReport()).toBe(true)
    expect(await stored(ARJUN)).toMatchObject({ MarksSecured: '15.00', Remarks: 'Good', UploadedStatus: '0' })
    await uploadInBackground()
    expect(await marksAtSchool(ARJUN)).toEqual(['15.00', 'Good'])
  })

  // The held reply was made before the marks arrived, and by its release the flag is already '1'.
  // The flag alone can therefore not protect the row from the older values.
  test.each([
    ['waited', () => saveOffline(ARJUN), uploadInBackground],
    ['had yet to be typed', () => undefined, () => save(ARJUN, '15')],
  ])('that was asked for while a mark %s leaves it once it is accepted', async (_, prepare, upload) => {
    await prepare()
    // Set up after the preparation, so that it catches the report's reply and none from the
    // offline save.
    const reply = holdNext('reply', 'AssignmentReports')
    const fetched = fetchReport()
    await reply.isHeld
    await upload()
    reply.release()
    expect(await fetched).toBe(true)
    expect(await stored(ARJUN)).toMatchObject({ MarksSecured: '15.00', ResultStat: 'P', UploadedStatus: '1' })
  })
})

describe('observations', () => {
  const rows = () => selectRecords(sql`select MarksSecured, Remarks, ResultStat, EvaluatedStatus from OfflineActivityReportUserDetails`)
  const students = ['830103', '830104'].map(scheduleUserId => ({ scheduleUserId, marks: '3', remarks: "It's ''neat''" }))
  const unmarked = { MarksSecured: null, Remarks: null, ResultStat: null, EvaluatedStatus: 1 }

  beforeEach(async () => {
    // Runs after the outer hook and replaces the class and subject set there.
    setKeys({ ClassSectionId: 17901, subjectId: 1701100 })
    await fillTables({ OfflineActivityReportUserDetails: students.map(row => ({ ScheduleUserID: row.scheduleUserId, ...unmarked })) })
  })

  test('stores only what the school accepts', async () => {
    await setSchoolFaults([{ fault: 'marksRefused', scheduleUserId: '830104' }])
    expect(await saveObservationMarks(students)).toEqual(['accepted', 'refused'])
    // Each apostrophe becomes a numeric character reference, whose ampersand is then escaped for
    // the XML. One match for two students with equal remarks shows that they share a request.
    expect(requests('It&amp;#39;s &amp;#39;&amp;#39;neat&amp;#39;&amp;#39;')).toHaveLength(1)
    // The refused student's row stays as it was, unlike an assignment's, which would keep the
    // marks waiting.
    expect(await rows()).toEqual([
      { MarksSecured: '3', Remarks: StringToASCII("It's ''neat''"), ResultStat: 'P', EvaluatedStatus: 0 },
      unmarked,
    ])
  })

  // Observations have no waiting state, so without an answer the save must fail and leave both
  // rows unmarked.
  test('rejects without an answer', async () => {
    await setSchoolFaults([{ fault: 'offline' }])
    await expect(saveObservationMarks(students)).rejects.toThrow(ShownFailure)
    expect(await rows()).toEqual([unmarked, unmarked])
  })
})
