/*
 * Checks the cards of a subject's activities, what a tap on them does, how a completed practice
 * test is copied for a new attempt, and the count of a lesson plan. Most tests change a few fields
 * of one default activity and build its row with a mocked host; the tap then shows in the host's
 * calls, the messages and the tables. The practice tests also use the test school's replies and
 * stored attempts. The device is reset before each test, since taps write to the store and the
 * database.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { selectRecords } from '../../../database/access'
import { fillTables, goOffline, setSchoolFaults, toasts } from '../../../testing/device'
import { alerts, requests, resetDevice } from '../../../testing/screen'
import { getActivitiesCount } from './activitiesCount'
import { activityRow } from './activityRows'
import { loadOverDueActivity } from './activityTaps'
import { ACTIVITY_COMPLETED, ACTIVITY_IN_PROGRESS, type ListedActivity } from './listedActivity'
import { insertPracticeDetails } from './practiceCopy'

type Changes = Partial<ListedActivity>

/**
 * The default is a submitted revision test that is downloaded and has 2 of 10 submissions used, so
 * a case lists only what differs from that.
 */
const activity = (changes: Changes): ListedActivity => ({
  state: 'submitted',
  type: 'Test',
  name: 'Fractions',
  assetId: '7',
  scheduleId: '3',
  scheduleUserId: '40',
  startDate: '2015/01/07 15:05:00',
  endDate: '2015/01/09 10:00:00',
  downloadState: 1,
  assetSubTypeName: 'RevisionTest',
  noOfSubmitted: 2,
  noOfSubmission: 10,
  ...changes,
})

const host = { testClick: vi.fn(), activityClick: vi.fn(), assignmentClick: vi.fn(), openSubmittedAssignment: vi.fn(), updateRows: vi.fn() }
const row = (changes: Changes) => activityRow(activity(changes), host)
/**
 * Awaits the handler, so that its calls, messages and stored rows are there when the test looks.
 */
const tapRow = async (changes: Changes) => row(changes).open?.()
/**
 * Objects such as the activity are left out of the text. A call with nothing else therefore reads
 * as its name and a space, as in 'openSubmittedAssignment '.
 */
const hostCalls = () =>
  Object.entries(host).flatMap(([name, { mock }]) =>
    mock.calls.map(values => `${name} ${values.filter(value => typeof value !== 'object').join()}`),
  )

beforeEach(async () => {
  await resetDevice()
  store.set('UserID', '501')
})

describe('a row', () => {
  // The columns are the state, its rank in sorting, the label of a test, the label of an
  // assignment and the download state shown. The activity has download state 0, yet a submitted
  // row shows none and one waiting for upload shows its fixed 6.
  test.each([
    ['rejected', 1, 'Rejected', 'Rejected', 0],
    ['overdue', 2, 'OverDue', 'Not Submitted', 0],
    ['inProgress', 3, 'InProgress', 'Not submitted', 0],
    ['yetToStart', 4, 'Yet To View', 'Yet To View', 0],
    ['submitted', 5, 'Submitted', 'Completed', undefined],
    ['yetToUpload', 5, 'SUMBITTED', 'SUMBITTED', 6],
  ] as const)('that is %s', (state, rank, ofTest, ofAssignment, shownDownload) => {
    const { sortType, status, download } = row({ state, downloadState: 0 })
    expect([sortType, status?.label, download?.state]).toEqual([rank, ofTest, shownDownload])
    expect(row({ state, type: 'Assignment' }).status?.label).toBe(ofAssignment)
  })

  const due = 'Due Date: 09 January 2015,10:00 AM'
  const extended = 'Due Date: 12 January 2015,10:00 AM'
  const extendedDate = '2015/01/12 10:00:00'
  const marked = { submittedDate: '2015/01/08 09:00:00', obtainedMarks: 7.5, totalMarks: 10, termAssessmentId: '4', weightage: 20 }

  // An overdue row ignores the extended date, while a rejected one shows it. 'null' and a blank
  // count as no extension. The weighted score is 20 * 7.5 / 10 = 15.00, and it is left out for a
  // total of 0.
  test.each<[Changes, string[]]>([
    [{ state: 'yetToStart', ...marked }, [due, 'Weightage : 20%']],
    [{ state: 'overdue', extendedDate, termAssessmentId: '0' }, [due]],
    [{ state: 'rejected', extendedDate, termAssessmentId: 0 }, [extended]],
    [{ state: 'yetToUpload', extendedDate: 'null', ...marked }, [due, 'Submitted Date: 08/01/2015']],
    [{ extendedDate, ...marked }, [extended, 'Submitted Date: 08/01/2015', '7.50 / 10.00', 'Weighted Score : 15.00']],
    [{ ...marked, extendedDate: ' ', totalMarks: 0 }, [due, 'Submitted Date: 08/01/2015', '7.50 / 0.00']],
    [{ type: 'Assignment', ...marked }, [due, 'Weighted Score : 15.00']],
  ])('has the lines of %j', (changes, lines) => {
    expect(row(changes).details).toEqual(['Start Date: 07 January 2015,03:05 PM', ...lines])
  })

  // Work handed in exactly at the end date is not late; one second more is. Lateness is measured
  // against `endDate` even if there is an extension, and a submitted assignment has no icon.
  test.each<[Changes, string | undefined]>([
    [{ type: 'LabActivity', submittedDate: '2015/01/09 10:00:00' }, 'images/LabActivities.png'],
    [{ extendedDate, submittedDate: '2015/01/09 10:00:01' }, 'images/LateSubmission.png'],
    [{ type: 'Assignment', submittedDate: '2015/01/09 10:00:01' }, undefined],
    [{ type: 'Something else' }, 'images/Tests.png'],
  ])('has the icon of %j', (changes, icon) => {
    expect(row(changes).icon).toBe(icon)
  })
})

