import type { Chapter } from '../world/types/classTypes'
import type { StageItem } from '../world/types/lessonTypes'
import type { World } from '../world/world'
import type { Place } from './place'

/** Returns the columns in which a stage's test, activity or material differs from a resource's row. `id` serves if it has none. */
export function stageItemColumns(world: World, { plan }: Place, { test }: Chapter, item: StageItem, id: string) {
  switch (item.kind) {
    case 'test':
      return columns(test.id, test.title, 'Test', 'Test')
    case 'activity': {
      const activity = world.activities.find(({ planId, title }) => planId === plan.id && title === item.title)
      if (!activity) throw new Error(`A lesson uses the activity "${item.title}", which its subject does not have.`)
      return columns(activity.assetId, activity.title, activity.typeName, activity.kind === 'observation' ? 'Observation' : 'Assignment')
    }
    case 'material':
      return { ...columns(id, item.title, 'Digital Assets', 'Material'), respath: '/' }
    case 'deletedResource':
      return { ...columns(id, item.title, 'Digital Assets', 'Document'), TransactionType: 'D' }
    case 'survey':
      return columns(id, item.title, 'Survey', 'Survey')
  }
}

const columns = (assetId: string, resname: string, resType: string, typeName: string) => ({
  assetId,
  resname,
  respath: `Assets/${assetId}.xml`,
  resType,
  AssetTypeName: typeName,
  AssetSubTypeName: resType,
  AssetSubTypeCode: '',
  IsPreLoadedAsset: 0,
})
