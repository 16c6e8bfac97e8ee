import { FAILEDSTUDENTS, NOTATTEMPTEDSTUDENTS, PASSEDSTUDENTS } from '../../../base/codes/submissionStates'
import type { Row } from '../../../base/schema/schema'
import { sumOfMarks } from '../../../ui/questions/kind'
import type { QuizTotals } from '../../../ui/quiz/quizSummary'

type StudentResult = Pick<Row<'TestReportUserDetails'>, 'MarksSecured' | 'TotMarks' | 'ResultStat'>

/** Adds up the results of a quiz. Students who did not attempt it lower the average; marks that are no number count 0. */
export function quizTotals(students: readonly StudentResult[]): QuizTotals {
  const count = (result: string) => students.filter(({ ResultStat }) => ResultStat === result).length
  const sum = (column: 'MarksSecured' | 'TotMarks') => sumOfMarks(students.map(student => ({ marks: student[column] ?? '' })))
  const total = sum('TotMarks')
  return {
    students: students.length,
    passed: count(PASSEDSTUDENTS),
    failed: count(FAILEDSTUDENTS),
    notAttempted: count(NOTATTEMPTEDSTUDENTS),
    average: total > 0 ? Math.round((sum('MarksSecured') * 10_000) / total) / 100 : undefined,
  }
}
