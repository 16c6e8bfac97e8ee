/** The `QuestionType` of a question. */
export const ESSAY_TYPE = 10
export const MULTIPLE_CHOICE_QUESTION = 11
export const MULTIPLE_RESPONSE_QUESTION = 12
export const FILL_IN_THE_BLANKS_QUESTION = 20
export const TRUE_FALSE_QUESTION = 23
export const MATCH_THE_FOLLOWING_QUESTION = 61
export const HORIZONTAL_SEQUENCING_QUESTION = 180
export const LONG_ANSWER = 203
export const VERY_SHORT_ANSWER = 205
export const SOURCE_BASED = 206
export const CASE_BASED_QUESTION = 208
