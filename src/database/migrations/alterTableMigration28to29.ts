import type { Migration } from './migration'

/** Adds learning outcomes, feedback per answer, and the codes of classes, subjects and topics. */
export const alterTableMigration28to29: Migration = {
  below: 29,
  changes: [
    "alter table ChapterPlanGeneralInfo add LearningOutComes text default ''",
    "alter table LanguageSupportChapterPlanGeneralInfo add LearningOutComes text default ''",
    "alter table QuestionChoices add Feedback text default ''",
    "alter table AssessmentTrackSubmitted add Feedback text default ''",
    "alter table QuestionChoicesReview add Feedback text default ''",
    "alter table Topic add TopicCode text default ''",
    "alter table Subject add SubjectCode text default ''",
    "alter table Subject add ClassCode text default ''",
    "alter table TaskDetails add PeriodName text default '0'",
  ],
}
