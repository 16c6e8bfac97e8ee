/** The `QuestionType` of a question. */
export const ESSAY_TYPE = 10
export const MULTIPLE_CHOICE_QUESTION = 11
export const MULTIPLE_RESPONSE_QUESTION = 12
export const FILL_IN_THE_BLANKS_QUESTION = 20
export const DROP_DOWN_QUESTION = 21
export const TRUE_FALSE_QUESTION = 23
export const MATCH_THE_FOLLOWING_QUESTION = 61
export const HORIZONTAL_SEQUENCING_QUESTION = 180
/**
 * This type and the next three, together with `ESSAY_TYPE`, are those for which
 * `isMarkedByTeacher` returns true: 203 gives true, 217 gives false.
 */
export const LONG_ANSWER = 203
export const VERY_SHORT_ANSWER = 205
export const SOURCE_BASED = 206
export const CASE_BASED_QUESTION = 208
export const DRAG_AND_DROP_QUESTION = 217

/**
 * A new constant must be added here by hand. If students answer it in their own words, it belongs
 * in the list of `isMarkedByTeacher` too; that takes any number, so the compiler does not point
 * out a missing type.
 */
export type QuestionType =
  | typeof ESSAY_TYPE
  | typeof MULTIPLE_CHOICE_QUESTION
  | typeof MULTIPLE_RESPONSE_QUESTION
  | typeof FILL_IN_THE_BLANKS_QUESTION
  | typeof DROP_DOWN_QUESTION
  | typeof TRUE_FALSE_QUESTION
  | typeof MATCH_THE_FOLLOWING_QUESTION
  | typeof HORIZONTAL_SEQUENCING_QUESTION
  | typeof LONG_ANSWER
  | typeof VERY_SHORT_ANSWER
  | typeof SOURCE_BASED
  | typeof CASE_BASED_QUESTION
  | typeof DRAG_AND_DROP_QUESTION

/** Whether students answer this type in their own words, which the teacher marks. */
export const isMarkedByTeacher = (type: number) =>
  [ESSAY_TYPE, LONG_ANSWER, VERY_SHORT_ANSWER, SOURCE_BASED, CASE_BASED_QUESTION].includes(type)
