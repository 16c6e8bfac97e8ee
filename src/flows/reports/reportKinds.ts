// The kinds of scheduled work: where each stands in a report reply, and how its attributes become columns.
import { SUBMITTED_AND_NOT_MARKED } from '../../base/codes/submissionStates'
import type { ColumnName, TableName } from '../../base/schema/schema'
import type { SqlValue } from '../../base/sql/sql'
import { StringToASCII } from '../../base/text/text'
import { DATE_TIME_FRMT_SQLITE } from '../../base/time/dateFormats'
import { convertToIST, formatWebServiceDate } from '../../base/time/dates'

/** Returns an attribute of one element, or `whenAbsent`, which is "" unless given. */
export type Attributes = (name: string, whenAbsent?: string) => string

/** Values by column. Most are texts as sent; SQLite converts those of INTEGER columns where they are numbers. */
export type Columns<T extends TableName = TableName> = Partial<Record<ColumnName<T>, SqlValue>>

/**
 * One entry drives both halves of the work. `readReports` uses the elements, `isOfKind` and the
 * two row functions to turn XML into rows; the statements use the tables, `scheduleId` and
 * `prunedStatuses` to store, replace and delete those rows.
 */
interface ReportKind<Schedules extends TableName = TableName, Students extends TableName = TableName> {
  element: string
  /** Tells apart the kinds that share an element. */
  isOfKind?(report: Attributes): boolean
  /**
   * Must match the spelling in the reply exactly, since XML names are case-sensitive: lessons say
   * `Userdetails`, the others `UserDetails`.
   */
  studentElement: string
  schedules: Schedules
  students: Students
  /** The column that holds the schedule's id, in each of the two tables. */
  scheduleId: { inSchedules: ColumnName<Schedules>; inStudents: ColumnName<Students> }
  /** A reply with all schedules prunes only rows with one of these statuses. Left out: any status. */
  prunedStatuses?: readonly string[]
  /**
   * Must return the same keys for every element: the insertion takes its columns from the first
   * row, so a key that only later rows had would be dropped. `readReports` lays the known columns
   * and the owner over the result.
   */
  scheduleRow(report: Attributes): Columns<Schedules>
  /**
   * `schedule` is the finished row, with what the caller knows already laid over it, so ids and
   * topics copied from it agree with the stored schedule. `UserID` is added afterwards by
   * `readReports`.
   */
  studentRow(student: Attributes, schedule: Columns<Schedules>, report: Attributes): Columns<Students>
}

/** Checks a kind's columns against its two tables. */
const kind = <Schedules extends TableName, Students extends TableName>(description: ReportKind<Schedules, Students>) => description

/** An empty or unreadable date gives a single blank. */
const storedDate = (text: string) => formatWebServiceDate(text.trim(), DATE_TIME_FRMT_SQLITE)

/**
 * `TotNoStuds` stays a text because `writeStatements` compares it with "0": only then does a
 * schedule without listed students lose its stored ones. An absent attribute gives "" and leaves
 * them.
 */
const period = (report: Attributes) => ({
  TotNoStuds: report('TotNoStuds'),
  StartDate: storedDate(report('StartDate')),
  EndDate: storedDate(report('EndDate')),
})

/**
 * `id` is the name of the attribute that holds the schedule's id, not the id itself. `TopicId`
 * becomes "0" both when absent and when empty. Only `AssignedOn` is converted to another time
 * zone; start and end keep the clock time that was sent.
 */
const commonSchedule = (report: Attributes, id: string) => ({
  ...period(report),
  ScheduleId: report(id),
  SubmittedNoStuds: report('SubmittedNoStuds'),
  TopicId: report('TopicId') || '0',
  AssignedOn: convertToIST(report('AssignedOn')),
})

/**
 * Kinds spread this first, so that a column they list afterwards replaces the one from here. Marks
 * stay texts, which preserves "7.50" as sent.
 */
const markedStudent = (student: Attributes) => ({
  StudentID: student('StudentID'),
  ScheduleUserID: student('ScheduleUserID'),
  UserFullName: StringToASCII(student('UserFullName')),
  MarksSecured: student('MarksSecured'),
  TotMarks: student('TotMarks'),
  Remarks: StringToASCII(student('Remarks')),
  ResultStat: student('ResultStat').toUpperCase(),
})

/**
 * Without the attribute the comparison is with "", so such a report counts as an assignment.
 */
const isObservation = (report: Attributes) => report('AssetTypeName') === 'Observation'

/**
 * A stored schedule whose status is empty, null or anything else survives a reply for all.
 */
const KNOWN_STATUSES = ['Pending', 'Completed']

