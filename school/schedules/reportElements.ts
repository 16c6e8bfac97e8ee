// Writes each kind of schedule as an element of a reply. Every reply that reports or confirms a schedule uses `reportElement`.
import { schoolTime, utcTime } from '../platformTime'
import { type Xml, xml } from '../soap/xml'
import type { ActivityItem, Entry, Item, Schedule, TestItem } from '../world/types/scheduleTypes'
import {
  type EntryState,
  extendedEndOf,
  hasHandedIn,
  isPending,
  maximumOf,
  resultOf,
  stateOf,
  studentCount,
  submissionOf,
  totalOf,
} from './progress'

/** A student's `Status` in an assignment, an observation or a lab activity. */
export const workStatus: Record<EntryState, number> = { done: 1, unmarked: 2, rejected: 3, begun: 4, notBegun: 4 }

/**
 * Unlike `workStatus`, this tells a begun test (1) from one not begun (0), but gives 2 to an
 * unmarked, a rejected and a done one alike.
 */
export const testStatus: Record<EntryState, number> = { notBegun: 0, begun: 1, unmarked: 2, rejected: 2, done: 2 }

/**
 * The switch narrows `item` to the type that each writer takes. It has no default, so a new kind
 * of item without a case here fails the type check. `now` is passed all the way down, since
 * states, counts and dates depend on how much of each entry has happened by then.
 */
export function reportElement(schedule: Schedule, now: number): Xml {
  const { item } = schedule
  switch (item.kind) {
    case 'test':
      return testReport(schedule, item, now)
    case 'assignment':
    case 'observation':
      return assignmentReport(schedule, item, now)
    case 'labActivity':
      return labActivityReport(schedule, item, now)
    case 'lesson':
      return lessonReport(schedule, now)
    case 'resource':
      return resourceReport(schedule, item, now)
  }
}

function testReport(schedule: Schedule, item: TestItem, now: number): Xml {
  // One question marked by the teacher is enough to make the whole test an essay test.
  const isEssay = item.questions.some(({ isMarkedByTeacher }) => isMarkedByTeacher)
  // Each attempt is an entry and gets a `UserDetails` of its own; `SubmissionNumber` is empty if
  // the entry has none. A missing chapter is 0 here, but an empty `TopicId` on the enclosing
  // element.
  const student = (entry: Entry) => xml`<UserDetails ${markedStudent(item, entry, now)} MarksSecured="${total(item, entry, now)}"
    Status="${testStatus[stateOf(item, entry, now)]}" TopicId="${schedule.chapterId ?? 0}" SubmissionNumber="${entry.submissionNumber ?? ''}"/>`
  return xml`<TestReport TestId="${schedule.id}" TestName="${item.title}" TestType="${item.typeName}" IsEssayType="${isEssay ? 1 : 0}"
    AssetSubTypeName="${item.subType}" ${common(schedule, now)}>${schedule.entries.map(student)}</TestReport>`
}

function assignmentReport(schedule: Schedule, item: ActivityItem, now: number): Xml {
  // The extended end belongs to the single student: a rejection can set a new end, while the
  // report's `EndDate` is the same for all.
  const student = (entry: Entry) => xml`<UserDetails ${gradedStudent(item, entry, now)} MarksSecured="${total(item, entry, now)}"
    ExtendedEndDate="${schoolTime(extendedEndOf(entry, now))}"/>`
  return xml`<AssignmentReport AssignmentId="${schedule.id}" AssignmentName="${item.title}" AssignmentType="${item.typeName}"
    AssetTypeName="${item.kind === 'observation' ? 'Observation' : 'Assignment'}" EvaluationType="${item.hasRubrics ? 1 : 0}"
    ${common(schedule, now)}>${schedule.entries.map(student)}</AssignmentReport>`
}

function labActivityReport(schedule: Schedule, item: ActivityItem, now: number): Xml {
  // Takes the entry's own marks and not `total`: without marks the attribute is empty, while marks
  // of 0 still give 0.00, because `??` replaces only null and undefined.
  const student = (entry: Entry) => xml`<UserDetails ${gradedStudent(item, entry, now)} MarksSecured="${entry.marks?.toFixed(2) ?? ''}"/>`
  return xml`<LabActivityReport LabActivityId="${schedule.id}" LabActivityName="${item.title}"
    ${common(schedule, now)}>${schedule.entries.map(student)}</LabActivityReport>`
}

