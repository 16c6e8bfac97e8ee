/*
 * Stores small XML replies in an emptied test device and compares the rows that the schedule and
 * student tables then hold. Most cases go through `storeReportReply`, often on top of rows that an
 * earlier reply or `fillTables` put there; the last joins `readReports` and `writeStatements`
 * itself. The cases cover how attributes become columns, which schedules a reply removes, and
 * which students keep their marks. Rows are mostly compared with `toMatchObject`, so columns that
 * a case does not name are not checked, but the number of rows is.
 */
import { beforeEach, describe, expect, test } from 'vitest'
import type { TableName } from '../../base/schema/schema'
import { name, sql } from '../../base/sql/sql'
import { readXml } from '../../base/wire/xml'
import { ExecArrOfQrys, selectRecords } from '../../database/access'
import { emptyDevice, fillTables } from '../../testing/device'
import { useDeviceTimeZone } from '../../testing/timeZone'
import { readReports } from './readReports'
import { type KindName, reportKinds } from './reportKinds'
import { writeStatements } from './reportStatements'
import { type Asked, storeReportReply } from './storeReportReply'

// The zone matters for the start time in `SCHEDULE`: a date built in local time would turn 2:30
// into 3:30 on that day, while the stored text must keep 2:30.
useDeviceTimeZone('America/New_York')
// Cases reuse ids such as "1" and "11", so rows left by one would change the result of the next.
beforeEach(emptyDevice)

const course = { userId: '501', classSectionId: '7', subjectId: '30' }
/**
 * The same three values as `course`, under the names of the columns. The two must agree, or the
 * seeded rows would not belong to the course asked for.
 */
const owner = { UserID: '501', ClassSectionID: '7', subjectid: '30' }
/**
 * The prune table sets this against a request for pending work without resources, after which
 * stored resources stay.
 */
const HUB: Asked = { extent: 'pending', withResources: true }
const TESTS: Asked = { extent: 'all', kind: 'test' }

/**
 * The wrapper gives the text the single root that XML requires, even if it is empty or holds
 * several elements.
 */
const content = (text: string) => readXml(`<ResponseData>${text}</ResponseData>`).documentElement
/**
 * With no reports this still names the section and the subject, and so says that the course has
 * none. `content('')` names no section at all, and the prune cases expect that to remove nothing.
 */
const reply = (reports: string, section = '7') =>
  content(`<ClassSection id="${section}"><Subject id="30">${reports}</Subject></ClassSection>`)
const rows = (table: TableName) => selectRecords(sql`select * from ${name(table)} order by ID`)
/**
 * Sorted as texts, so an expected list must be sorted the same way.
 */
const ids = async (table: TableName, column: string) => (await rows(table)).map(row => String(row[column])).sort()

// The start lies in the hour that New York's clocks skip.
const SCHEDULE = `TotNoStuds="8" SubmittedNoStuds="5" StartDate="3/14/2027 2:30:00 AM" EndDate="" AssetId="40" Status="Pending"
  AssignedOn="3/12/2027 8:00:00 PM"`
/**
 * What every kind stores from `SCHEDULE`. The start keeps its clock time, the empty end becomes
 * one blank, and `AssignedOn` moves on by 5 hours 30 minutes, from 8:00 PM on the 12th to 1:30 AM
 * on the 13th.
 */
const schedule = {
  ...owner,
  TotNoStuds: '8',
  StartDate: '2027/03/14 02:30:00',
  EndDate: ' ',
  AssignedOn: '2027/03/13 01:30:00',
  ScheduleId: '1',
}
/**
 * The asset differs from the schedule's 40, which shows whose asset a student's row takes. The
 * lower-case result and the apostrophes show which texts are changed on the way.
 */
const STUDENT = `StudentID="9" ScheduleUserID="11" UserFullName="D'Souza" SubmittedDate="" MarksSecured="7.50" TotMarks="10.00"
  Remarks="That's it" ResultStat="p" Status="2" AssetId="41"`
/**
 * `ScheduleUserID` is left to each case, because some tables return it as the text "11" and others
 * as the number 11.
 */
const escaped = { UserID: '501', StudentID: '9', UserFullName: 'D&#39;Souza' }
const marked = { ...escaped, MarksSecured: '7.50', TotMarks: '10.00', Remarks: 'That&#39;s it', ResultStat: 'P' }