/** How many minutes after the start of a test students may still be added. */
const ADD_USER_EXPIRY_MINUTES = '30'

const test = kind({
  element: 'TestReport',
  studentElement: 'UserDetails',
  schedules: 'Test',
  students: 'TestReportUserDetails',
  scheduleId: { inSchedules: 'TestId', inStudents: 'TestId' },
  prunedStatuses: KNOWN_STATUSES,
  // `IsEssayType` has three outcomes: "0", "false" in any case or an empty text give "False",
  // another value gives "True", and an absent attribute is read as "1" and so gives "True".
  scheduleRow: report => ({
    ...commonSchedule(report, 'TestId'),
    TestId: report('TestId'),
    TestName: StringToASCII(report('TestName')),
    TestType: report('TestType'),
    // Screens compare with these two texts. Without the attribute the teacher is offered to evaluate.
    isEssayType: /^(0|false|)$/i.test(report('IsEssayType', '1').trim()) ? 'False' : 'True',
    AddUserExpiryTime: ADD_USER_EXPIRY_MINUTES,
    AssetId: report('AssetId'),
    status: report('Status'),
    assetSubTypeName: report('AssetSubTypeName'),
  }),
  // The test's id comes from the schedule row, but asset and topic come from the student's own
  // element. `TopicId` is "0" only if the attribute is absent; an empty one stays "". A submission
  // number of "0" is kept, as it is a non-empty text; absent or empty gives -1.
  studentRow: (student, { TestId }) => ({
    ...markedStudent(student),
    TestId,
    ScheduleID: TestId,
    SubmittedDate: storedDate(student('SubmittedDate')),
    status: student('Status'),
    AssetId: student('AssetId'),
    TopicId: student('TopicId', '0'),
    submissionNumber: student('SubmissionNumber') || -1,
  }),
})

const assignment = kind({
  element: 'AssignmentReport',
  // Skipped when `readReports` is called with `ignoresSubKinds`; observations then pass through
  // this kind and are written as assignments.
  isOfKind: report => !isObservation(report),
  studentElement: 'UserDetails',
  schedules: 'Assignment',
  students: 'AssignmentReportUserDetails',
  scheduleId: { inSchedules: 'AssignmentId', inStudents: 'AssignmentId' },
  scheduleRow: report => ({
    ...commonSchedule(report, 'AssignmentId'),
    AssignmentId: report('AssignmentId'),
    AssignmentName: StringToASCII(report('AssignmentName')),
    AssignmentType: report('AssignmentType'),
    AssetId: report('AssetId'),
    status: report('Status'),
  }),
  // Topic and asset are the schedule's: a student with asset 41 under a schedule with asset 40 is
  // stored with 40. A blank extended end date comes back as a single blank, is trimmed to "" and
  // ends as null.
  studentRow: (student, { AssignmentId, TopicId, AssetId }) => ({
    ...markedStudent(student),
    AssignmentId,
    TopicId,
    AssetId,
    SubmittedDate: storedDate(student('SubmittedDate')),
    status: student('Status'),
    isGradable: student('IsGradable') || 0,
    ExtendedEndDate: storedDate(student('ExtendedEndDate')).trim() || null,
  }),
})

/**
 * Reads the same element as `assignment`, so the attributes are named after assignments while the
 * columns are named after offline activities.
 */
const observation = kind({
  element: 'AssignmentReport',
  isOfKind: isObservation,
  studentElement: 'UserDetails',
  schedules: 'OfflineActivity',
  students: 'OfflineActivityReportUserDetails',
  scheduleId: { inSchedules: 'OfflineActivityId', inStudents: 'OfflineActivityId' },
  scheduleRow: report => ({
    ...commonSchedule(report, 'AssignmentId'),
    OfflineActivityId: report('AssignmentId'),
    OfflineActivityName: StringToASCII(report('AssignmentName')),
    OfflineActivityType: report('AssetTypeName'),
    EvaluationType: report('EvaluationType'),
    status: report('Status'),
  }),
  // The asset is taken from `report`, because the schedule row of this kind has no such column.
  // The student's status goes to `EvaluatedStatus`.
  studentRow: (student, { OfflineActivityId, TopicId }, report) => ({
    ...markedStudent(student),
    OfflineActivityId,
    TopicId,
    AssetId: report('AssetId'),
    ScheduleID: '',
    EvaluatedStatus: student('Status'),
  }),
})

