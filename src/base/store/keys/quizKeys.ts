export interface QuizKeys {
  /** Of earlier versions only, as JSON: what `startedClasses` now holds of quizzes. */
  runningQuizzes: string
  /** The period of work that is scheduled in class, in milliseconds, as its request sends it. `StartDateTimeMS` is the assign page's. */
  StartDateTimems: string
  EndDateTimems: string
}