describe('a tap', () => {
  // The dates lie far ahead, so the activity has not started whenever the test runs. The default
  // dates of 2015 serve as the opposite case.
  const future = { state: 'yetToStart', startDate: '2099/01/01 08:00:00', endDate: '2099/01/02 08:00:00' } as const
  const tooLate = 'Assignment cannot be submitted after end date reached'

  // Each case lists the host's calls, then the messages. The last value of a click is the download
  // state: a failed upload is opened with 4, and an assignment with download state 2 is passed on
  // as 0 and also updates its row.
  test.each<[Changes, string[], string[]]>([
    [{ state: 'rejected', type: 'LabActivity' }, ['activityClick 7,40,Fractions,1'], []],
    [{ ...future, downloadState: 0 }, ['testClick 7,40,Fractions,0'], []],
    [future, [], ['This activity is YET TO VIEW']],
    [{ state: 'yetToStart' }, ['testClick 7,40,Fractions,1'], []],
    [{ state: 'overdue', type: 'Assignment' }, ['assignmentClick 7,40,3,Fractions,1'], [tooLate]],
    [{ state: 'overdue', type: 'Assignment', downloadState: 0 }, ['assignmentClick 7,40,3,Fractions,0'], []],
    [{ state: 'yetToUpload' }, ['testClick 7,40,Fractions,4'], []],
    [{ state: 'yetToUpload', type: 'LabActivity' }, [], []],
    [{ type: 'Assignment' }, ['openSubmittedAssignment '], []],
    [{ type: 'Assignment', downloadState: 2 }, ['assignmentClick 7,40,3,Fractions,0', 'updateRows 40'], []],
    [{ noOfSubmitted: 10 }, [], ['No. of submissions over']],
    [{ noOfSubmitted: 10, assetSubTypeName: 'StandardTest' }, [], []],
  ])('on %j', async (changes, calls, messages) => {
    await tapRow(changes)
    expect(hostCalls()).toEqual(calls)
    // Alerts come first and toasts after them, regardless of the order in which they appeared.
    expect([...alerts(), ...toasts()]).toEqual(messages)
  })

  // The tap must fail before the host hears of it, so the list of calls has to stay empty.
  test.each(['submitted', 'yetToUpload'] as const)('on a row that is %s needs a network', async state => {
    goOffline()
    await expect(tapRow({ state })).rejects.toThrow('No network connection please try again later')
    expect(hostCalls()).toEqual([])
  })
})

