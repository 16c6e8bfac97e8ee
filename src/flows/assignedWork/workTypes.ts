// The types of work that have cards: where their rows are, what their figures are called, and what a tap opens.
import { SUBMITTED_AND_MARKED } from '../../base/codes/submissionStates'
import type { PageName } from '../../base/pages'
import type { ColumnName } from '../../base/schema/schema'
import { type Sql, sql } from '../../base/sql/sql'
import type { IconName } from '../../ui/pictures/icons'
import type { KindName } from '../reports/reportKinds'

export type WorkType = 'Test' | 'PenAndPaper' | 'Assignment' | 'Labactivity' | 'OfflineActivity' | 'LearningResource'

interface WorkTypeDescription {
  kind: KindName
  nameColumn: ColumnName
  /** Which schedules are listed. */
  isListed: Sql
  /** Lists only schedules that started in the last days, or have work on the device. */
  isRecentOnly?: boolean
  /** Which students' rows are counted as `counted`. */
  isCounted?: Sql
  /** The card's first figure, from the schedule's columns and `counted`. */
  done: Sql
  /** `evaluated` adds `counted` as a further figure. */
  labels: { done: string; remaining: string; evaluated?: string }
  icon: IconName
  page: PageName
  /** The keys that take the schedule's id and name. */
  idKey: 'TestId' | 'AssignmentId' | 'LabActivityId' | 'OfflineActivityId' | 'LearningResourceId'
  nameKey?: 'TestName' | 'LearningResourceName'
}

/** Also false for schedules that the last reply for pending work has left out. */
export const IS_PENDING = sql`status = 'Pending' and LeftPending is null`

const test = {
  kind: 'test',
  nameColumn: 'TestName',
  done: sql`SubmittedNoStuds`,
  labels: { done: 'Submission', remaining: 'Yet to submit' },
  page: 'ManageTestScheduleUser',
  idKey: 'TestId',
  nameKey: 'TestName',
} as const

const handedIn = (evaluated: string) => ({
  isListed: IS_PENDING,
  isRecentOnly: true,
  isCounted: sql`status = ${SUBMITTED_AND_MARKED}`,
  done: sql`SubmittedNoStuds`,
  labels: { done: 'Submissions', remaining: 'Yet to Submit', evaluated },
})

export const workTypes: Record<WorkType, WorkTypeDescription> = {
  Test: { ...test, isListed: sql`${IS_PENDING} and assetSubTypeName is not 'Pen and Paper'`, icon: 'checklist' },
  PenAndPaper: { ...test, isListed: sql`${IS_PENDING} and assetSubTypeName = 'Pen and Paper'`, icon: 'pencil' },
  Assignment: {
    ...handedIn('Homework Evaluated'),
    kind: 'assignment',
    nameColumn: 'AssignmentName',
    icon: 'home',
    page: 'ManageAssignScheduleUser',
    idKey: 'AssignmentId',
  },
  Labactivity: {
    ...handedIn('Lab Activity Evaluated'),
    kind: 'labActivity',
    nameColumn: 'LabActivityName',
    icon: 'document',
    page: 'ManageLabActScheduleUser',
    idKey: 'LabActivityId',
  },
  OfflineActivity: {
    kind: 'observation',
    nameColumn: 'OfflineActivityName',
    isListed: IS_PENDING,
    isCounted: sql`cast(MarksSecured as real) >= 1`,
    done: sql`coalesce(counted, SubmittedNoStuds)`,
    labels: { done: 'Evaluated', remaining: 'Yet to evaluate' },
    icon: 'eye',
    page: 'OfflineActivityEvaluation',
    idKey: 'OfflineActivityId',
  },
  LearningResource: {
    kind: 'resource',
    nameColumn: 'LessonResourceName',
    isListed: sql`true`,
    isCounted: sql`status = 'Read'`,
    done: sql`counted`,
    labels: { done: 'Read', remaining: 'Unread' },
    icon: 'book',
    page: 'ManageLearningResourceScheduleUser',
    idKey: 'LearningResourceId',
    nameKey: 'LearningResourceName',
  },
}
