// The students of an assignment or a lab activity: a list to evaluate from, or a report.
import {
  FAILEDSTUDENTS,
  NOT_SUBMITTED,
  NOTATTEMPTEDSTUDENTS,
  PASSEDSTUDENTS,
  SUBMITTED_AND_MARKED,
  SUBMITTED_AND_NOT_MARKED,
  SUBMITTED_AND_REJECTED,
} from '../../base/codes/submissionStates'
import type { PageName } from '../../base/pages'
import { store } from '../../base/store/store'
import { busy } from '../../frame/lifecycle/busy'
import { redirect } from '../../frame/navigation/navigation'
import { requireNetwork } from '../../frame/navigation/requireNetwork'
import { workFacts } from '../../ui/evaluation/workFacts'
import type { Cell, StudentList, StudentRow } from '../../ui/students/studentList'
import { LATE_SUBMISSION, type StudentState } from '../../ui/students/studentStates'
import type { StudentSummary } from '../../ui/students/studentSummary'
import { hasDownloadedCopy } from '../evaluation/storedCopies'
import {
  hasHandedIn,
  loadWorkSchedule,
  storeStudentKeys,
  type WorkKind,
  type WorkSchedule,
  type WorkStudent,
  workDate,
  workKinds,
} from '../evaluation/workStudents'
import { refreshSchedule } from '../reports/refreshSchedule'
import { dateCell, dayCell, isLate, NO_VALUE, resultCell, rowIdOf } from './studentCells'
import { studentListPage } from './studentListPage'

/**
 * The order matters: the legend of an assignment lists these values as they stand here, followed
 * by the late mark.
 */
const states = {
  notSubmitted: { label: 'Not submitted', colour: '#e98a40', icon: 'minus' },
  unmarked: { label: 'Submitted & Not Marked', colour: '#605f60', icon: 'pencil' },
  marked: { label: 'Submitted & Marked', colour: '#32742d', icon: 'tick' },
  rejected: { label: 'Rejected', colour: '#cd0001', icon: 'close' },
  resubmitted: { label: 'Resubmission', colour: '#8bc53e', icon: 'sync' },
} satisfies Record<string, StudentState>

/**
 * Declares the list page for one kind of work in one layout. `load` and `heading` work together
 * through `schedule`, and everything else about arrival, redrawing and reports is left to
 * `studentListPage`.
 */
export function workListPage(name: PageName, kind: WorkKind, layout: 'evaluate' | 'report'): void {
  // Filled by `load` and read by `heading`. It is undefined for the first drawing, so the heading
  // must manage without it.
  let schedule: WorkSchedule | undefined
  studentListPage(name, {
    // The id is read from the store when the report is fetched, not when the page is declared, so
    // one declaration serves whichever work is open.
    fetchReport: messages => refreshSchedule(kind, store.get(kind === 'assignment' ? 'AssignmentId' : 'LabActivityId'), messages),
    offersSync: kind === 'labActivity',
    heading() {
      // Before the first load the name comes from `AssetName`: a lab activity stored there as
      // "Prisms" gives "Lab Activity : Prisms". After that the loaded name takes over.
      const title = `${kind === 'labActivity' ? 'Lab Activity : ' : ''}${schedule?.name ?? store.get('AssetName')}`
      if (layout === 'report') return { title: 'Report', subtitle: title }
      // Stays undefined until the schedule is loaded, so the first drawing shows no dates.
      const dates = schedule && workFacts({ 'Start Date': workDate(schedule.start), 'End Date': workDate(schedule.end) })
      return kind === 'labActivity' ? { title: 'Evaluate', subtitle: title, controls: dates } : { title, controls: dates }
    },
    async load() {
      store.set('ScType', workKinds[kind].scType)
      // Assigned before the list is returned, because `studentListPage` draws the heading right
      // after `load` and must find the new name and dates.
      schedule = await loadWorkSchedule(kind)
      return layout === 'report' ? reportList(schedule) : evaluationList(schedule)
    },
  })
}

/**
 * The three columns must keep the order of the cells that `rowOf` builds. Only the last heading
 * differs between the layouts.
 */
const table = (lastHeading: string) => ({
  nameHeading: 'Student Name',
  columns: [{ heading: 'Submission Date', isDate: true }, { heading: 'Score' }, { heading: lastHeading }],
})

const reportList = ({ kind, students }: WorkSchedule): StudentList => ({
  ...table('Result'),
  rows: students.map(student => rowOf(kind, student)),
  summary: summaryOf(kind, students),
})