describe('a completed practice test', () => {
  // The apostrophe is stored as an entity, and the copy must carry it over unchanged.
  const attempt = {
    TestName: 'Let&#39;s count',
    UserID: 501,
    scheduledetailid: 55,
    Downloaded: 1,
    SpentTime: '00:09:00',
    noOfSubmission: 10,
    totmarks: '8',
  }
  // Both questions belong to attempt 40. `storeAttempt` adds a third for schedule 41, which must
  // not be copied.
  const questions = [1, 2].map(QId => ({ QId, ScheduleID: 40 }))
  // The marks cover a number, a text that is no number and an empty value. In the copy only the
  // first changes, from '0.5' to '0.50'.
  const choices = ['0.5', '1//2', ''].map(QuestionMarks => ({ QuestionMarks, ScheduleID: 40 }))
  const storeAttempt = (QuestionChoices = choices) =>
    fillTables({
      Tests_metadata: [{ ...attempt, ScheduledUserId: 40, status: ACTIVITY_COMPLETED }],
      Questions: [...questions, { QId: 3, ScheduleID: 41 }],
      QuestionChoices,
    })
  const attempts = () => selectRecords(sql`select * from Tests_metadata order by Id`)

  test('is copied for a new attempt, which the next tap opens again', async () => {
    await storeAttempt()
    await tapRow({})
    // The tap leaves the id of the new attempt in the store; the checks below use it to find the
    // copied rows.
    const id = store.get('scheduleUserId')
    expect(requests('<onFlyTestSchedule testAssetId="7" scheduleDetailId="55" userId="501">')).toHaveLength(1)
    // The original stays completed. The copy starts in progress, with its time and
    // `StudentTestAttempt` back at zero.
    expect(await attempts()).toMatchObject([
      { ...attempt, ScheduledUserId: 40, status: ACTIVITY_COMPLETED },
      { ...attempt, ScheduledUserId: Number(id), status: ACTIVITY_IN_PROGRESS, SpentTime: '00:00:00', StudentTestAttempt: 0 },
    ])
    expect(await selectRecords(sql`select QId from Questions where ScheduleID = ${id}`)).toEqual([{ QId: 1 }, { QId: 2 }])
    const copied = await selectRecords(sql`select QuestionMarks from QuestionChoices where ScheduleID = ${id}`)
    expect(copied.map(choice => choice.QuestionMarks)).toEqual(['0.50', '1//2', ''])
    // The row is found by its old id 40 and then points to the copy.
    expect(host.updateRows).toHaveBeenCalledWith('40', { scheduleUserId: id, downloadState: 1 })

    // The row now has the id of the copy, which is still in progress. It is opened directly, so
    // the number of requests stays at one.
    await tapRow({ scheduleUserId: id })
    expect(host.testClick.mock.calls).toEqual(Array(2).fill(['7', id, 'Fractions', 1]))
    expect(requests('onFlyTestSchedule')).toHaveLength(1)
  })

  test('without stored choices is opened as not downloaded', async () => {
    await storeAttempt([])
    await tapRow({})
    // The missing choices show both in the last value of the click and in the `Downloaded` of the
    // new row, while the original keeps its 1.
    expect(host.testClick).toHaveBeenCalledWith('7', store.get('scheduleUserId'), 'Fractions', 0)
    expect(await attempts()).toMatchObject([{ Downloaded: 1 }, { Downloaded: 0 }])
  })

  test('is not copied once the school has no submissions left', async () => {
    await storeAttempt()
    // Each tap starts from attempt 40 again and asks for another copy. Two succeed, which makes
    // three attempts with the original. The row itself says 2 of 10, so the refusal does not come
    // from its own numbers.
    for (let taps = 0; taps < 3; taps++) await tapRow({})
    expect(toasts()).toEqual(['No. of submissions over'])
    expect(await attempts()).toHaveLength(3)
    expect(host.testClick).toHaveBeenCalledTimes(2)
  })

  test('opens as it is when the request fails', async () => {
    await storeAttempt()
    await setSchoolFaults([{ fault: 'serverError' }])
    await tapRow({})
    // The failed request leads to the original attempt 40 being opened, without a copy in the
    // table.
    expect(hostCalls()).toEqual(['testClick 7,40,Fractions,1'])
    expect(await attempts()).toHaveLength(1)
  })

  test('in a "Submitted" row with more submissions than allowed opens as it is', async () => {
    await storeAttempt()
    // Called directly, because `activityRow` passes 'compleated' for a submitted row and never
    // 'Submitted'.
    await loadOverDueActivity(activity({ noOfSubmitted: 11 }), 'Submitted', host)
    expect([...hostCalls(), ...toasts()]).toEqual(['testClick 7,40,Fractions,1'])
  })

  test('leaves no part of a copy that fails', async () => {
    await storeAttempt()
    // The trigger aborts each insert into `QuestionChoices`, so the copy breaks off at the
    // choices. That no second attempt remains shows that the inserts stand or fall together.
    await selectRecords(sql`create trigger refuse before insert on QuestionChoices begin select raise(abort, 'full'); end`)
    await expect(insertPracticeDetails('40', 90)).rejects.toThrow()
    // Dropped so that it cannot refuse later inserts.
    await selectRecords(sql`drop trigger refuse`)
    expect(await attempts()).toHaveLength(1)
  })
})

test('the count of a lesson plan covers all five kinds, and lessons of any topic', async () => {
  const own = { LessonPlanId: '8', SubjectId: 5, TopicId: 6 }
  // One row matches fully, one differs in its topic and one in its plan.
  const rows = [own, { ...own, TopicId: 7 }, { ...own, LessonPlanId: '9' }]
  const resource = { LessonPlanAssetId: '8', SubjectId: '5', TopicId: '6', IsShared: '1', Downloaded: '0' }
  await fillTables({
    Tests_metadata: rows,
    // The last one is a previewed lesson, which belongs to no plan.
    Lesson_metadata: [...rows, { SubjectId: 5, TopicId: 6 }],
    Assignment_metadata: rows,
    Activities_metadata: rows,
    LessonResources: [0, 1].map(IsDisplay => ({ ...resource, IsDisplay })),
  })
  // One test, two lessons (topic 7 counts too), one assignment, one lab activity and the one
  // displayed resource make 6.
  expect(await getActivitiesCount('8', '5', '6')).toBe('06')
})
