import type { ClassEvent } from './classEvents'
import type { PeriodResource } from './periodResource'

/** What the quiz needs of the live-class page. */
export interface QuizHost {
  redraw(): void
}

/** What the live-class page needs of the quiz. Everything refers to the period whose keys are stored. */
export interface ClassQuiz {
  fetchPackages(tests: readonly PeriodResource[]): Promise<void>
  /** Stays true across a reload. The page then only registers, and calls `resume`. */
  isRunning(): boolean
  resume(): Promise<void>
  /** Whether the test has been written in class. Its results may still have to be fetched. */
  hasReport(test: PeriodResource): boolean
  /** Launches the quiz, or shows its reports if it has any. */
  launch(test: PeriodResource): Promise<void>
  /** Shows the student-wise report that was open when the teacher left for a review. */
  reopenStudentReport(): Promise<void>
  /** The chart or a report, which the page shows in place of the resources. */
  view(): { label: string; content: unknown; locksTabs: boolean } | undefined
  /** Closes the view. */
  close(): void
  isChartShown(): boolean
  end(): Promise<void>
  endBeforeLeaving(): Promise<void>
  hear(event: ClassEvent): void
}
