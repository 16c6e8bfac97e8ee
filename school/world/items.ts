/*
 * Reduces tests, activities, lessons and resources to the items that schedules hold. Assessments
 * and quizzes both go through testItem, which works out each question's maximum and whether a
 * teacher marks it; they differ only in the sub-type and type name that they pass.
 */
import { maximumOf } from '../questions/choices'
import { assetIdOf } from './resourceFiles'
import { resourceKinds } from './resourceKinds'
import type { Activity } from './types/activityTypes'
import type { Assessment, Quiz } from './types/assessmentTypes'
import type { Lesson } from './types/lessonTypes'
import type { Resource } from './types/resourceTypes'
import type { ActivityItem, Item, TestItem } from './types/scheduleTypes'
import type { QuestionDraft } from './types/testQuestionTypes'
import type { Test } from './types/testTypes'

/** The sub-type of a test that is written on paper: the school has no answers, and the teacher marks every question. */
export const ON_PAPER = 'Pen and Paper'

export const isWritten = (question: QuestionDraft) => 'wordLimit' in question

/**
 * On paper, every question is marked by the teacher; otherwise only those with a word limit are,
 * and only those carry student answers.
 */
export const testItem = (
  { id, title, questions }: Test,
  { subType = 'StandardTest', typeName = 'General' }: Partial<Pick<TestItem, 'subType' | 'typeName'>> = {},
): TestItem => ({
  kind: 'test',
  assetId: id,
  title,
  subType,
  typeName,
  questions: questions.map(question => ({
    id: question.id,
    maximum: maximumOf(question),
    isMarkedByTeacher: subType === ON_PAPER || isWritten(question),
    studentAnswers: 'wordLimit' in question ? question.studentAnswers : undefined,
  })),
})

/**
 * Term tests get the same sub-type text as ON_PAPER, so all their questions are left to the
 * teacher.
 */
export const assessmentItem = (assessment: Assessment) =>
  testItem(
    assessment.test,
    assessment.kind === 'placement' ? { subType: 'Placement Test' } : { subType: 'Pen and Paper', typeName: assessment.typeName },
  )

export const quizItem = ({ test }: Quiz) => testItem(test, { subType: 'Leaderboard Quiz' })

/**
 * Takes the assetId, such as 170170001, and not the activity's own id, 170160001.
 */
export const activityItem = ({ kind, assetId, title, typeName, maximum, hasRubrics }: Activity): ActivityItem => ({
  kind,
  assetId,
  title,
  typeName,
  maximum,
  hasRubrics,
})

export const lessonItem = ({ id, title }: Lesson): Item => ({ kind: 'lesson', assetId: id, title })

export const resourceItem = (resource: Resource): Item => ({
  kind: 'resource',
  assetId: assetIdOf(resource),
  resourceId: resource.id,
  title: resource.title,
  typeName: resourceKinds[resource.kind].typeName,
})