function lessonReport(schedule: Schedule, now: number): Xml {
  const { id, item, entries } = schedule
  // Can't share `studentOf`: the names here differ in case (`Userdetails`, `StudentId`,
  // `ScheduleUserId`), and XML names are case-sensitive.
  const student = (entry: Entry) => xml`<Userdetails StudentId="${entry.student.id}" ScheduleUserId="${entry.id}"
    ${nameAndDate(entry, now)} Remarks="${entry.remarks}" ResultStat="${readState(item, entry, now)}"/>`
  return xml`<LessonReport LessonId="${id}" LessonName="${item.title}" LessonType="General"
    ${common(schedule, now)}>${entries.map(student)}</LessonReport>`
}

function resourceReport(schedule: Schedule, item: Extract<Item, { kind: 'resource' }>, now: number): Xml {
  const { id, chapterId, assignedOn, entries } = schedule
  const student = (entry: Entry) =>
    xml`<UserDetails ${studentOf(item, entry, now)} TopicId="${chapterId ?? 0}" Status="${readState(item, entry, now)}"/>`
  // Can't share `common` either: here the count is `ReadNoStuds`, and `assetId` and `topicId`
  // start in lower case. The schedule's id goes into `ScheduleDetailID`, since
  // `LearningResourceId` holds the resource's own.
  return xml`<LearningResourceReport LearningResourceId="${item.resourceId}" ScheduleDetailID="${id}" LearningResourceName="${item.title}"
    LearningResourceType="${item.typeName}" ReadNoStuds="${submittedCount(schedule, now)}" assetId="${item.assetId}"
    topicId="${chapterId ?? ''}" assignedOn="${utcTime(assignedOn)}" ${periodAndSize(schedule, now)}>${entries.map(student)}</LearningResourceReport>`
}

/** `AssignedOn` is the only time that goes out in UTC. */
const common = (schedule: Schedule, now: number) => xml`${periodAndSize(schedule, now)} SubmittedNoStuds="${submittedCount(schedule, now)}"
  AssetId="${schedule.item.assetId}" TopicId="${schedule.chapterId ?? ''}" AssignedOn="${utcTime(schedule.assignedOn)}"`

/**
 * Counts students and not entries, so one with three attempts at a revision test adds 1 to
 * `TotNoStuds`.
 */
const periodAndSize = (
  schedule: Schedule,
  now: number,
) => xml`StartDate="${schoolTime(schedule.start)}" EndDate="${schoolTime(schedule.end)}"
  TotNoStuds="${studentCount(schedule.entries)}" Status="${isPending(schedule, now) ? 'Pending' : 'Completed'}"`

/**
 * Filters first and counts afterwards, so a student counts once as soon as one of several entries
 * is handed in.
 */
const submittedCount = ({ item, entries }: Schedule, now: number) => studentCount(entries.filter(entry => hasHandedIn(item, entry, now)))

const nameAndDate = (entry: Entry, now: number) =>
  xml`UserFullName="${entry.student.name}" SubmittedDate="${schoolTime(submissionOf(entry, now)?.submittedAt)}"`

const studentOf = (item: Item, entry: Entry, now: number) =>
  xml`StudentID="${entry.student.id}" ScheduleUserID="${entry.id}" ${nameAndDate(entry, now)} AssetId="${item.assetId}"`

/**
 * Leaves out `Status`, because tests and other work number their states differently. Each caller
 * adds its own, and a second `Status` in the same element would make the XML malformed.
 */
const markedStudent = (item: Item, entry: Entry, now: number) =>
  xml`${studentOf(item, entry, now)} TotMarks="${maximumOf(item).toFixed(2)}" Remarks="${entry.remarks}" ResultStat="${resultOf(item, entry, now)}"`

const gradedStudent = (item: ActivityItem, entry: Entry, now: number) =>
  xml`${markedStudent(item, entry, now)} Status="${workStatus[stateOf(item, entry, now)]}" IsGradable="${item.hasRubrics ? 1 : 0}"`

const total = (item: Item, entry: Entry, now: number) => totalOf(item, entry, now).toFixed(2)

/**
 * Nothing records reading as such: an entry counts as read once it is handed in.
 */
const readState = (item: Item, entry: Entry, now: number) => (hasHandedIn(item, entry, now) ? 'Read' : 'Unread')