const labActivity = kind({
  element: 'LabActivityReport',
  studentElement: 'UserDetails',
  schedules: 'LabActivity',
  students: 'LabActivityReportUserDetails',
  scheduleId: { inSchedules: 'LabActivityId', inStudents: 'LabActivityId' },
  prunedStatuses: KNOWN_STATUSES,
  // `TopicId` replaces the one from `commonSchedule`, and with it the rule: an empty topic stays
  // "", and only an absent one becomes "0".
  scheduleRow: report => ({
    ...commonSchedule(report, 'LabActivityId'),
    LabActivityId: report('LabActivityId'),
    LabActivityName: report('LabActivityName'),
    TopicId: report('TopicId', '0'),
    AssetId: report('AssetId'),
    status: report('Status'),
  }),
  // Work that is handed in but not marked is stored as "NA" whatever result the reply gives. The
  // name replaces the converted one from `markedStudent` and is stored as sent, while remarks
  // remain converted.
  studentRow: (student, { LabActivityId, TopicId }) => ({
    ...markedStudent(student),
    LabActivityId,
    TopicID: TopicId,
    UserFullName: student('UserFullName'),
    ResultStat: Number(student('Status')) === SUBMITTED_AND_NOT_MARKED ? 'NA' : student('ResultStat').toUpperCase(),
    SubmittedDate: storedDate(student('SubmittedDate')),
    status: student('Status'),
    isGradable: student('IsGradable') || 0,
    AssetId: student('AssetId'),
  }),
})

const lesson = kind({
  element: 'LessonReport',
  studentElement: 'Userdetails',
  schedules: 'Lesson',
  students: 'LessonReportUserDetails',
  scheduleId: { inSchedules: 'LessonId', inStudents: 'LessonId' },
  // The attribute may be spelled `TopicID` or `TopicId`. The first that is not empty wins, and "0"
  // stands in if neither is.
  scheduleRow: report => ({
    ...commonSchedule(report, 'LessonId'),
    LessonId: report('LessonId'),
    LessonName: report('LessonName'),
    LessonType: report('LessonType'),
    TopicId: report('TopicID') || report('TopicId') || '0',
    AssetId: report('AssetId'),
  }),
  // A report spells the two ids with "Id", the reply to an assignment with "ID".
  studentRow: (student, { LessonId }) => ({
    LessonId,
    StudentID: student('StudentId') || student('StudentID'),
    ScheduleUserID: student('ScheduleUserId') || student('ScheduleUserID'),
    UserFullName: student('UserFullName'),
    SubmittedDate: storedDate(student('SubmittedDate')).trim(),
    Remarks: student('Remarks'),
    ResultStat: student('ResultStat').toUpperCase(),
  }),
})

const resource = kind({
  element: 'LearningResourceReport',
  studentElement: 'UserDetails',
  schedules: 'LessonResourceAssigned',
  students: 'LessonResourceReportUserDetails',
  // Not the resource's id, which several schedules can share.
  scheduleId: { inSchedules: 'ScheduleDetailID', inStudents: 'ScheduleID' },
  // Does not use `commonSchedule`: this element counts readers instead of submissions, and spells
  // `topicId`, `assetId` and `assignedOn` with a small first letter, which `getAttribute` tells
  // apart in XML.
  scheduleRow: report => ({
    ...period(report),
    LessonResourceId: report('LearningResourceId'),
    LessonResourceName: StringToASCII(report('LearningResourceName')),
    LessonResourceType: report('LearningResourceType'),
    ReadNoStuds: report('ReadNoStuds'),
    ScheduleId: report('ScheduleDetailID'),
    ScheduleDetailID: report('ScheduleDetailID'),
    TopicId: report('topicId') || '0',
    AssetId: report('assetId'),
    AssignedOn: convertToIST(report('assignedOn')),
    status: report('Status'),
  }),
  // `ScheduleID` must hold the schedule's `ScheduleDetailID`, as the statements find a schedule's
  // students by that pair of columns.
  studentRow: (student, { LessonResourceId, ScheduleDetailID }) => ({
    LessonResourceId,
    ScheduleID: ScheduleDetailID,
    StudentID: student('StudentID'),
    ScheduleUserID: student('ScheduleUserID'),
    UserFullName: StringToASCII(student('UserFullName')),
    SubmittedDate: storedDate(student('SubmittedDate')),
    status: student('Status'),
    AssetId: student('AssetId'),
    TopicId: student('TopicId', '0'),
  }),
})

/**
 * The keys are the kind names used throughout, so an entry added here extends `KindName` as well.
 */
const kinds = { test, assignment, observation, labActivity, lesson, resource }

export type KindName = keyof typeof kinds

/**
 * Widened to the general type, so that code can look up a kind by a name known only at run time.
 * The columns were checked against their own tables before, in `kind`.
 */
export const reportKinds: Record<KindName, ReportKind> = kinds