// Each entry gives a kind, its report, and the columns expected in the schedule and in the
// student's row beyond the shared ones. An empty topic tells two rules apart: a test stores "0", a
// lab activity "".
test.each<[KindName, report: string, schedule: object, student: object]>([
  [
    'test',
    `<TestReport TestId="1" TestName="Anu's" IsEssayType="0" TopicId="" AssetSubTypeName="RevisionTest" ${SCHEDULE}><UserDetails ${STUDENT}/></TestReport>`,
    {
      TestName: 'Anu&#39;s',
      isEssayType: 'False',
      TopicId: '0',
      AddUserExpiryTime: '30',
      assetSubTypeName: 'RevisionTest',
      status: 'Pending',
    },
    {
      ...marked,
      TestId: '1',
      ScheduleID: '1',
      ScheduleUserID: '11',
      SubmittedDate: ' ',
      AssetId: '41',
      TopicId: '0',
      submissionNumber: -1,
    },
  ],
  [
    'assignment',
    `<AssignmentReport AssignmentId="1" AssignmentName="Anu's" TopicId="5" ${SCHEDULE}><UserDetails ${STUDENT}/></AssignmentReport>`,
    { AssignmentName: 'Anu&#39;s', TopicId: '5', AssetId: '40' },
    { ...marked, ScheduleUserID: 11, status: 2, AssetId: '40', TopicId: '5', isGradable: 0, ExtendedEndDate: null },
  ],
  [
    'observation',
    `<AssignmentReport AssignmentId="1" AssignmentName="Anu's" AssetTypeName="Observation" EvaluationType="1" ${SCHEDULE}><UserDetails ${STUDENT}/></AssignmentReport>`,
    { OfflineActivityName: 'Anu&#39;s', OfflineActivityType: 'Observation', EvaluationType: '1', TopicId: '0' },
    { ...marked, OfflineActivityId: '1', ScheduleID: '', EvaluatedStatus: 2, AssetId: '40' },
  ],
  [
    'labActivity',
    `<LabActivityReport LabActivityId="1" LabActivityName="Anu's" TopicId="" ${SCHEDULE}><UserDetails ${STUDENT}/></LabActivityReport>`,
    { LabActivityName: "Anu's", TopicId: '' },
    { ...marked, UserFullName: "D'Souza", ResultStat: 'NA', AssetId: '41', TopicID: '' },
  ],
  [
    'lesson',
    `<LessonReport LessonId="1" LessonName="Anu's" TopicID="5" ${SCHEDULE}><Userdetails StudentId="9" ScheduleUserId="11" UserFullName="D'Souza" ResultStat="Read"/></LessonReport>`,
    { LessonName: "Anu's", TopicId: '5' },
    { StudentID: '9', ScheduleUserID: 11, UserFullName: "D'Souza", SubmittedDate: '', Remarks: '', ResultStat: 'READ' },
  ],
  [
    'resource',
    `<LearningResourceReport LearningResourceId="60" ScheduleDetailID="1" LearningResourceName="Anu's" assetId="40" ReadNoStuds="3"
      ${SCHEDULE.replace('AssignedOn', 'assignedOn')}><UserDetails ${STUDENT.replace('"2"', '"Read"')}/></LearningResourceReport>`,
    { LessonResourceId: '60', ScheduleDetailID: '1', LessonResourceName: 'Anu&#39;s', ReadNoStuds: '3', TopicId: '0' },
    { ...escaped, LessonResourceId: '60', ScheduleID: '1', status: 'Read', SubmittedDate: ' ', AssetId: '41' },
  ],
])('stores a %s in its own tables only, and the same after a second reply', async (kind, report, scheduleRow, studentRow) => {
  const asked: Asked = kind === 'lesson' ? { extent: 'all', kind } : HUB
  await storeReportReply(reply(report), course, asked)
  // The same reply again must replace the rows, not add to them; a duplicate would make the lists
  // below too long.
  await storeReportReply(reply(report), course, asked)
  // Goes through the tables of every kind, so that an observation that also landed among the
  // assignments would fail here.
  for (const [each, { schedules, students }] of Object.entries(reportKinds)) {
    expect(await rows(schedules)).toMatchObject(each === kind ? [{ ...schedule, ...scheduleRow }] : [])
    expect(await rows(students)).toMatchObject(each === kind ? [studentRow] : [])
  }
})

