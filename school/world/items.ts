import { assetIdOf } from './resourceFiles'
import { resourceKinds } from './resourceKinds'
import type { Activity } from './types/activityTypes'
import type { Lesson } from './types/lessonTypes'
import type { Resource } from './types/resourceTypes'
import type { ActivityItem, Item, TestItem } from './types/scheduleTypes'
import type { Test } from './types/testTypes'

interface TestForm extends Partial<Pick<TestItem, 'title' | 'subType' | 'typeName'>> {
  /** How many of the last questions the teacher marks. */
  writtenCount?: number
}

/** A test as it is scheduled: five questions of two marks each. */
export const testItem = ({ id, title }: Test, { writtenCount = 0, ...form }: TestForm = {}): TestItem => ({
  kind: 'test',
  assetId: id,
  title,
  subType: 'StandardTest',
  typeName: 'General',
  questions: [1, 2, 3, 4, 5].map(number => ({ id: `${id}0${number}`, maximum: 2, isMarkedByTeacher: number > 5 - writtenCount })),
  ...form,
})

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
