/*
 * Turns the stored attempts at one scheduled test into the student list for each of three layouts.
 * `displayDetailedTestReport` loads the test, groups its attempts by student, reduces each group
 * to one shown attempt and passes the result to the builder of the layout. The report and the quiz
 * in class share their row cells, while the evaluation list builds its own with a state and a late
 * mark. Review and attempt actions run only for a submitted attempt, inside `busy`, and store the
 * review keys before they navigate.
 */
import { FAILEDSTUDENTS, NOTATTEMPTEDSTUDENTS, PASSEDSTUDENTS } from '../../base/codes/submissionStates'
import { groupBy } from '../../base/collections/groupBy'
import { ASCIIToString } from '../../base/text/text'
import { listDate } from '../../base/time/dates'
import { busy } from '../../frame/lifecycle/busy'
import { redirect } from '../../frame/navigation/navigation'
import type { StudentList, StudentRow } from '../../ui/students/studentList'
import { LATE_SUBMISSION, type StudentState } from '../../ui/students/studentStates'
import type { StudentSummary } from '../../ui/students/studentSummary'
import { dateCell, isLate, NOT_SENT_YET, resultCell } from './studentCells'
import {
  type Attempt,
  isSubmitted,
  loadScheduledTest,
  NO_ATTEMPTS,
  type ScheduledTest,
  securedMarks,
  sendToTestReview,
  storeReviewKeys,
} from './testAttempts'

const NOT_SUBMITTED: StudentState = { label: 'Not submitted', colour: '#b3261e', icon: 'close' }
const SUBMITTED: StudentState = { label: 'Submitted', colour: '#1f7a4d', icon: 'tick' }

/**
 * Returns the students of the test in `TestId`, for the view `studentList`. To evaluate, each row has its state and a way to
 * the review; a report has the results and a summary; a quiz in class has the results and a way to the review.
 */
export async function displayDetailedTestReport(layout: 'evaluate' | 'report' | 'inClass'): Promise<StudentList> {
  const test = await loadScheduledTest()
  // The loaded rows are unique per student and `ScheduleUserID`, so a student with several
  // attempts still has several rows here. Without this step they would appear, and be counted,
  // more than once.
  const students = [...groupBy(test.attempts, ({ StudentID }) => StudentID).values()].map(shownAttempt)
  return { emptyText: NO_ATTEMPTS, ...{ evaluate: evaluationList, report: reportList, inClass: inClassList }[layout](students, test) }
}

/** Picks a student's best submitted attempt, and among equals the first. It waits if any of their attempts does. */
function shownAttempt(attempts: readonly Attempt[]): Attempt {
  // An attempt that was not submitted ranks below a submitted one without marks. For example, an
  // open attempt, a submitted one with a null total and one with "7.5" rank as minus infinity, 0
  // and 7.5, so the third is shown.
  const rank = (attempt: Attempt) => (isSubmitted(attempt) ? Number(attempt.total) || 0 : Number.NEGATIVE_INFINITY)
  // The strict comparison keeps the earlier attempt on a tie, also when none was submitted.
  // `reduce` has no start value and would throw on an empty group, but each group holds at least
  // one attempt.
  const best = attempts.reduce((best, attempt) => (rank(attempt) > rank(best) ? attempt : best))
  // The flags cover all attempts, not just the best, so a lower attempt whose marks wait still
  // shows on the row. They stay 0 or 1 because the result is an `Attempt` again.
  const anyOf = (flag: 'waits' | 'doMarksWait') => (attempts.some(attempt => attempt[flag]) ? 1 : 0)
  return { ...best, waits: anyOf('waits'), doMarksWait: anyOf('doMarksWait') }
}

const score = (attempt: Attempt) => `${securedMarks(attempt)}/${attempt.TotMarks ?? ''}`

const reportList = (students: readonly Attempt[]): StudentList => ({
  nameHeading: 'Student Name',
  columns: [{ heading: 'Submission Date', isDate: true }, { heading: 'Score' }, { heading: 'Result' }],
  rows: students.map(resultRow),
  summary: summaryOf(students),
})