test('missing texts count as empty, and of a student listed twice the later one counts', async () => {
  const student = (marks: number) => `<UserDetails StudentID="9" ScheduleUserID="11" MarksSecured="${marks}" SubmissionNumber="3"/>`
  // Both entries have the key "9 11" in `distinctStudents`, whose map keeps the second, so marks
  // of 2 are stored.
  await storeReportReply(reply(`<TestReport TestId="1" IsEssayType="1">${student(1)}${student(2)}</TestReport>`), course, TESTS)
  expect(await rows('Test')).toMatchObject([{ TestName: '', isEssayType: 'True', AssignedOn: ' ' }])
  expect(await rows('TestReportUserDetails')).toMatchObject([{ MarksSecured: '2', Remarks: '', ResultStat: '', submissionNumber: 3 }])
})

describe('the prune', () => {
  // The first two rows belong to the course and differ in status. Each of the others differs from
  // the course in one value, section, subject or user, so a prune that forgot one of these
  // conditions would lose exactly that row.
  const stored = [
    { id: 'pending', status: 'Pending' },
    { id: 'completed', status: 'Completed' },
    { id: 'elsewhere', status: 'Pending', ClassSectionID: '8' },
    { id: 'other subject', status: 'Pending', subjectid: '31' },
    { id: 'foreign', status: 'Pending', UserID: '502' },
  ]
  const OTHERS = ['elsewhere', 'other subject', 'foreign']
  const ALL = ['completed', ...OTHERS, 'pending']
  // Not among the stored schedules and without students: it must appear in the schedule table but
  // never in the student table.
  const NEW = '<TestReport TestId="new"/>'

  // The kind names the tables that are looked at, which need not be the kind asked for: a request
  // for all assignments must clear observations too. A request for one schedule removes something
  // only when it names the id.
  test.each<[string, KindName, Asked, Element, kept: string[]]>([
    ['all tests', 'test', TESTS, reply(NEW), [...OTHERS, 'new']],
    ['all tests, and none is left', 'test', TESTS, reply(''), OTHERS],
    ['all assignments', 'observation', { extent: 'all', kind: 'assignment' }, reply(''), OTHERS],
    ['another kind', 'labActivity', TESTS, reply(''), ALL],
    ['pending work', 'assignment', HUB, reply(''), ALL],
    ['pending work on the hub', 'resource', HUB, reply(''), OTHERS],
    ['pending work on the dashboard', 'resource', { extent: 'pending' }, reply(''), ALL],
    ['one schedule', 'test', { extent: 'one', kind: 'test' }, reply(NEW), [...ALL, 'new']],
    ['one that is withdrawn', 'test', { extent: 'one', kind: 'test', scheduleId: 'pending' }, reply(''), ['completed', ...OTHERS]],
    ['another section than was asked for', 'test', TESTS, reply('', '8'), ALL],
    ['no section', 'test', TESTS, content(''), ALL],
  ])('after a reply for %s, in the tables of a %s', async (_, kind, asked, answer, kept) => {
    const { schedules, students, scheduleId } = reportKinds[kind]
    // `owner` comes first, so that a stored row's own section, subject or user replaces it. The
    // student rows carry no upload status and no marks.
    await fillTables({
      [schedules]: stored.map(({ id, ...row }) => ({ ...owner, ...row, [scheduleId.inSchedules]: id })),
      [students]: stored.map(({ id, UserID = '501' }) => ({ UserID, [scheduleId.inStudents]: id })),
    })
    await storeReportReply(answer, course, asked)
    // `toSorted` makes a copy, which leaves lists shared between cases, such as `OTHERS`, in their
    // order.
    expect(await ids(schedules, scheduleId.inSchedules)).toEqual(kept.toSorted())
    expect(await ids(students, scheduleId.inStudents)).toEqual(kept.filter(id => id !== 'new').sort())
  })

  test('removes a withdrawn schedule of a resource that another schedule still has', async () => {
    // Both schedules have resource 60; only `ScheduleDetailID` differs. Their students are 11 and
    // 21, so the rows that remain show which schedule went.
    const report = (id: number) =>
      `<LearningResourceReport LearningResourceId="60" ScheduleDetailID="${id}"><UserDetails ScheduleUserID="${id}1"/></LearningResourceReport>`
    await storeReportReply(reply(report(1) + report(2)), course, HUB)
    await storeReportReply(reply(report(2)), course, HUB)
    expect(await ids('LessonResourceAssigned', 'ScheduleDetailID')).toEqual(['2'])
    expect(await ids('LessonResourceReportUserDetails', 'ScheduleUserID')).toEqual(['21'])
  })
})

