export interface QuizKeys {
  /** Of earlier versions only, as JSON: what `startedClasses` now holds of quizzes. */
  runningQuizzes: string
  /** The period of work that is scheduled in class, in milliseconds. `StartDateTimeMS` and `EndDateTimeMS` are other keys. */
  StartDateTimems: string
  EndDateTimems: string
}
