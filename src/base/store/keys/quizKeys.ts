export interface QuizKeys {
  /** JSON: the quizzes that were launched in class and whose results are not yet stored. */
  runningQuizzes: string
  /** The period of work that is scheduled in class, in milliseconds. `StartDateTimeMS` and `EndDateTimeMS` are other keys. */
  StartDateTimems: string
  EndDateTimems: string
}