/**
 * Uses the report's rows and adds an action. It passes `isInClass` so that `sendToTestReview`
 * stores that the review was opened in class.
 */
const inClassList = (students: readonly Attempt[], test: ScheduledTest): StudentList => ({
  nameHeading: 'Student Name',
  columns: [{ heading: 'Submission Date', isDate: true }, { heading: 'Score' }, { heading: 'Status' }],
  rows: students.map(student => ({
    ...resultRow(student),
    action: { label: test.reviewLabel, run: ifSubmitted(student, () => sendToTestReview(student, { isInClass: true })) },
  })),
})

const resultRow = (student: Attempt): StudentRow => ({
  id: student.StudentID ?? '',
  name: ASCIIToString(student.UserFullName),
  cells: [
    dateCell(student.SubmittedDate),
    { text: score(student) },
    resultCell(student.ResultStat, { waits: student.waits === 1, doMarksWait: student.doMarksWait === 1 }),
  ],
})

/**
 * Takes the reduced list, so each student counts once. While a student's marks wait, the stored
 * result is ignored and the student counts as not attempted.
 */
function summaryOf(students: readonly Attempt[]): StudentSummary {
  // The result of marks that wait is not known yet.
  const count = (result: string) =>
    students.filter(({ ResultStat, doMarksWait }) => (doMarksWait ? NOTATTEMPTEDSTUDENTS : ResultStat) === result).length
  // The two submission counts add up to the total: 10 students with 7 submitted leave 3. The
  // result counts need not, because a `ResultStat` outside the three codes is counted nowhere.
  const submitted = students.filter(isSubmitted).length
  return {
    total: students.length,
    done: { label: 'Submissions', count: submitted },
    remaining: { label: 'Yet to Submit', count: students.length - submitted },
    results: { passed: count(PASSEDSTUDENTS), failed: count(FAILEDSTUDENTS), notAttempted: count(NOTATTEMPTEDSTUDENTS) },
  }
}

/**
 * The state follows the submission date, while the action follows `status` through `ifSubmitted`.
 * A change to one does not move the other.
 */
const evaluationList = (students: readonly Attempt[], test: ScheduledTest): StudentList => ({
  nameHeading: 'Student name',
  columns: [{ heading: 'Submitted date', isDate: true }, { heading: 'Marks' }],
  legend: [NOT_SUBMITTED, SUBMITTED, LATE_SUBMISSION],
  rows: students.map(student => ({
    id: student.StudentID ?? '',
    name: ASCIIToString(student.UserFullName),
    state: listDate(student.SubmittedDate) ? SUBMITTED : NOT_SUBMITTED,
    isLate: isLate(student.SubmittedDate, test.endDate),
    cells: [dateCell(student.SubmittedDate), { text: score(student), note: student.waits ? NOT_SENT_YET : undefined }],
    action: actionOf(student, test),
  })),
})

/**
 * `subType` has passed through `subTypeKeyOf`, so the stored "Pen and Paper" arrives as
 * "PenAndPaper". Such a test gets no action at all, unlike an attempt not submitted, whose action
 * keeps its label but has nothing to run.
 */
function actionOf(student: Attempt, { subType, reviewLabel }: ScheduledTest): StudentRow['action'] {
  if (subType === 'PenAndPaper') return undefined
  if (subType === 'RevisionTest') return { label: 'Attempts', isArrow: true, run: ifSubmitted(student, openAttempts) }
  return { label: reviewLabel, run: ifSubmitted(student, sendToTestReview) }
}

/**
 * Calls `open` with the student alone, so `sendToTestReview` passed directly falls back to
 * `isInClass: false`.
 */
const ifSubmitted = (student: Attempt, open: (student: Attempt) => Promise<void>) =>
  isSubmitted(student) ? () => busy(() => open(student)) : undefined

/**
 * Stores the keys of the attempt chosen by `shownAttempt`, and does so before navigation.
 */
function openAttempts(student: Attempt): Promise<void> {
  storeReviewKeys(student)
  return redirect('PractiseTestAttemptsDetailPage')
}
