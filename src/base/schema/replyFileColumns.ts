import type { Row, TableName } from './schema'

/**
 * The columns that name files of unpacked replies, as a path or inside markup. A reply's folder stays on the device as
 * long as one of them names it.
 */
export const replyFileColumns = {
  UserDetails: ['UserImagePath', 'OrgLogoPath'],
  OganizationDetails: ['OrgLogoPath'],
  Questions: ['QuestionText', 'Hints', 'dragDropOptionText'],
  QuestionChoices: ['ChoiceText', 'Feedback'],
  inClassQuestions: ['QuestionText'],
  inClassQuestionChoices: ['ChoiceText'],
  QuestionsReview: ['QuestionText', 'dragDropOptionText'],
  QuestionChoicesReview: ['ChoiceText', 'Feedback'],
  Chapters: ['Href'],
  AssignmentPreview: ['ExtractedPath'],
  TemplateBasedActivity: ['ExtractedPath'],
} as const satisfies { [T in TableName]?: readonly (keyof Row<T>)[] }

export type TableWithReplyFiles = keyof typeof replyFileColumns