/**
 * Adds state, late mark and legend for assignments only; for a lab activity the spread of `false`
 * adds nothing. The action keeps its label for work not handed in, but has nothing to run.
 */
function evaluationList(schedule: WorkSchedule): StudentList {
  const { kind, students, end } = schedule
  const isAssignment = kind === 'assignment'
  return {
    ...table('Status'),
    legend: isAssignment ? [...Object.values(states), LATE_SUBMISSION] : undefined,
    rows: students.map(student => ({
      ...rowOf(kind, student),
      ...(isAssignment && { state: stateOf(student), isLate: isLate(student.submitted, end) }),
      action: { label: 'Evaluate', run: hasHandedIn(kind, student) ? () => busy(() => openEvaluation(schedule, student)) : undefined },
    })),
  }
}

function rowOf(kind: WorkKind, student: WorkStudent): StudentRow {
  const { scheduleUserId, studentId, name, submitted, status, marks, maximum } = student
  // Work not submitted still shows its maximum, so empty marks out of 20 read as the placeholder
  // followed by "/ 20". A status that is neither unsubmitted nor handed in leaves the cell blank.
  const hasScore = status === NOT_SUBMITTED || hasHandedIn(kind, student)
  return {
    id: rowIdOf({ StudentID: studentId, ScheduleUserID: scheduleUserId }),
    name,
    cells: [
      kind === 'assignment' ? dateCell(submitted) : dayCell(submitted),
      { text: hasScore ? `${marks || NO_VALUE} / ${maximum}` : '' },
      outcomeCell(kind, student),
    ],
  }
}

function outcomeCell(kind: WorkKind, student: WorkStudent): Cell {
  // "rejected" is a value of `resultOf` alone, not one of the result codes, so it needs its own
  // cell before the rest goes to `resultCell`.
  const result = resultOf(kind, student)
  return result === 'rejected' ? { text: 'REJECTED', tone: 'bad' } : resultCell(result, student)
}

/** The school reports unmarked work as failed. The result of marks that wait is not known yet. */
function resultOf(kind: WorkKind, { result, status, doMarksWait }: WorkStudent): string {
  // Comes first, so a rejected assignment stays rejected even while its marks wait.
  if (kind === 'assignment' && result === NOTATTEMPTEDSTUDENTS && status === SUBMITTED_AND_REJECTED) return 'rejected'
  // A failed result with unmarked work becomes not attempted; the same result with marked work
  // stays failed.
  return doMarksWait || (result === FAILEDSTUDENTS && status === SUBMITTED_AND_NOT_MARKED) ? NOTATTEMPTEDSTUDENTS : result
}

/**
 * `extendedEnd` matters only for unmarked work, where it turns the state into a resubmission. A
 * status that none of the tests recognises falls through to not submitted.
 */
function stateOf({ status, extendedEnd }: WorkStudent): StudentState {
  if (status === SUBMITTED_AND_MARKED) return states.marked
  if (status === SUBMITTED_AND_NOT_MARKED) return extendedEnd ? states.resubmitted : states.unmarked
  return status === SUBMITTED_AND_REJECTED ? states.rejected : states.notSubmitted
}

/**
 * Submissions and missing work are counted by separate tests, not by subtraction, so they need not
 * add up to the total. Results go through `resultOf` to agree with the cells, which leaves a
 * rejected assignment out of all three result counts.
 */
function summaryOf(kind: WorkKind, students: readonly WorkStudent[]): StudentSummary {
  const count = (result: string) => students.filter(student => resultOf(kind, student) === result).length
  return {
    total: students.length,
    done: { label: 'Submissions', count: students.filter(student => hasHandedIn(kind, student)).length },
    remaining: { label: 'Yet to Submit', count: students.filter(({ status }) => status === NOT_SUBMITTED).length },
    results: { passed: count(PASSEDSTUDENTS), failed: count(FAILEDSTUDENTS), notAttempted: count(NOTATTEMPTEDSTUDENTS) },
  }
}

/** An assignment needs a network unless it was downloaded. The page of a lab activity says so itself. */
async function openEvaluation(schedule: WorkSchedule, student: WorkStudent): Promise<void> {
  const { kind, id } = schedule
  // Comes before the keys are stored, so a rejection here leaves both the keys and the page
  // unchanged. The kind is tested first, so a lab activity skips the look-up of a copy.
  if (kind === 'assignment' && !(await hasDownloadedCopy(kind, id, student.scheduleUserId))) await requireNetwork()
  // The keys must be in place before the redirect, which opens the marking page for this student.
  storeStudentKeys(schedule, student)
  await redirect(workKinds[kind].markingPage)
}