// `idName` serves both as the attribute in the reply and as the column read back, which works
// because these kinds use one name for both.
describe.each([
  ['test', 'TestId'],
  ['assignment', 'AssignmentId'],
  ['labActivity', 'LabActivityId'],
] as const)('the students of a %s', (kind, idName) => {
  const { element, schedules, students } = reportKinds[kind]
  // Has no `TotNoStuds`, so a listing without entries does not say that the schedule has no
  // students. `listingNobody` does say it.
  const listing = (...entries: number[]) =>
    reply(
      `<${element} ${idName}="1" Status="Pending">${entries.map(id => `<UserDetails StudentID="${id}" ScheduleUserID="${id}" MarksSecured="old"/>`).join('')}</${element}>`,
    )
  const listingNobody = reply(`<${element} ${idName}="1" Status="Pending" TotNoStuds="0"/>`)
  // Keyed by student, so neither the order of the rows nor the type of the id matters.
  const marks = async () => Object.fromEntries((await rows(students)).map(row => [row.ScheduleUserID, row.MarksSecured]))
  const typed = { 11: 'typed', 12: 'typed', 13: 'typed' }

  // 11 waits with marks, 12 with rubric levels, and the school has accepted the marks of 13.
  beforeEach(async () => {
    // Must come first: the update below needs rows to change, and a reply stored after it would
    // overwrite the marks of 13.
    await storeReportReply(listing(11, 12, 13), course, HUB)
    // Only 11 gets "0" in its own row. Student 12 gets "1" like 13, and waits solely because of
    // the `UserGrade` row added next.
    await ExecArrOfQrys([sql`update ${name(students)} set MarksSecured = 'typed', UploadedStatus = iif(StudentID = '11', '0', '1')`])
    await fillTables({ UserGrade: [{ scheduleid: '1', scheduleuserid: '12', UploadedStatus: '0' }] })
  })

  // In the first case the delete removes 13 and spares 11 and 12; the insertion then ignores these
  // two and adds 13 and 14 with "old". Student 13 is replaced although its marks were accepted,
  // since these replies are stored without `sparesAccepted`.
  test.each([
    ['are replaced unless they wait', listing(11, 12, 13, 14), { ...typed, 13: 'old', 14: 'old' }],
    ['go when they are no longer listed, unless they wait', listing(14), { 11: 'typed', 12: 'typed', 14: 'old' }],
    ['stay when the schedule lists nobody', listing(), typed],
    ['go when the schedule says that it has none, unless they wait', listingNobody, { 11: 'typed', 12: 'typed' }],
    ['stay with their withdrawn schedule while one of them waits', reply(''), typed],
  ])('%s', async (_, answer, expected) => {
    await storeReportReply(answer, course, HUB)
    expect(await marks()).toEqual(expected)
    // Whatever happens to the students, the schedule itself must remain, and only once.
    expect(await ids(schedules, idName)).toEqual(['1'])
  })
})

test('the reply to an assignment is stored with what the caller knows, each report with its own students', async () => {
  const report = (id: number) => `<AssignmentReport AssignmentId="${id}"><UserDetails ScheduleUserID="${id}1"/></AssignmentReport>`
  // The reports below lack these attributes, which would otherwise be stored as "0" or blank.
  // `readReports` lays these values over them.
  const known = { TopicId: '5', status: 'Pending', AssignedOn: '2027/03/13 01:30:00' }
  // The parent is the element around the reports, with no section or subject in it, so the owner
  // can come only from `course`.
  const reports = await readReports(content(`<AddUser>${report(1)}${report(2)}</AddUser>`), 'assignment', course, known)
  await ExecArrOfQrys(writeStatements('assignment', course.userId, reports))
  expect(await rows('Assignment')).toMatchObject(['1', '2'].map(AssignmentId => ({ AssignmentId, ...owner, ...known })))
  // The topic reaches the students through the finished schedule row. The ids 11 and 21 show that
  // no student was read into the other report.
  expect(await rows('AssignmentReportUserDetails')).toMatchObject([
    { AssignmentId: '1', ScheduleUserID: 11, TopicId: '5' },
    { AssignmentId: '2', ScheduleUserID: 21, TopicId: '5' },
  ])
})
