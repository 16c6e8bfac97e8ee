import type { Activity } from './activityTypes'
import type { Student } from './studentTypes'

/** Work given to students of one section. Times are instants in milliseconds. Counts, totals and states are derived. */
export interface Schedule {
  id: string
  item: Item
  teacherId: string
  sectionId: string
  planId: string
  /** Left out for an item outside all chapters. */
  chapterId?: string
  start: number
  end: number
  assignedOn: number
  /** When students get the report of a placement test. */
  publishedOn?: number
  /** Bytes added to each student's photo, for measurements. */
  scanSize?: number
  entries: readonly Entry[]
}

/** What is scheduled. `assetId` names it in the world. */
export type Item = TestItem | ActivityItem | LessonItem | ResourceItem

export type ScheduleKind = Item['kind']

export interface TestItem {
  kind: 'test'
  assetId: string
  title: string
  /** "StandardTest", "RevisionTest", "Pen and Paper", or that of a quiz or an assessment. */
  subType: string
  /** "General", "FA1" … */
  typeName: string
  questions: readonly ScoredQuestion[]
}

export interface ScoredQuestion {
  id: string
  maximum: number
  isMarkedByTeacher: boolean
  studentAnswers?: readonly string[]
}

export type ActivityItem = Pick<Activity, 'kind' | 'assetId' | 'title' | 'typeName' | 'maximum' | 'hasRubrics'> & {
  withdrawnRubricIds?: readonly string[]
}

interface LessonItem {
  kind: 'lesson'
  assetId: string
  title: string
}

interface ResourceItem {
  kind: 'resource'
  assetId: string
  resourceId: string
  title: string
  typeName: string
}

/** One student's part in a schedule. Each retake of a revision test is a further entry, since it has its own id and marks. */
export interface Entry {
  /** `ScheduleUserID` */
  id: string
  student: Student
  /** Counts the sittings of a revision test from 1. */
  submissionNumber?: number
  /** Oldest first; there are several after a rejection. They may lie ahead: `attemptsSoFar` gives those that have begun. */
  attempts: readonly Attempt[]
  /** The teacher's marks for the whole work. They override the marks per question. */
  marks?: number
  /** The teacher's marks, by question id. */
  questionMarks: Readonly<Record<string, number>>
  remarks: string
  /** The id of the chosen grade, by rubric id. */
  grades: Readonly<Record<string, string>>
}

export interface Attempt {
  startedAt: number
  /** When it is handed in, or read to its end. Left out if that never happens. */
  submittedAt?: number
  /** Of a test, by question id. A question without an answer is missing. */
  answers: Readonly<Record<string, Answer>>
  /** Of an assignment or a lab activity. */
  text: string
  /** Paths of the uploaded files. */
  files: readonly string[]
  rejection?: { remarks: string; newEnd: number }
}

/** A written answer, or whether the student's choice matches the question's key. `rightShare` tells how much of a mistaken one does. */
export type Answer = { text: string } | { isRight: boolean; rightShare?: number }

/** What a student does with scheduled work; see `schedules/script.ts`. */
export type Behaviour = 'handsIn' | 'handsInAtTheEnd' | 'late' | 'onlyBegins' | 'never' | 'rejected' | 'resubmits' | 'retakes'

/** A schedule that every visitor finds. Its times count from the visitor's first visit. */
export interface ScheduleSeed extends Omit<Schedule, 'start' | 'end' | 'assignedOn' | 'publishedOn' | 'entries'> {
  /** Negative for a start in the past. */
  startsInDays: number
  lastsDays: number
  /** Counts from the start. Left out while the report is not published. */
  publishedAfterDays?: number
  students: readonly Student[]
  /** By place in the list; everybody else hands in. */
  script: readonly Behaviour[]
  /** The work of this many students, from the top of the list, is marked. */
  markedCount: number
}
