/*
 * Turns the report rows of one quiz into the counts and the average of its summary, without
 * reading or storing anything itself. Rows are counted by their ResultStat, and the not-attempted
 * ones are then split by whether the student has submitted.
 */
import { FAILEDSTUDENTS, NOTATTEMPTEDSTUDENTS, PASSEDSTUDENTS } from '../../../base/codes/submissionStates'
import type { Row } from '../../../base/schema/schema'
import { sumOfMarks } from '../../../ui/questions/kind'
import type { QuizTotals } from '../../../ui/quiz/quizSummary'
import { isSubmitted } from '../../studentList/testAttempts'

type StudentResult = Pick<Row<'TestReportUserDetails'>, 'MarksSecured' | 'TotMarks' | 'ResultStat' | 'status'>

/** Adds up the results of a quiz. Students who did not attempt it lower the average; marks that are no number count 0. */
export function quizTotals(students: readonly StudentResult[]): QuizTotals {
  const withResult = (result: string) => students.filter(({ ResultStat }) => ResultStat === result)
  // Submitted work without a result yet carries the not-attempted code too. It is counted here and
  // subtracted below, so nobody appears in both counts.
  const unmarked = withResult(NOTATTEMPTEDSTUDENTS).filter(isSubmitted).length
  const sum = (column: 'MarksSecured' | 'TotMarks') => sumOfMarks(students.map(student => ({ marks: student[column] ?? '' })))
  // A total of 0 leaves the average undefined instead of dividing by zero. For 2 of 3 marks,
  // 20,000 / 3 rounds to 6667, which gives 66.67.
  const total = sum('TotMarks')
  return {
    students: students.length,
    passed: withResult(PASSEDSTUDENTS).length,
    failed: withResult(FAILEDSTUDENTS).length,
    notAttempted: withResult(NOTATTEMPTEDSTUDENTS).length - unmarked,
    unmarked,
    average: total > 0 ? Math.round((sum('MarksSecured') * 10_000) / total) / 100 : undefined,
  }
}
