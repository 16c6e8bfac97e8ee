import { Refusal } from '../Refusal'
import { activityItem, lessonItem, resourceItem, testItem } from '../world/items'
import { findResource } from '../world/resourceFiles'
import { teacherLessons } from '../world/teacherContent'
import { teacherTests } from '../world/teacherTests'
import { testsOf } from '../world/testCatalogue'
import type { Item } from '../world/types/scheduleTypes'
import type { World } from '../world/world'

/** An item with the place where it is taught, as far as it has one. */
export interface PlacedItem {
  item: Item
  planId?: string
  chapterId?: string
}

type Finder = (world: World, assetId: string) => PlacedItem | undefined

const chaptersOf = ({ classes }: World) =>
  classes.flatMap(({ subjects }) => subjects).flatMap(plan => plan.chapters.map(chapter => ({ planId: plan.id, chapter })))

const findTest: Finder = (world, assetId) => {
  const test = testsOf(world).find(({ id }) => id === assetId)
  const place = chaptersOf(world).find(({ chapter }) =>
    [chapter.test, ...Object.values(teacherTests(chapter)).flat()].some(({ id }) => id === assetId),
  )
  return test && { item: testItem(test), planId: place?.planId, chapterId: place?.chapter.id }
}

// The list of activities assigns lab activities as "Assignment" too, so the item decides its kind.
const findActivity: Finder = ({ activities }, assetId) => {
  const activity = activities.find(each => each.assetId === assetId)
  return activity && { item: activityItem(activity), planId: activity.planId, chapterId: activity.chapterIds[0] }
}

const findLesson: Finder = (world, assetId) => {
  for (const { planId, chapter } of chaptersOf(world)) {
    const lesson = [chapter.lesson, ...chapter.furtherLessons, ...Object.values(teacherLessons(chapter))].find(({ id }) => id === assetId)
    if (lesson) return { item: lessonItem(lesson), planId, chapterId: chapter.id }
  }
  return undefined
}

const findLearningResource: Finder = (world, assetId) => {
  const placed = findResource(world, assetId)
  return placed && { item: resourceItem(placed.resource), planId: placed.plan.id, chapterId: placed.chapter?.id }
}

const finders = new Map<string | undefined, Finder>([
  ['Test', findTest],
  ['Assignment', findActivity],
  ['LabActivity', findActivity],
  ['Lesson', findLesson],
  ['LearningResources', findLearningResource],
])

/** Finds the items of two lists, joined by commas, that give each one's type and asset id. Refuses what it does not know. */
export function assignableItems(world: World, typeList: string, assetIdList: string): PlacedItem[] {
  const [types, assetIds] = [typeList.split(','), assetIdList.split(',')]
  if (types.length !== assetIds.length) throw new Refusal('Every asset is to have one type')
  return assetIds.map((assetId, index) => {
    const placed = finders.get(types[index])?.(world, assetId)
    if (!placed) throw new Refusal('The school has no asset of this type and id')
    return placed
  })
}
