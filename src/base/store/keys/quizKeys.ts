export interface QuizKeys {
  /** The launched quizzes as JSON. Only earlier versions write it; `earlierRecords.ts` moves it into `startedClasses`. */
  runningQuizzes: string
  /** The period of work that is scheduled in class, in milliseconds, as its request sends it. `StartDateTimeMS` is the assign page's. */
  StartDateTimems: string
  EndDateTimems: string
}
